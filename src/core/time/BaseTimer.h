#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "core/Prelude.h"
#include "engine/base/Delegate.h"

namespace Game {

enum class TimeUnit { MilliSecond = 0, Second = 1, Minute = 2, Hour = 3, Day = 4 };

/// The game's timers, known by an id that is never 0: by game time, which stands still while the game is away as tweens
/// and films do, by real time, or by frames. A count above 0 fires that often, any other for ever; a timer also ends
/// with its callback's receiver. `TimeHelper` owns the one of the run.
class BaseTimer {
public:
    /// Of an endless timer. A blink that made up a whole night would freeze the game, so what counts for longer reads
    /// the clock.
    static constexpr int MostPeriodsMadeUp = 100;

    /// The ids follow `lastId`.
    explicit BaseTimer(int lastId = 0) : _GUID(lastId) {}

    /// Fires each due timer once; those added meanwhile wait for the next tick.
    void Tick();
    /// Makes up the whole periods that the timers by real time missed in a pause.
    void OnApplicationReturnToFront();

    int AddTimerTask(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount);
    int AddRealTimerTask(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount);
    bool CancelTimerTask(int guid);
    bool CheckContain(int guid) const;

    int AddFramerTask(Delegate<> callback, int delayFrame, int executeCount);
    bool CancelFramerTask(int guid);

    /// For tests: the timers of all kinds that will still fire.
    int LiveCount() const;

    /// Hears the text of an exception in a callback.
    void SetLogAction(Delegate<std::string> action) { _showLogAction = std::move(action); }

private:
    /// A timer of any kind; times are milliseconds or frames.
    struct TimerTask {
        double _destTime = 0;
        double _delayTime = 0;
        int _GUID = 0;
        int _executeCount = 0;
        bool _removed = false;
        Delegate<> _callback;

        bool IsLive() const { return !_removed && !_callback.IsOrphan(); }
    };
    /// Callbacks only ever add to the cache and set marks, so the live list stands still while it is walked.
    struct TaskList {
        std::vector<TimerTask> live;
        std::vector<TimerTask> cache;
    };

    int GetGUID();
    int Add(TaskList& tasks, Delegate<> callback, double now, double delay, int executeCount);
    void Check(TaskList& tasks, double now);
    void Fire(TimerTask& task);

    int _GUID;
    std::unordered_set<int> _GUIDList;
    TaskList _timerTaskList;
    TaskList _realTimerTaskList;
    TaskList _framerTaskList;
    double _frameCounter = 0;
    Delegate<std::string> _showLogAction;
};

}  // namespace Game
