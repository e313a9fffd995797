/*
 * Repeats a slow tap on a holder graph, with a ripple at the end of each press. The constructor
 * borrows the effect, hides it, taps once and starts the timer; without the effect it starts
 * nothing.
 */
#include "mainview/hud/FingerHint.h"

#include "core/defines/SysPathDefine.h"
#include "core/time/TimeHelper.h"
#include "core/ui/LentEffect.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"

namespace Game {
namespace {

constexpr const char* TapAnimation = "xia";
constexpr float TapTimeScale = 0.25f;
constexpr double SecondsBetweenTaps = 1.33;

}  // namespace

FingerHint::FingerHint(const Ref<UI::Graph>& holder)
    : wrapper_(ShowLentEffect(SysPathDefine::BEGINNERTUTORIAL_GESTURE_PATH, holder, /*destoryCache=*/true)) {
    if (!wrapper_) return;
    _gestureObject = wrapper_->Content();
    skeleton_ = _gestureObject->Find<SkeletonPlayer>();
    clickParticle_ = _gestureObject->Child("ClickParticle");
    // One ripple for each tap: it ends by switching itself off, and ShowRipple switches it on
    // again.
    if (const auto ripple = clickParticle_ ? clickParticle_->Find<ParticleEmitter>() : nullptr) {
        ripple->SetLoop(false);
        ripple->SetStopAction(StopAction::Deactivate);
    }
    SetShown(false);
    Tap();
    TimeHelper::AddTimer(Bind(this, &FingerHint::Tap), SecondsBetweenTaps, TimeUnit::Second, -1);
}

void FingerHint::OnDestroying() {
    if (wrapper_) wrapper_->Dispose();
}

void FingerHint::SetShown(bool shown) {
    // The timer runs on while the finger is hidden, so showing it may fall in the middle of a
    // press.
    if (_gestureObject) _gestureObject->SetActive(shown);
}

void FingerHint::Tap() {
    if (!skeleton_ || !skeleton_->HasAnimation(TapAnimation)) return;
    skeleton_->SetTimeScale(TapTimeScale);
    // The ripple waits for the end of the press, when the finger is down.
    skeleton_->Play(0, TapAnimation, /*loop=*/false)->OnComplete().Add(Bind(this, &FingerHint::ShowRipple));
}

void FingerHint::ShowRipple() {
    if (clickParticle_) clickParticle_->SetActive(true);
}

}  // namespace Game
