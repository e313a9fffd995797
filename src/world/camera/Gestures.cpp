/*
 * Sorts raw touches into gestures, one Read a frame. Pinches come first and shut out the rest;
 * otherwise one press is followed from BeginPress through FollowPress to EndPress. A short press
 * is not reported at once but waits in tap_, until a second press makes it a double tap or
 * SettleTap reports a single one.
 */
#include "world/camera/Gestures.h"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"

namespace Game {
namespace {

constexpr double LongPressSeconds = 0.8;
/// Counted from the first press; a single tap waits as long.
constexpr double DoubleTapSeconds = 0.3;

double Since(double time) {
    return Clock::GameTime() - time;
}

}  // namespace

void Gestures::Read(bool longPressUsable) {
    ReadPinch();
    if (_isPinching) return;
    // Runs before a new press is looked at. After a tap begun at 0 s, a press at 0.25 s makes a
    // double tap, while one at 0.35 s finds the tap settled and starts afresh.
    if (tap_ && Since(tap_->time) >= DoubleTapSeconds) SettleTap();
    if (Input::PointerWentDown() && Input::Touches().size() == 1 && !UI::IsPointerOverUI()) BeginPress();
    if (!press_) return;
    // A touch that the system has taken away is no tap.
    if (Input::Touches().size() != 1 || Input::Touches()[0].phase == TouchPhase::Cancelled) return Forget();
    FollowPress(longPressUsable);
    // Asked again, because the listener may have called Forget during FollowPress.
    if (press_ && Input::PointerWentUp()) EndPress();
}

void Gestures::Forget() {
    press_.reset();
    tap_.reset();
    _isPinching = false;
    startDistance_.reset();
}

void Gestures::ReadPinch() {
    const auto touches = Input::Touches();
    // Only an empty screen ends the pinch, so the finger left over from it does not start to drag.
    if (touches.empty()) _isPinching = false;
    if (touches.size() != 2) return startDistance_.reset();

    // Another finger in place of one of the two begins a new pinch.
    if (!startDistance_ || std::ranges::count(touches, TouchPhase::Began, &Touch::phase) > 0) Forget();
    _isPinching = true;
    const float distance = (touches[0].position - touches[1].position).Length();
    if (!startDistance_) startDistance_ = distance;
    listener_.OnZoomCamera(distance - *startDistance_);
}

void Gestures::BeginPress() {
    const Vec2 place = Input::PointerPosition();
    // Taking the waiting tap out keeps it from being reported as a single click too. The second
    // press starts as Spent, so holding it makes no long press, though it can still become a drag.
    const bool isSecond = std::exchange(tap_, std::nullopt).has_value();
    press_ = {place, Clock::GameTime(), isSecond ? Press::Kind::Spent : Press::Kind::Undecided};
    listener_.OnPress();
    if (isSecond) listener_.OnDoubleClick(place);
}

void Gestures::FollowPress(bool longPressUsable) {
    const Vec2 offset = Input::PointerPosition() - press_->place;
    const float slack = UI::DragDistance * UI::Root::Instance().ContentScale();
    if (press_->kind != Press::Kind::Drag && offset.Length() > slack) {
        press_->kind = Press::Kind::Drag;
        // With a slack of 10 pixels and a finger 30 to the right, the start moves by 10 and the
        // first drag reports 20.
        press_->place += offset * (slack / offset.Length());  // it begins here, without a jump
    }
    if (press_->kind == Press::Kind::Drag) {
        listener_.OnDrag(Input::PointerPosition() - press_->place);
    } else if (press_->kind == Press::Kind::Undecided && longPressUsable && Since(press_->time) > LongPressSeconds) {
        press_->kind = Press::Kind::Spent;
        listener_.OnLongPress(press_->place);
    }
}

void Gestures::EndPress() {
    const Press press = *std::exchange(press_, std::nullopt);
    // An undecided press is not over yet: its end is reported by SettleTap after the click, or by
    // the second press of a double tap.
    if (press.kind != Press::Kind::Undecided) return listener_.OnGestureEnded();
    tap_ = press;
}

void Gestures::SettleTap() {
    listener_.OnSingleClick(std::exchange(tap_, std::nullopt)->place);
    listener_.OnGestureEnded();
}

}  // namespace Game
