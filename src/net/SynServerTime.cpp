#include "net/SynServerTime.h"

#include <algorithm>

#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Guard.h"
#include "net/ServerCenter.h"

namespace Game::inline Core::inline Net {
namespace {

/// Not the game's time stamps, which are shifted by the time zone: the stand-in must count as the server does.
int64_t DeviceTimeMil() {
    return static_cast<int64_t>(Clock::UtcMilliseconds());
}

/// An answer that took longer, through a pause perhaps, does not tell how far ahead the server is.
constexpr double PromptMil = 10'000;

double SteadyMil() {
    return Clock::DeviceTime() * 1000;
}

/// The game adds to the time and saves it, so one that is no date is not taken.
bool IsPlausible(int64_t timeMil) {
    constexpr int64_t Year3000 = 32'503'680'000'000;
    return timeMil > 0 && timeMil < Year3000;
}

}  // namespace

SynServerTime& SynServerTime::Instance() {
    return PerRun<SynServerTime>();
}

int64_t SynServerTime::ServerTime() const {
    return serverTime_ ? *serverTime_ : DeviceTimeMil();
}

int64_t SynServerTime::PresentSec() const {
    return static_cast<int64_t>(static_cast<double>(ServerTime()) + (serverTime_ ? SteadyMil() - readAt_ : 0)) / 1000;
}

void SynServerTime::SynchronousServerTime(Delegate<> syncallback) {
    _synQueue.push_back(std::move(syncallback));
    if (std::exchange(_hadSynServerTime, true)) return;
    if (!WebNetManager::NetworkReachability()) return SynServerTimeFial();
    askedAt_ = SteadyMil();
    ServerCenter::Instance().SendMessage<TimeResponse>(_timeClient, Bind(this, &SynServerTime::SynServerTimeCallBack),
                                                       Bind(this, &SynServerTime::SynServerTimeFial));
}

void SynServerTime::SynchroniseAfresh() {
    if (!_hadSynServerTime) return SynchronousServerTime();
    SynchronousServerTime(Bind(this, [this] { SynchronousServerTime(); }));
}

void SynServerTime::SynServerTimeCallBack(const std::optional<TimeResponse>& response) {
    if (!response) {
        Console::Error("Server time: the reply cannot be read");
    } else if (!response->IsSuccess()) {
        Console::Error("Server time: the server refused");
    } else if (response->data && IsPlausible(response->data->current_timestamp)) {
        if (SteadyMil() - askedAt_ < PromptMil) {
            lead_ = static_cast<double>(response->data->current_timestamp) - SteadyMil();
        }
        return SynServerTimeHandle(response->data->current_timestamp);
    }
    SynServerTimeFial();
}

void SynServerTime::SynServerTimeFial(const std::optional<TimeResponse>&) {
    SynServerTimeHandle(lead_ ? static_cast<int64_t>(SteadyMil() + *lead_) : DeviceTimeMil());
}

void SynServerTime::SynServerTimeHandle(int64_t timeMil) {
    // A callback may ask for the time again: it must find the clock idle, and itself out of the queue.
    _hadSynServerTime = false;
    serverTime_ = timeMil;
    readAt_ = SteadyMil();
    WaitForMidnight();
    while (!_synQueue.empty()) {
        const Delegate<> callback = std::move(_synQueue.front());
        _synQueue.pop_front();
        Guard(callback);
    }
    Raise(GameEventType::GameraControl_SynServerTimeComplete);
}

/// The server's or the device's, whichever comes first.
void SynServerTime::WaitForMidnight() {
    const int64_t server = TimeHelper::GetTimeStamp24(ServetTimeSec()) - ServetTimeSec();
    const int64_t device = TimeHelper::TimeStamp24() - TimeHelper::TimeStamp();
    const auto wait = static_cast<double>(std::max<int64_t>(std::min(server, device), 1));
    TimeHelper::CancelTimer(midnightTimer_);
    midnightTimer_ =
        TimeHelper::AddRealTimer(Bind(this, [this] { SynchronousServerTime(); }), wait, TimeUnit::Second, 1);
}

}  // namespace Game::inline Core::inline Net
