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

    /// The seconds that are left. The first call sets the end.
    int Open() const {
        const int64_t last = days * SecondsPerDay - 1, now = TimeHelper::TimeStamp();
        end() == 0 ? Save(now + days * SecondsPerDay) : KeepWithinDays();
        return static_cast<int>(std::clamp<int64_t>(end() - now, 0, last));
    }
    /// An end that is further away than the days was set by a clock that was wrong, and becomes now plus these days.
    void KeepWithinDays() const {
        const int64_t latest = TimeHelper::TimeStamp() + days * SecondsPerDay;
        if (end() > latest) Save(latest);
    }

private:
    void Save(int64_t time) const {
        setEnd(time);
        UserDataManager::Instance().SerializeAllUserDatas(false);
    }
};

}  // namespace Game
