#pragma once

#include <optional>

#include "core/Prelude.h"
#include "engine/base/Math.h"

namespace Game {

/// What the player's fingers mean on the world. Places and distances are in screen pixels.
class ICameraEvent {
public:
    virtual void OnSingleClick(Vec2 place) = 0;
    virtual void OnDoubleClick(Vec2 place) = 0;
    /// In every frame of a pinch: how much further apart the fingers are than when it began.
    virtual void OnZoomCamera(float spread) = 0;
    virtual void OnLongPress(Vec2 place) = 0;

    virtual void OnPress() = 0;
    /// In every frame of a drag: how far the finger is from where the drag began.
    virtual void OnDrag(Vec2 offset) = 0;
    /// A one-finger gesture is over, whatever it came to.
    virtual void OnGestureEnded() = 0;

protected:
    ~ICameraEvent() = default;
};

/// Tells taps, double taps, long presses, drags and pinches apart. A finger that comes down on the UI makes none of the
/// one-finger gestures. Whoever listens owns it.
class Gestures {
public:
    explicit Gestures(ICameraEvent& listener) : listener_(listener) {}

    /// Once a frame.
    void Read(bool longPressUsable);
    /// Drops what is under way. A finger that is down counts again once it has been lifted.
    void Forget();

    /// From the second finger's press until all have been lifted.
    bool IsPinching() const { return _isPinching; }
    bool IsPressing() const { return press_.has_value(); }

private:
    struct Press {
        enum class Kind { Undecided, Drag, Spent };

        Vec2 place;
        double time = 0;
        Kind kind = Kind::Undecided;
    };

    void ReadPinch();
    void BeginPress();
    void FollowPress(bool longPressUsable);
    void EndPress();
    void SettleTap();

    ICameraEvent& listener_;
    std::optional<Press> press_;
    std::optional<Press> tap_;  ///< a short press that a second one may yet make a double tap
    bool _isPinching = false;
    /// Between the two fingers, when they became two.
    std::optional<float> startDistance_;
};

}  // namespace Game
