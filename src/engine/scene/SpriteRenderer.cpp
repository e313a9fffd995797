#include "engine/scene/SpriteRenderer.h"

#include "engine/scene/ComponentKinds.h"

namespace Engine {

SpriteRenderer::Authored SpriteRenderer::Authored::Read(ComponentReader& reader) {
    return {RendererLook::Read(reader), reader.Link<Sprite>("picture")};
}

void SpriteRenderer::Draw(Batch& batch, const DrawPlace& place) const {
    if (!sprite_) return;
    AddPicture(batch, sprite_->Region(), sprite_->Pivot(), place.localToTarget * PixelsToUnits, place.tint);
}

void SpriteRenderer::Describe(std::string& out) const {
    Renderer::Describe(out);
    if (sprite_) out += " sprite " + sprite_->Name();
}

}  // namespace Engine
