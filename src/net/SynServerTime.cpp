#include "net/SynServerTime.h"

#include "core/events/EventCenter.h"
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

void SynServerTime::SynchronousServerTime(Delegate<> syncallback) {
    _synQueue.push_back(std::move(syncallback));
    if (std::exchange(_hadSynServerTime, true)) return;
    if (!WebNetManager::NetworkReachability()) return SynServerTimeFial();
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
        return SynServerTimeHandle(response->data->current_timestamp);
    }
    SynServerTimeFial();
}

void SynServerTime::SynServerTimeFial(const std::optional<TimeResponse>&) {
    SynServerTimeHandle(DeviceTimeMil());
}

void SynServerTime::SynServerTimeHandle(int64_t timeMil) {
    // A callback may ask for the time again: it must find the clock idle, and itself out of the queue.
    _hadSynServerTime = false;
    serverTime_ = timeMil;
    while (!_synQueue.empty()) {
        const Delegate<> callback = std::move(_synQueue.front());
        _synQueue.pop_front();
        Guard(callback);
    }
    Raise(GameEventType::GameraControl_SynServerTimeComplete);
}

}  // namespace Game::inline Core::inline Net
