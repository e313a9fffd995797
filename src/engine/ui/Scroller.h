#pragma once

#include <deque>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Engine::UI {

class Component;

enum class Direction { Vertical, Horizontal };

/// The part of a vector that lies along a direction, and the other one.
constexpr float Vec2::* Along(Direction direction) {
    return direction == Direction::Vertical ? &Vec2::y : &Vec2::x;
}
constexpr float Vec2::* Across(Direction direction) {
    return direction == Direction::Vertical ? &Vec2::x : &Vec2::y;
}

/// Shifts the children of a component along one direction: with a finger, which they glide after and which may pull
/// them a little past an end, and with the wheel. Their own places don't change. The component owns it.
class Scroller final : public Object {
public:
    Scroller(Component& owner, Direction direction) : owner_(owner), direction_(direction) {}

    Direction GetDirection() const { return direction_; }
    /// How many pixels lie before the visible part.
    float Position() const;
    /// At once, and ends a glide. It is kept between the ends, or wraps in a looping list.
    void SetPosition(float position);
    /// The position at the far end; 0 when everything fits.
    float LastPosition() const;
    /// Moves as little as is needed to show this box of the children's space.
    void BringIntoView(const Rect& box);
    /// Dragged, gliding, following the wheel or springing back.
    bool IsMoving() const { return motion_ != Motion::Resting; }

private:
    friend class List;
    friend class Toolkit;
    friend class TouchRouter;

    enum class Motion { Resting, Dragged, Gliding, Easing };

    bool CanMove() const { return round_ > 0 || LastPosition() > 0; }
    /// A finger went down on it. Answers whether that stopped a glide too fast to aim at a row.
    bool Catch();
    // `finger` is the finger's place along the direction, in the owner's space.
    void BeginDrag(float finger);
    void Drag(float finger);
    void EndDrag();
    void Wheel(float notches);
    void Step();
    void Glide();
    void EaseTo(float target);
    void MoveTo(float position);
    /// For when the content or the box has changed its size.
    void KeepBetweenEnds();
    float MostStretch() const;
    /// The nearest position between the ends.
    float Limited(float position) const;

    Component& owner_;
    Direction direction_;
    float round_ = 0;  // the length after which a looping list repeats
    Motion motion_ = Motion::Resting;
    float speed_ = 0;
    float target_ = 0;  // where it eases to, or where the finger would have it without the ends
    float finger_ = 0;
    std::deque<float> trail_;  // where the finger was in the last frames
};

}  // namespace Engine::UI
