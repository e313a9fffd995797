/*
 * Copies a scene's objects to the scene root by way of a temporary holder.
 */
#include "engine/scene/SceneFile.h"

#include "engine/scene/ObjectPlan.h"
#include "engine/scene/SceneTree.h"

namespace Engine {

SceneFile::SceneFile() : PlannedAsset(ObjectPlan::ReadScene) {}

std::vector<Ref<SceneObject>> SceneFile::Populate() const {
    if (!plan_) return {};
    const Ref<SceneObject> holder = plan_->BuildAsleep(nullptr);
    std::vector<Ref<SceneObject>> made;
    SceneTree::Walk(holder->OwnedChildren(), [&](SceneObject& object) {
        made.emplace_back(&object);
        return true;
    });
    // Hooks first run in here, so the list is gathered before, and the holder is tested again
    // after.
    holder->ReleaseChildren();
    if (holder) holder->DestroyNow();
    return made;
}

}  // namespace Engine
