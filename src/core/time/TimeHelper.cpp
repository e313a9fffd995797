/*
 * Static front for the run's `BaseTimer`, plus conversions between calendar time and the game's
 * stamps. `TimerInit` connects logging and the pause event, `TimerUpdate` has to be called every
 * frame for timers to fire, and `TimerDestroy` disconnects the event. Stamps go through one shared
 * offset in both directions, so they convert back to the same local time.
 */
#include "core/time/TimeHelper.h"

#include <cmath>

#include "core/GameLoopEvents.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"

namespace Game {
namespace {

// Eight hours: taken off when a stamp is made and added when it is read, so stamp 0 reads as
// 08:00. Changing one side alone would shift every saved stamp.
constexpr double EpochMilliseconds = 8 * 3'600'000;

double MillisecondsSinceEpoch(const CalendarTime& time) {
    return Clock::CalendarToMilliseconds(time) - EpochMilliseconds;
}

// Midnight itself gives the following midnight, a full day later. On the last of a month the day
// runs past its end, such as 32, and the clock's conversion has to carry it over.
std::int64_t StampOfMidnightAfter(const CalendarTime& time) {
    return std::llrint(MillisecondsSinceEpoch({.year = time.year, .month = time.month, .day = time.day + 1}) / 1000);
}

void LogTimerInfo(const std::string& text) {
    Console::Log("Timer Info:{}", text);
}

}  // namespace

int TimeHelper::AddTimer(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount) {
    return PerRun<BaseTimer>().AddTimerTask(std::move(callback), delayTime, timeUnit, executeCount);
}

int TimeHelper::AddRealTimer(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount) {
    return PerRun<BaseTimer>().AddRealTimerTask(std::move(callback), delayTime, timeUnit, executeCount);
}

bool TimeHelper::CancelTimer(int guid) {
    return PerRun<BaseTimer>().CancelTimerTask(guid);
}

bool TimeHelper::ContainTimer(int guid) {
    return PerRun<BaseTimer>().CheckContain(guid);
}

int TimeHelper::AddFramer(Delegate<> callback, int delayFrame, int executeCount) {
    return PerRun<BaseTimer>().AddFramerTask(std::move(callback), delayFrame, executeCount);
}

bool TimeHelper::CancelFramer(int guid) {
    return PerRun<BaseTimer>().CancelFramerTask(guid);
}

void TimeHelper::TimerInit() {
    PerRun<BaseTimer>().SetLogAction(Bind(&LogTimerInfo));
    GameLoopEvents::OnAppPause().Add(Bind(&OnApplicationReturnToFront));
}

void TimeHelper::TimerUpdate() {
    PerRun<BaseTimer>().Tick();
}

void TimeHelper::TimerDestroy() {
    // Must bind the same function as `TimerInit`, or the handler stays registered.
    GameLoopEvents::OnAppPause().Remove(Bind(&OnApplicationReturnToFront));
}

void TimeHelper::OnApplicationReturnToFront(bool bPause) {
    // The event reports both directions; false is the return to the front.
    if (!bPause) PerRun<BaseTimer>().OnApplicationReturnToFront();
}

// Rounds to the nearest second, so 10.7 gives 11 and a stamp may be half a second ahead.
std::int64_t TimeHelper::TimeStamp() {
    return std::llrint(MillisecondsSinceEpoch(Clock::LocalTime()) / 1000);  // halves go to the even neighbour
}

std::int64_t TimeHelper::TimeStampMilli() {
    return std::llrint(MillisecondsSinceEpoch(Clock::LocalTime()));
}

std::int64_t TimeHelper::TimeStamp24() {
    return StampOfMidnightAfter(Clock::LocalTime());
}

std::int64_t TimeHelper::GetTimeStamp24(std::int64_t timeStamp) {
    return StampOfMidnightAfter(TimestampToDataTime(timeStamp));
}

CalendarTime TimeHelper::TimestampToDataTime(std::int64_t unixTimeStamp) {
    return Clock::MillisecondsToCalendar(static_cast<double>(unixTimeStamp) * 1000 + EpochMilliseconds);
}

}  // namespace Game
