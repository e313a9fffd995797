#pragma once

#include "core/events/Subscriptions.h"
#include "engine/base/Task.h"
#include "engine/ui/Component.h"
#include "engine/ui/Text.h"

namespace Game {

/// The steps that are left: it follows every move, counts bought steps up one by one, and pulses when few remain. A
/// part of the in-level screen, which owns it.
class StepCounter final : public Object {
public:
    /// Without a number of steps the level has no limit.
    StepCounter(const Ref<UI::Component>& screen, std::optional<int> steps);

    void OnShowStepLimitParticle(bool bShow) const;

private:
    void OnDestroying() override { subscriptions_.RemoveAll(); }

    void OnUpdateNewLeftSteps(int leftSteps);
    Task AddInstanceStepsWithParticle();

    Ref<UI::Component> screen_;
    Ref<UI::Text> _limitValue;
    Ref<SceneObject> _stepShineObject;
    int _currentSteps = 0;  ///< shown
    int leftSteps_ = 0;
    TaskHandle countUp_;
    Subscriptions subscriptions_;
};

}  // namespace Game
