#pragma once

#include <algorithm>
#include <cstdint>

#include "core/time/TimeHelper.h"
#include "economy/TimeText.h"
#include "userdata/UserDataManager.h"

namespace Game {

/// The time of an offer whose days begin when it is first opened. The save holds its end, and 0 until then.
struct OfferTime {
    int64_t (*end)();
    void (*setEnd)(int64_t);
    int64_t days;

    /// The seconds that are left. The first call sets the end. One that is further away than the days tells that the
    /// clock is wrong now, or was then; it stays, since only so the offer still ends on time once the clock is right.
    int Open() const {
        const int64_t last = days * SecondsPerDay - 1, now = TimeHelper::TimeStamp();
        if (end() == 0) {
            setEnd(now + days * SecondsPerDay);
            UserDataManager::Instance().SerializeAllUserDatas(false);
        }
        return static_cast<int>(std::clamp<int64_t>(end() - now, 0, last));
    }
};

}  // namespace Game
