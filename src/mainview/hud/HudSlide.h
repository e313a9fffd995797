#pragma once

#include "core/Prelude.h"
#include "engine/ui/Transition.h"

namespace Game {

/// A transition that takes a part of the main view off the screen, and back when played in reverse. Many events ask for
/// the same, often in quick succession, so it only moves when it has to and turns round where it is.
class HudSlide {
public:
    HudSlide() = default;
    /// Puts the part on the screen at once, however a parked view has left it.
    explicit HudSlide(const Ref<UI::Transition>& transition);

    void SetAway(bool away);

private:
    /// How far along the transition it is.
    double Moment() const;

    Ref<UI::Transition> transition_;
    bool away_ = false;
    double turnedAt_ = 0, momentOfTurn_ = 0;
};

}  // namespace Game
