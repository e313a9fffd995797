/*
 * Decides from one saved time whether a daily renewal is due. Renew gets the time through Time,
 * which corrects and stores it first if need be, then saves the new one. SecondsLeft reads the
 * saved time uncorrected and stops at 0.
 */
#include "userdata/DailyRenewal.h"

#include <algorithm>

#include "core/time/TimeHelper.h"
#include "net/SynServerTime.h"
#include "userdata/UserDataManager.h"

namespace Game {

bool DailyRenewal::Renew() const {
    const int64_t now = Now(), time = Time();
    // A saved last renewal is due from the midnight after it, a saved next one from that very
    // time.
    if (now < (saved_ == Saved::Next ? time : TimeHelper::GetTimeStamp24(time))) return false;
    Save(saved_ == Saved::Next ? TimeHelper::GetTimeStamp24(now) : now);
    return true;
}

int64_t DailyRenewal::SecondsSince() const {
    return Now() - Time();
}

int64_t DailyRenewal::SecondsLeft() const {
    const int64_t next = saved_ == Saved::Next ? time_() : TimeHelper::GetTimeStamp24(time_());
    const int64_t now = day_ == Day::Devices ? Now() : SynServerTime::Instance().PresentSec();
    return std::max<int64_t>(next - now, 0);
}

int64_t DailyRenewal::Now() const {
    return day_ == Day::Devices ? TimeHelper::TimeStamp() : SynServerTime::Instance().ServetTimeSec();
}

int64_t DailyRenewal::Time() const {
    const int64_t latest = saved_ == Saved::Next ? TimeHelper::GetTimeStamp24(Now()) : Now();
    const bool hasNeverBeen = saved_ == Saved::Last && time_() == 0;
    // The correction goes through the setter, so the return below reads the time again.
    if (time_() > latest || hasNeverBeen) Save(latest);
    return time_();
}

// Saved at once, or each start that ends in a kill would put the renewal off by another day.
void DailyRenewal::Save(int64_t time) const {
    setTime_(time);
    UserDataManager::Instance().SerializeAllUserDatas(false);
}

}  // namespace Game
