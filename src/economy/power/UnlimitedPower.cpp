/*
 * Keeps a period of free levels as a start and the seconds left, both in PlayerResourceInfo. Using
 * an item adds seconds, and OnLoadSetUnLimitPower settles them against the server's time and runs
 * the timer. Each tick moves one second from the time left to the start. PowerRecovery reads the
 * same time left and keeps its own countdown quiet meanwhile.
 */
#include "economy/power/UnlimitedPower.h"

#include <algorithm>

#include "config/EconomyTables.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "engine/base/Console.h"
#include "net/SynServerTime.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Store = PlayerResourceInfo;

void SetPeriod(std::int64_t start, std::int64_t seconds) {
    // A spent period also loses its start, since a start of 0 means that time has yet to begin.
    Store::SetUnLimitPowerStartTime(seconds > 0 ? start : 0);
    Store::SetUnLimitPowerTime(std::max<std::int64_t>(seconds, 0));
}

/// Of time whose start lies ahead, all is left.
std::int64_t SecondsLeftAt(std::int64_t now) {
    const std::int64_t start = Store::UnLimitPowerStartTime();
    // With a start of 1000 and 600 seconds stored, 450 are left at 1150.
    return Store::UnLimitPowerTime() - (start == 0 ? 0 : std::max<std::int64_t>(now - start, 0));
}

void AnnounceState() {
    Raise(GameEventType::MainView_UnLimitPowerStateChange);
}

}  // namespace

void UnlimitedPower::OnUseUnLimitPowerItem(int num, int itemId) {
    const auto item = ItemsCfgManager::Instance().GetConfigByID(itemId);
    if (!item || item->itemParams.size() < 3) return Console::Error("The item {} names no time of power", itemId);
    // The third parameter is the seconds of one item. The product is 64 bits wide, so a large
    // number of items does not overflow an int.
    const std::int64_t seconds = std::int64_t{num} * item->itemParams[2];
    if (seconds <= 0) return;

    UserDataManager::Instance().SerializeResourceUserData();
    const std::int64_t now = SynServerTime::Instance().PresentSec();
    // While the period runs, or its start lies ahead, the start stays and the added seconds push
    // the end back.
    if (TimeHelper::ContainTimer(_unLimitPowerTimeId) || Store::UnLimitPowerStartTime() > now) {
        Store::SetUnLimitPowerTime(Store::UnLimitPowerTime() + seconds);
    } else {
        // After a pause the stored end may lie in the past, and time added to that would be lost.
        SetPeriod(0, std::max<std::int64_t>(SecondsLeftAt(now), 0) + seconds);
        SynServerTime::Instance().SynchronousServerTime();
    }
    AnnounceState();
}

void UnlimitedPower::OnLoadSetUnLimitPower() {
    // This has to be read before SetPeriod gives the time a start. The new start is then saved, or
    // the next load would begin the whole period again.
    const bool begins = Store::UnLimitPowerTime() > 0 && Store::UnLimitPowerStartTime() == 0;
    const std::int64_t now = SynServerTime::Instance().ServetTimeSec();
    // Start 1000 with 600 left becomes 1150 with 450 at 1150, so the end stays at 1600. A start of
    // 2000 would stay as it is, with all 600 left.
    SetPeriod(std::max(now, Store::UnLimitPowerStartTime()), Store::UnLimitPowerTime() > 0 ? SecondsLeftAt(now) : 0);
    if (begins) UserDataManager::Instance().SerializeResourceUserData();

    // An earlier timer has to go first, or two would each take off a second.
    Suspend();
    if (Store::UnLimitPowerTime() > 0) OnUnLimitPowerStart();
    AnnounceState();
}

void UnlimitedPower::OnUnLimitPowerStart() {
    _unLimitPowerTimeId =
        TimeHelper::AddRealTimer(Bind(this, &UnlimitedPower::UnLimitPowerCountDown), 1, TimeUnit::Second, -1);
}

void UnlimitedPower::Suspend() {
    TimeHelper::CancelTimer(std::exchange(_unLimitPowerTimeId, 0));
}

void UnlimitedPower::UnLimitPowerCountDown() {
    SetPeriod(Store::UnLimitPowerStartTime() + 1, Store::UnLimitPowerTime() - 1);
    if (Store::UnLimitPowerTime() > 0) return;
    Suspend();
    AnnounceState();
}

}  // namespace Game
