/*
 * Turns magic point updates into the bar's value, the rotation of a marker that circles it, and
 * one butterfly flight per full meter. The constructor builds the effects, puts everything in its
 * resting state through the reset handler, and only then subscribes. An update stores the points
 * and, once they reach the full amount, starts the flight task, which hands the butterfly to the
 * bomb controller. A reset event takes one full meter off the points and brings the butterfly
 * back, which also permits the next flight.
 */
#include "match/level/screen/MagicMeter.h"

#include "core/ui/LentEffect.h"
#include "core/ui/RequireChild.h"
#include "engine/ui/Ui.h"
#include "match/LevelScope.h"
#include "match/MatchDefines.h"
#include "match/MatchProxy.h"
#include "match/level/screen/ScreenParts.h"
#include "match/specials/MatchBombController.h"

namespace Game {
namespace {

constexpr int Full = MatchProxy::FullMeter;
constexpr double FillSeconds = 0.3;
constexpr double TakeOffSeconds = 0.4;

// A full meter is one whole turn, so half the points give 180 degrees.
float AngleOf(int points) {
    return 360.0f * static_cast<float>(points) / Full;
}

}  // namespace

MagicMeter::MagicMeter(const Ref<UI::Component>& screen)
    : _magicPointPrs(RequireChild<UI::ProgressBar>(screen, "m_magicPointPrs")) {
    const auto follower = RequireChild<UI::Component>(_magicPointPrs, "m_progressFollowHolder");
    _progressFollowLabel = follower;

    const auto crane = ShowLentEffect(ElementParticlePath("Crane"),
                                      RequireChild<UI::Graph>(screen, "m_butterflyAnchor"), /*destoryCache=*/true);
    if (crane) {
        _butterflyObject = crane->Content()->ChildAt(0);
        _butterflyOriginalRotation = crane->Content()->LocalAngles();
    }
    _powerProgressCircleObject =
        ScreenParts::ShowEffect("MatchPowerProgressCircle", RequireChild<UI::Graph>(screen, "m_powerCircleHolder"));
    _powerProgressPointObject =
        ScreenParts::ShowEffect("MatchPowerProgressPoint", RequireChild<UI::Graph>(follower, "m_progressHeaderHolder"));
    // Both effects are shown as soon as they are made, so they are switched off until the first
    // points arrive.
    ScreenParts::SetActive(_powerProgressCircleObject, false);
    ScreenParts::SetActive(_powerProgressPointObject, false);
    OnResetMagicPoint();

    subscriptions_.Add(GameEventType::Match_ResetMagicPoint, Bind(this, &MagicMeter::OnResetMagicPoint));
    subscriptions_.Add(GameEventType::Match_UpdateInstanceMagicPoint,
                       Bind(this, &MagicMeter::OnUpdateInstanceMagicPoint));
}

void MagicMeter::HideButterfly() const {
    ScreenParts::SetActive(_butterflyObject, false);
}

void MagicMeter::OnUpdateInstanceMagicPoint(int points) {
    // The uncapped number is kept, because the reset carries what lies beyond a full meter into
    // the next round. Only the bar and the angle use the capped one.
    _currentMagicPoint = points;
    if (points > 0) {
        ScreenParts::SetActive(_powerProgressCircleObject, true);
        ScreenParts::SetActive(_powerProgressPointObject, true);
    }
    const int shown = std::min(points, Full);
    _magicPointPrs->SetValue(shown);
    // A tween from an earlier update would otherwise go on turning the marker towards its old
    // angle.
    KillTweens(_progressFollowLabel);
    // At a full meter the marker jumps to the end at once. The tween below then only holds it
    // there until the point effect is switched off.
    if (points >= Full) _progressFollowLabel->SetRotation(AngleOf(Full));
    UI::TweenRotation(_progressFollowLabel, AngleOf(shown), FillSeconds).OnComplete(Bind(this, [this] {
        ScreenParts::SetActive(_powerProgressPointObject, false);
    }));
    // The flag lets only the first update at a full meter launch the butterfly. Later ones before
    // the reset still move the bar but start nothing.
    if (points >= Full && !std::exchange(_isCraneFlying, true)) LevelScope::Start(PlayButterlyFlyingToTarget());
}

Task MagicMeter::PlayButterlyFlyingToTarget() {
    // Without a "hide" animation nothing is hooked up, and the butterfly stays in view until it
    // takes off.
    if (const auto hiding = PlayButterfly("hide", false))
        hiding->OnComplete().Add(Bind(this, &MagicMeter::HideButterfly));
    // The last step's butterfly may yet pass the level, so the offer of more steps waits for it from now on.
    const int awaited = MatchProxy::Find()->IsDownTo(0) ? 1 : 0;
    // The amount is kept in a local, so exactly what was added is taken off after the wait, even
    // if the number of steps changes meanwhile.
    MatchBombController::Instance().ButterflyFlyingNum += awaited;
    co_await Seconds{TakeOffSeconds};
    MatchBombController::Instance().ButterflyFlyingNum -= awaited;
    // This exit comes after the count is restored, so a missing butterfly can't leave the offer of
    // steps waiting.
    if (!_butterflyObject) co_return;
    // The end of the "hide" animation may have switched the object off, so it is switched on again
    // for the flight.
    _butterflyObject->SetActive(true);
    PlayButterfly("feixing", true);
    MatchBombController::Instance().BombCranetoTarget(_butterflyObject);
}

void MagicMeter::OnResetMagicPoint() {
    _isCraneFlying = false;
    // With three points more than a full meter, three remain and the bar starts from there. With
    // fewer points than a full meter nothing is taken off.
    if (_currentMagicPoint >= Full) _currentMagicPoint -= Full;
    _magicPointPrs->SetValue(_currentMagicPoint);
    // Running tweens are finished before the angle is set, or they would turn the marker away from
    // it again.
    CompleteTweens(_progressFollowLabel);
    _progressFollowLabel->SetRotation(AngleOf(_currentMagicPoint));
    if (!_butterflyObject) return;
    // The flight is given this very object and not a copy, so its place and angles have to be put
    // back before it idles in the ring again.
    _butterflyObject->SetLocalPosition({});
    _butterflyObject->SetLocalAngles(_butterflyOriginalRotation);
    _butterflyObject->SetActive(true);
    PlayButterfly("idle", true);
}

Ref<SkeletonPlay> MagicMeter::PlayButterfly(std::string_view animation, bool loop) const {
    const auto player = _butterflyObject ? _butterflyObject->FindBelow<SkeletonPlayer>() : nullptr;
    return player && player->HasAnimation(animation) ? player->Play(0, animation, loop) : nullptr;
}

}  // namespace Game
