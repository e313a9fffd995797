#pragma once

#include <algorithm>
#include <cstdint>

#include "core/time/TimeHelper.h"
#include "economy/TimeText.h"
#include "userdata/StoreHelpers.h"

namespace Game {

struct OfferTime {
    int64_t end;
    int secondsLeft;
    bool begins;  ///< the end is new, and has to be saved
};

/// For an offer whose days begin when it is first opened. Until then its saved end is 0.
inline OfferTime OpenOffer(int64_t savedEnd, int days) {
    const int64_t now = TimeHelper::TimeStamp();
    if (savedEnd != 0) return {savedEnd, StoreHelpers::Saturate(std::max(savedEnd, now) - now), false};
    return {now + days * SecondsPerDay, StoreHelpers::Saturate(days * SecondsPerDay - 1, 0), true};
}

}  // namespace Game
