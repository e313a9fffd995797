/*
 * Plays a hand effect on a graph, either tapping on the spot or sliding along a way. The
 * constructor borrows the effect and looks up its parts, each of which may be missing.
 * StartTapping and StartSliding play one round at once and leave the rest to a repeating timer.
 * Within a round, each animation or move starts the next when it ends.
 */
#include "mainview/FingerHint.h"

#include <cmath>

#include "core/defines/SysPathDefine.h"
#include "core/time/TimeHelper.h"
#include "core/ui/LentEffect.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/tween/SceneTweens.h"
#include "engine/ui/Root.h"

namespace Game {
namespace {

// These must match the animations in the effect: with a name it lacks, Play does nothing and the
// round stops there.
constexpr const char* PressAnimation = "xia";
constexpr const char* LiftAnimation = "shang";
constexpr float TapTimeScale = 0.25f;
// A slide and its return take 1.2 + 0.8 = 2.0 seconds, which leaves 0.6 of the 2.6 for pressing
// and lifting. A round that needs longer is cut off by the next.
constexpr double SecondsBetweenTaps = 1.33, SecondsBetweenSlides = 2.6;
constexpr double SlideSeconds = 1.2, ReturnSeconds = 0.8;
/// How far the hand reaches to the right of its tip, and below it.
constexpr Vec2 HandReach{170, 170};

void SetActive(const Ref<SceneObject>& object, bool active) {
    if (object) object->SetActive(active);
}

}  // namespace

FingerHint::FingerHint(const Ref<UI::Graph>& holder)
    : holder_(holder),
      _gestureWrapper(ShowLentEffect(SysPathDefine::BEGINNERTUTORIAL_GESTURE_PATH, holder, /*destoryCache=*/true)) {
    if (!_gestureWrapper) return;
    _gestureObject = _gestureWrapper->Content();
    _gestureSkelAnimation = _gestureObject->Find<SkeletonPlayer>();
    _gestureDragParticle = _gestureObject->Child("DragParticle");
    _gestureClickParticle = _gestureObject->Child("ClickParticle");
    if (const auto ripple = _gestureClickParticle ? _gestureClickParticle->Find<ParticleEmitter>() : nullptr) {
        // The ripple plays once and then switches itself off, so that the next tap can start it by
        // switching it on.
        ripple->SetLoop(false);
        ripple->SetStopAction(StopAction::Deactivate);
    }
}

void FingerHint::OnDestroying() {
    if (_gestureWrapper) _gestureWrapper->Dispose();
}

void FingerHint::SetShown(bool shown) {
    // Hiding does not stop the timer; the rounds go on unseen.
    SetActive(_gestureObject, shown);
}

void FingerHint::StartTapping() {
    // At a quarter of its speed, a press of 0.3 seconds would take 1.2 and still fit into the 1.33
    // between taps. Sliding keeps the normal speed.
    if (_gestureSkelAnimation) _gestureSkelAnimation->SetTimeScale(TapTimeScale);
    ShowGestureClickPosition();
    TimeHelper::AddTimer(Bind(this, &FingerHint::ShowGestureClickPosition), SecondsBetweenTaps, TimeUnit::Second, -1);
}

void FingerHint::StartSliding(Vec2 way) {
    ShowGestureFingerSlide(way);
    TimeHelper::AddTimer(Bind(this, &FingerHint::ShowGestureFingerSlide, way), SecondsBetweenSlides, TimeUnit::Second,
                         -1);
}

// At the screen's right or lower edge the hand comes from the other side, so that all of it shows.
void FingerHint::KeepHandOnScreen() {
    if (!_gestureObject) return;
    // On a root 1000 wide, a tip at 900 leaves 1000 - 900 - 170 = -70, so the hand is mirrored; at
    // 700 it leaves 130 and is not. copysign keeps the size of the scale, so repeated calls do not
    // flip it back and forth.
    const Vec2 room = UI::Root::Instance().Size() - holder_->LocalToRoot({}) - HandReach;
    const Vec3 scale = _gestureObject->LocalScale();
    _gestureObject->SetLocalScale({std::copysign(scale.x, room.x), std::copysign(scale.y, room.y), scale.z});
}

void FingerHint::ShowGestureClickPosition() {
    KeepHandOnScreen();
    Play(PressAnimation, Bind(this, [this] { SetActive(_gestureClickParticle, true); }));
}

void FingerHint::ShowGestureFingerSlide(Vec2 way) {
    if (!_gestureObject) return;
    KillTweens(PlacementOf(_gestureObject));  // timers make up for a pause, tweens don't
    // Each round begins at the corner, even if the last one never made its way back.
    _gestureObject->SetLocalPosition({});
    SetActive(_gestureDragParticle, true);
    const Delegate<> lift = Bind(this, [this] {
        SetActive(_gestureDragParticle, false);
        Play(LiftAnimation, Bind(this, [this] { MoveTo({}, ReturnSeconds); }));
    });
    // The way counts y downwards and the scene object upwards: a way of (0, 300) moves the hand to
    // (0, -300).
    Play(PressAnimation, Bind(this, [this, way, lift] { MoveTo({way.x, -way.y, 0}, SlideSeconds, lift); }));
}

void FingerHint::Play(std::string_view animation, Delegate<> then) const {
    if (!_gestureSkelAnimation || !_gestureSkelAnimation->HasAnimation(animation)) return;
    _gestureSkelAnimation->Play(0, animation, /*loop=*/false)->OnComplete().Add(std::move(then));
}

void FingerHint::MoveTo(Vec3 place, double seconds, Delegate<> then) const {
    TweenPosition(_gestureObject, place, seconds, TweenSpace::Local)
        .WithEase(Ease::QuadInOut)
        .OnComplete(std::move(then));
}

}  // namespace Game
