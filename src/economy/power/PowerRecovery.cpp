/*
 * Turns elapsed server time into points of power. PerCheckPower measures the time since the saved
 * start, Recover pays for whole intervals and moves that start on, and CheckPower sets or ends the
 * countdown and its timer. Between readings, RefreshPowerTimeBySec takes off a second at a time
 * and pays one point at zero. The start and the time left live in PlayerResourceInfo, while this
 * object holds only the terms, the grant and the timer.
 */
#include "economy/power/PowerRecovery.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "engine/base/Console.h"
#include "net/SynServerTime.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Store = PlayerResourceInfo;

void AnnounceTimeLeft() {
    Raise(GameEventType::User_UpadatePowerTime, Store::LeftPowerRecoveryTime());
}

void SaveAndUpload() {
    UserDataManager::Instance().SerializeAllUserDatas(true);
}

}  // namespace

PowerTerms PowerTerms::Read() {
    const auto row = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::BUY_POWER_ID);
    const bool isSound = row && row->config2 >= 1 && row->config3 >= 1;
    if (!isSound)
        Console::Error("The stuff row {} gives no power limit or no interval", SysStuffIdDefine::BUY_POWER_ID);
    if (!row) return {};
    // Each value is repaired by itself: a limit of 30 with an interval of 0 becomes 30 and 1,
    // without a refill. PerCheckPower divides by the interval, so it must never be 0.
    return {.limit = std::max(row->config2, 1),
            .interval = std::max(row->config3, 1),
            .refillCurrency = static_cast<ResourceType>(row->config5),
            .refillPrice = static_cast<int>(row->config6),
            .offersRefill = isSound};
}

int PowerRecovery::Missing() const {
    // The subtraction is done in 64 bits, so it cannot overflow before the result is brought back
    // to an int. Callers take 0 as full.
    return StoreHelpers::Saturate(std::int64_t{_powerConfig.limit} - Store::GetResource(ResourceType::Power), 0);
}

void PowerRecovery::OnPowerChanged(int before) {
    const bool isFull = Missing() == 0;
    // With a limit of 30, going from 30 to 25 starts an interval, but going from 25 to 20 changes
    // nothing, so the running interval keeps its start.
    if (isFull == (before >= _powerConfig.limit)) return;
    // Ending needs no server time, and what is saved in this frame must not hold the start of an interval any more.
    if (isFull) CheckPower(0, true, false);
    // CheckPower reads the balance again when the answer comes, so a refill in between ends the
    // countdown instead of starting it.
    SynServerTime::Instance().SynchronousServerTime(Bind(this, &PowerRecovery::CheckPower, 0, true, true));
}

void PowerRecovery::PerCheckPower() {
    if (Missing() == 0) return CheckPower(0, true, false);

    const std::int64_t now = SynServerTime::Instance().ServetTimeSec();
    // A start ahead of the clock would give a negative elapsed time and a countdown longer than an
    // interval, so the interval begins again now.
    if (Store::PrePowerRecoveryTime() > now) {
        Console::Warning("时间设置错误");
        Store::SetPrePowerRecoveryTime(now);
        UserDataManager::Instance().SerializeAvatarData();
    }
    const std::int64_t elapsed = now - std::max<std::int64_t>(Store::PrePowerRecoveryTime(), 0);
    if (elapsed < _powerConfig.interval) return CheckPower(elapsed, false, false);
    // With an interval of 300, 750 seconds pay 2 points and leave 150 seconds of the third
    // interval already passed.
    Recover(elapsed / _powerConfig.interval, elapsed % _powerConfig.interval);
}

void PowerRecovery::Suspend() {
    TimeHelper::CancelTimer(std::exchange(_checkPowerTimerId, 0));
}

void PowerRecovery::CheckPower(std::int64_t timeOffset, bool upDatePer, bool syncData) {
    Suspend();  // a timer that kept its old beat could reach 0 up to a second early
    if (Missing() == 0) {
        Store::SetPrePowerRecoveryTime(Store::NoRecovery);
        Store::SetLeftPowerRecoveryTime(Store::NoRecovery);
    } else {
        if (upDatePer) Store::SetPrePowerRecoveryTime(SynServerTime::Instance().ServetTimeSec());
        Store::SetLeftPowerRecoveryTime(_powerConfig.interval - timeOffset);
        _checkPowerTimerId =
            TimeHelper::AddRealTimer(Bind(this, &PowerRecovery::RefreshPowerTimeBySec), 1, TimeUnit::Second, -1);
    }
    if (syncData) SaveAndUpload();
    AnnounceTimeLeft();
}

void PowerRecovery::RefreshPowerTimeBySec() {
    if (Missing() == 0) return CheckPower(0, true, false);  // a refund has filled it up
    Store::SetLeftPowerRecoveryTime(Store::LeftPowerRecoveryTime() - 1);
    // The start moves on by one interval instead of jumping to the present, so late ticks do not
    // add up to lost time.
    if (Store::LeftPowerRecoveryTime() <= 0) return Recover(1, 0);
    if (Store::UnLimitPowerTime() <= 0) AnnounceTimeLeft();
}

void PowerRecovery::Recover(std::int64_t intervals, std::int64_t timeOffset) {
    // Time beyond the limit earns nothing: 10 intervals with 4 points missing pay 4. The start is
    // not moved, as a full balance has no interval; clearing it is left to OnPowerChanged.
    if (intervals >= Missing()) return grant_(Missing());

    // The points and the new start go into the same save, so no interval is ever paid twice.
    Store::SetPrePowerRecoveryTime(Store::PrePowerRecoveryTime() + intervals * _powerConfig.interval);
    // The start has just been moved, so it must not be set to now: the offset alone shortens the
    // new countdown.
    CheckPower(timeOffset, false, false);
    grant_(static_cast<int>(intervals));
    SynServerTime::Instance().SynchronousServerTime(Bind(&SaveAndUpload));
}

}  // namespace Game
