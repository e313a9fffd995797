#pragma once

#include <cstdint>

#include "core/time/BaseTimer.h"
#include "engine/base/Clock.h"

namespace Game {

/// The run's timers (see `BaseTimer`) and the game's time stamps. A stamp counts the device's local time from
/// 1970-01-01 08:00:00, so it is Unix time only in UTC+8; saves hold such stamps.
class TimeHelper {
public:
    static int AddTimer(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount);
    /// For what goes on while the game is away: energy, a payment, midnight.
    static int AddRealTimer(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount);
    /// Of either kind.
    static bool CancelTimer(int guid);
    /// Whether a timer of this id will still fire.
    static bool ContainTimer(int guid);
    static int AddFramer(Delegate<> callback, int delayFrame, int executeCount);
    static bool CancelFramer(int guid);

    static void TimerInit();
    static void TimerUpdate();
    static void TimerDestroy();
    static void OnApplicationReturnToFront(bool bPause);

    static std::int64_t TimeStamp();
    static std::int64_t TimeStampMilli();
    /// The coming midnight.
    static std::int64_t TimeStamp24();
    /// The midnight that ends the stamp's day.
    static std::int64_t GetTimeStamp24(std::int64_t timeStamp);
    static CalendarTime TimestampToDataTime(std::int64_t unixTimeStamp);
};

}  // namespace Game
