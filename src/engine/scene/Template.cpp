#include "engine/scene/Template.h"

#include "engine/scene/ObjectPlan.h"
#include "engine/scene/SceneTree.h"

namespace Engine {

void PlannedAsset::Link() {
    DataReport report{.file = Path()};
    auto plan = std::make_shared<ObjectPlan>(read_(std::exchange(source_, {}), report, Reading::Load));
    report.ThrowIfFaulty();
    plan->name = Name();
    plan_ = std::move(plan);
}

Template::Template() : PlannedAsset(ObjectPlan::ReadObject) {}

Ref<SceneObject> Template::Instantiate(const Ref<SceneObject>& parent) const {
    if (!plan_) return {};
    const Ref<SceneObject> copy = plan_->BuildAsleep(parent);
    copy->SetActive(plan_->active);
    return copy;
}

SceneFile::SceneFile() : PlannedAsset(ObjectPlan::ReadScene) {}

std::vector<Ref<SceneObject>> SceneFile::Populate() const {
    if (!plan_) return {};
    const Ref<SceneObject> holder = plan_->BuildAsleep(nullptr);
    std::vector<Ref<SceneObject>> made;
    SceneTree::Walk(holder->OwnedChildren(), [&](SceneObject& object) {
        made.emplace_back(&object);
        return true;
    });
    holder->ReleaseChildren();
    if (holder) holder->DestroyNow();
    return made;
}

}  // namespace Engine
