#pragma once

#include <cstdint>
#include <deque>
#include <optional>

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "net/protocol/TimeMessages.h"

namespace Game::inline Core::inline Net {

/// The time by which days turn over and power comes back: the server's, or the device's when it has not been reached in
/// this run. It is a snapshot that does not advance by itself, so callers synchronise before they read; every midnight
/// synchronises it too. It lasts for the run.
class SynServerTime : public Object {
public:
    static SynServerTime& Instance();

    /// Calls back once, after the time is stored; without a network inside this call. Callers that ask while a request
    /// is under way share it. `GameraControl_SynServerTimeComplete` follows the callbacks.
    void SynchronousServerTime(Delegate<> syncallback = nullptr);
    /// For the end of a pause. A request that is under way may be answered with the time before the pause, so another
    /// follows it.
    void SynchroniseAfresh();

    /// Unix milliseconds of the last synchronisation; until the first one, the device's clock.
    int64_t ServerTime() const;
    int64_t ServetTimeSec() const { return ServerTime() / 1000; }
    /// For countdowns: the snapshot, and what has passed since.
    int64_t PresentSec() const;

private:
    void SynServerTimeCallBack(const std::optional<TimeResponse>& response);
    void SynServerTimeFial(const std::optional<TimeResponse>& nothing = std::nullopt);
    void SynServerTimeHandle(int64_t timeMil);
    void WaitForMidnight();

    std::optional<int64_t> serverTime_;
    double askedAt_ = 0, readAt_ = 0;  ///< in milliseconds of the device's steady clock
    /// By how much the server is ahead of that clock. The last prompt answer of this run holds while the server is
    /// away, and however the player sets the wall clock meanwhile.
    std::optional<double> lead_;
    int midnightTimer_ = 0;
    TimeClient _timeClient;
    std::deque<Delegate<>> _synQueue;
    bool _hadSynServerTime = false;  ///< a request is under way
};

}  // namespace Game::inline Core::inline Net
