#include "engine/iso/IsoBox.h"

#include <algorithm>

#include "engine/iso/Iso.h"
#include "engine/iso/IsoObject.h"
#include "engine/scene/SceneTree.h"

namespace Engine {

bool IsoBox::Covers(Vec2 world) const {
    const Ref<IsoObject> place = Owner().Find<IsoObject>();
    if (!place) return false;
    const Vec3 low = place->Position() + offset_ - size_ * 0.5f, high = low + size_;
    // At the height h the line of sight passes (ground.x - h, ground.y - h). Each side of the box allows a range of h.
    const Vec3 ground = Iso::FromWorld(world);
    return std::max({low.z, ground.x - high.x, ground.y - high.y}) <=
           std::min({high.z, ground.x - low.x, ground.y - low.y});
}

Ref<SceneObject> Picking::IsoAt(Vec2 world) {
    Ref<SceneObject> nearest;
    SceneTree::Walk(SceneTree::Instance().roots, [&](SceneObject& object) {
        if (!object.IsActive() || object.Host()) return false;
        const Ref<IsoBox> box = object.EngineLayer() == Layer::Unpicked ? nullptr : object.Find<IsoBox>();
        const bool isHit = box && box->IsRunning() && box->Covers(world);
        if (isHit && (!nearest || object.Position().z <= nearest->Position().z)) nearest = &object;
        return true;
    });
    return nearest;
}

}  // namespace Engine
