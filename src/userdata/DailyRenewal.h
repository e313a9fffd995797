#pragma once

#include <cstdint>

namespace Game {

/// When something daily was last renewed, whether it is due, and when it comes next. It works on the one time that the
/// save holds for it; its owner asks it at every `GameraControl_SynServerTimeComplete`, which also follows a midnight
/// during play.
///
/// A device's clock may have been wrong, so a saved time that lies further ahead than it can is corrected as soon as it
/// is seen: a last renewal to now, a next one to the coming midnight. So everything is back within a day, and a clock
/// that is put back gives nothing.
class DailyRenewal {
public:
    /// Whose midnight counts: the server's, in UTC+8, or the device's own.
    enum class Day { Servers, Devices };
    /// What the save holds. A last renewal of 0 has never been, and counts as now; a next one of 0 is due.
    enum class Saved { Last, Next };

    constexpr DailyRenewal(Day day, Saved saved, int64_t (*time)(), void (*setTime)(int64_t))
        : day_(day), saved_(saved), time_(time), setTime_(setTime) {}

    /// True once after each midnight; from then on it counts as renewed.
    bool Renew() const;
    /// Since the last renewal, for what grows until it is claimed.
    int64_t SecondsSince() const;
    /// Until the next one. It goes on between two readings of the server's time.
    int64_t SecondsLeft() const;

private:
    int64_t Now() const;
    /// The saved time, corrected.
    int64_t Time() const;
    void Save(int64_t time) const;

    Day day_;
    Saved saved_;
    int64_t (*time_)();
    void (*setTime_)(int64_t);
};

}  // namespace Game
