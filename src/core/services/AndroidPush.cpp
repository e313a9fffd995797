/*
 * Schedules one local notification from a randomly picked row of the push table, after cancelling
 * those still pending.
 */
#include "core/services/AndroidPush.h"

#include "config/SystemTables.h"
#include "core/Prelude.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "engine/services/PlatformServices.h"

namespace Game {
namespace {

constexpr int FirstPushId = 11010001;
constexpr int PushCount = 5;

// The current hour counts as tomorrow's. At 20:30:15, hour 9 gives 9 - 20 + 24 = 13 hours, less 30
// minutes and 15 seconds: 44,985,000 ms.
int64_t MillisecondsUntil(int hour) {
    const CalendarTime now = Clock::LocalTime();
    const int64_t hours = int64_t{hour} - now.hour + (hour <= now.hour ? 24 : 0);
    return ((hours * 60 - now.minute) * 60 - now.second) * 1000;
}

}  // namespace

AndroidPush& AndroidPush::Instance() {
    return PerRun<AndroidPush>();
}

void AndroidPush::AccessToNotification() {
    Service<Notifications>().AskPermission();
}

void AndroidPush::StartAndroidPush() {
    const int id = FirstPushId + Random::Looks().Range(0, PushCount);
    const auto row = pushCfgManager::Instance().GetConfigByID(id);
    // Checked before `CancelAll`, so a missing row leaves the pending reminder in place.
    if (!row) return Console::Error("The push table has no row {}", id);
    Service<Notifications>().CancelAll();
    Service<Notifications>().Schedule({MillisecondsUntil(row->time), row->id, row->title, row->words});
}

}  // namespace Game
