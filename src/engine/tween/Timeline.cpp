#include "engine/tween/Timeline.h"

#include <algorithm>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/base/Guard.h"

namespace Engine {

double Timeline::TotalSeconds() const {
    return loops == ForEver ? std::numeric_limits<double>::infinity() : seconds * loops;
}

void Timeline::Seek(double time) {
    if (!std::exchange(begun_, true)) Begin();

    const bool atEnd = time + Clock::Tolerance >= TotalSeconds();
    std::int64_t round = 0;
    float share = 1;
    if (atEnd) {
        round = loops - 1;
    } else if (seconds > Clock::Tolerance) {
        // The moment between two rounds counts as the end of the earlier one.
        if (loops != 1) round = static_cast<std::int64_t>(std::max(time - Clock::Tolerance, 0.0) / seconds);
        const double inRound = time - static_cast<double>(round) * seconds;
        if (inRound + Clock::Tolerance < seconds) share = static_cast<float>(inRound / seconds);
    }

    // Rounds shorter than a frame would cost time without being seen.
    constexpr std::int64_t MostRoundsAtOnce = 64;
    for (round_ = std::max(round_, round - MostRoundsAtOnce); round_ < round && !IsOver(); ++round_) {
        TurnRound(RunsBackIn(round_) ? 0 : 1, RunsBackIn(round_ + 1) ? 1 : 0);
        if (IsOver()) return;
    }
    round_ = round;

    Show(Eased(ease, RunsBackIn(round) ? 1 - share : share));
    if (!update.IsEmpty() && !IsOver()) Guard(update);
    if (!atEnd) {
        if (sequence) completed_ = false;
    } else if (!IsOver() && !std::exchange(completed_, true)) {
        Guard(completion);
    }
}

void Timeline::Rewind() {
    if (!begun_ || IsOver()) return;
    round_ = 0;
    completed_ = false;
    ShowStart();
}

void Timeline::Complete() {
    if (IsOver() || sequence) return;
    // A callback on the way that completes it again must not start the way anew.
    if (std::exchange(completing_, true)) return;
    if (loops == ForEver || !Guard([this] { Seek(TotalSeconds()); })) Stop();
}

}  // namespace Engine
