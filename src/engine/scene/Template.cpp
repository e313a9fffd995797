/*
 * Turns decoded source data into a shared plan, from which each copy is built.
 */
#include "engine/scene/Template.h"

#include "engine/scene/ObjectPlan.h"

namespace Engine {

void PlannedAsset::Link() {
    DataReport report{.file = Path()};
    auto plan = std::make_shared<ObjectPlan>(read_(std::exchange(source_, {}), report, Reading::Load));
    // Throws before `plan_` is assigned, so a faulty file never replaces it.
    report.ThrowIfFaulty();
    plan->name = Name();
    plan_ = std::move(plan);
}

Template::Template() : PlannedAsset(ObjectPlan::ReadObject) {}

Ref<SceneObject> Template::Instantiate(const Ref<SceneObject>& parent) const {
    if (!plan_) return {};
    const Ref<SceneObject> copy = plan_->BuildAsleep(parent);
    // Waking comes last, once the whole copy is built.
    copy->SetActive(plan_->active);
    return copy;
}

}  // namespace Engine
