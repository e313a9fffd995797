/*
 * Keeps the shown number of steps in line with the number really left. A lower number is shown at
 * once, while a higher one is counted up by a task that shines and locks the match camera until it
 * is done. The two numbers are held apart, so the task can follow a target that changes while it
 * runs.
 */
#include "match/level/screen/StepCounter.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/ui/RequireChild.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/tween/Tween.h"
#include "match/LevelScope.h"
#include "match/MatchInput.h"
#include "match/level/LevelTuning.h"
#include "match/level/screen/ScreenParts.h"

namespace Game {

StepCounter::StepCounter(const Ref<UI::Component>& screen, std::optional<int> steps)
    : screen_(screen), _limitValue(RequireChild<UI::Text>(screen, "m_limitValue")), _currentSteps(steps.value_or(0)) {
    _limitValue->Format(steps ? std::to_string(*steps) : "∞");
    subscriptions_.Add(GameEventType::Match_UpdateNewLeftSteps, Bind(this, &StepCounter::OnUpdateNewLeftSteps));
    subscriptions_.Add(GameEventType::Match_ShowStepLimitParticle, Bind(this, &StepCounter::OnShowStepLimitParticle));
}

void StepCounter::OnShowStepLimitParticle(bool bShow) const {
    const Ref<UI::Transition> warning = screen_->GetTransition("m_stepWarningTrans");
    if (!bShow) return warning->Stop();
    // The event may come again while the warning runs, and starting it anew would make the pulse
    // jump.
    if (!warning->IsPlaying()) warning->Play({}, {.times = ForEver});
}

void StepCounter::OnUpdateNewLeftSteps(int leftSteps) {
    leftSteps_ = leftSteps;
    if (leftSteps <= _currentSteps) {
        _limitValue->Format(_currentSteps = leftSteps);
    } else if (!countUp_.IsRunning()) {
        countUp_ = LevelScope::Start(AddInstanceStepsWithParticle());
    }
}

Task StepCounter::AddInstanceStepsWithParticle() {
    MatchInput::Instance()->IsLockMatchCamera = true;
    // The shine is made at the first count and used again for later ones.
    if (!_stepShineObject) {
        _stepShineObject =
            ScreenParts::ShowEffect("StepShine", RequireChild<UI::Graph>(screen_, "m_limitValueParticleHolder"));
    }
    const Ref<ParticleEmitter> shine = _stepShineObject ? _stepShineObject->Find<ParticleEmitter>() : nullptr;
    if (shine) {
        _stepShineObject->SetActive(true);
        shine->SetLoop(true);
        shine->Play();
    }

    const double tick = LevelTuning::Row(SysStuffIdDefine::BUY_POWER_ID)->config10;
    // From 0 shown and 5 left it shows 1 to 5, with a pause after each. If the target falls to 4
    // while 2 is shown, it stops at 4.
    while (_currentSteps < leftSteps_) {
        _limitValue->Format(++_currentSteps);
        co_await Seconds{tick};
    }

    if (shine) shine->Stop();
    // The lock spans the whole count, so this line has to be reached on every way out of the task.
    MatchInput::Instance()->IsLockMatchCamera = false;
}

}  // namespace Game
