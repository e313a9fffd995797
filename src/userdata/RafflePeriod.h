#pragma once

#include "core/time/TimeHelper.h"
#include "userdata/PlayerFurnishInfo.h"

namespace Game {

/// The time in which the wish raffle is offered, for all who show a way to it.
struct RafflePeriod {
    /// Also before the raffle has first been opened, which is when its end is set.
    static bool WithinPeriod() {
        const int64_t end = PlayerFurnishInfo::RaffleEndTime();
        return end == 0 || end > TimeHelper::TimeStamp();
    }
};

}  // namespace Game
