/*
 * Draws a UI component at the place of a scene object. The authored names wait until Content is
 * first called; SetContent then clears them and takes ownership of what was made.
 */
#include "engine/ui/SceneView.h"

#include <cmath>

#include "engine/scene/ComponentKinds.h"
#include "engine/ui/Packages.h"

namespace Engine::UI {

SceneView::Authored SceneView::Authored::Read(ComponentReader& reader) {
    return {RendererLook::Read(reader), reader.RequiredText("package"), reader.RequiredText("component")};
}

SceneView::SceneView(const Authored& authored)
    : Renderer(authored.look), package_(authored.package), component_(authored.component) {}

Ref<UI::Component> SceneView::Content() {
    if (!component_.empty()) SetContent(Packages::Create<UI::Component>(package_, component_));
    return content_;
}

void SceneView::SetContent(const Ref<UI::Component>& content) {
    // Cleared even if creation gave nothing, so a missing component is tried only once.
    component_.clear();
    const Ref<UI::Component> before = std::exchange(content_, content);
    if (content) content->RemoveFromParent();
    // Setting the same content again must not dispose it.
    if (before && before != content) before->Dispose();
}

void SceneView::Draw(Batch& batch, const DrawPlace& place) const {
    if (!content_) return;
    const Vec3 scale = Owner().WorldScale();
    Affine toTarget =
        place.worldToTarget * Affine::Scaling(Vec2{std::abs(scale.x), -std::abs(scale.y)} / PixelsPerUnit);
    // Only the origin comes from the object's own transform, which leaves its rotation out.
    toTarget.origin = place.localToTarget.origin;
    content_->Draw({batch, toTarget, place.tint.a, place.greyed});
}

}  // namespace Engine::UI
