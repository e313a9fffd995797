/*
 * Slides part of the view out and back, working out its place from game time since the last turn.
 */
#include "mainview/hud/HudSlide.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace Game {

HudSlide::HudSlide(const Ref<UI::Transition>& transition) : transition_(transition) {
    if (!transition_) return;
    transition_->Play({}, {.reversed = true});
    transition_->Stop();
}

void HudSlide::SetAway(bool away) {
    if (!transition_ || away == away_) return;
    // Must come before the fields change, as Moment reads them. Turned back 0.3 seconds into
    // leaving, the part returns from 0.3, not from the end.
    momentOfTurn_ = Moment();
    turnedAt_ = Clock::GameTime();
    away_ = away;
    transition_->Play(
        {}, away ? UI::PlayOptions{.from = momentOfTurn_} : UI::PlayOptions{.to = momentOfTurn_, .reversed = true});
}

double HudSlide::Moment() const {
    const double since = Clock::GameTime() - turnedAt_;
    return std::clamp(momentOfTurn_ + (away_ ? since : -since), 0.0, transition_->Length());
}

}  // namespace Game
