/*
 * Measures and draws the picture that `TileOr` answers for the sprite, so both agree; without one
 * the bounds are empty and nothing is drawn.
 */
#include "engine/scene/SpriteRenderer.h"

#include "engine/scene/ComponentKinds.h"

namespace Engine {

SpriteRenderer::Authored SpriteRenderer::Authored::Read(ComponentReader& reader) {
    return {RendererLook::Read(reader), reader.Link<Sprite>("picture")};
}

// The pivot counts from the top left: 200 by 100 pixels with pivot {50, 20} give x -0.5, y -0.8,
// width 2, height 1.
Rect SpriteRenderer::Bounds() const {
    const Sprite* sprite = TileOr(sprite_);
    if (!sprite) return {};
    const Vec2 size = sprite->Size() / PixelsPerUnit, pivot = sprite->Pivot() / PixelsPerUnit;
    return {-pivot.x, pivot.y - size.y, size.x, size.y};
}

void SpriteRenderer::Draw(Batch& batch, const DrawPlace& place) const {
    const Sprite* sprite = TileOr(sprite_);
    if (sprite) AddPicture(batch, place, sprite->Region(), sprite->Pivot(), place.localToTarget * PixelsToUnits);
}

void SpriteRenderer::Describe(std::string& out) const {
    Renderer::Describe(out);
    if (sprite_) out += " sprite " + sprite_->Name();
}

}  // namespace Engine
