/*
 * Runs callbacks after a delay, once or repeatedly, on three separate lists that differ only in
 * what counts as now: game time, device time or a frame number. A new task waits in its list's
 * cache until the next `Check` moves it to the live list, fires what is due and then sweeps out
 * what is marked as removed. Cancelling only sets that mark, so callbacks may add and cancel
 * timers while the list is walked.
 */
#include "core/time/BaseTimer.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/base/Clock.h"
#include "engine/base/Guard.h"

namespace Game {
namespace {

constexpr int LargestId = 0x7FFFFFFE;
constexpr double MillisecondsPer[] = {1, 1000, 60'000, 3'600'000, 86'400'000};

double GameMilliseconds() {
    return Clock::GameTime() * 1000;
}

double RealMilliseconds() {
    return Clock::DeviceTime() * 1000;
}

// Searches the cache too, so a timer can be found before its first tick. Marked tasks are still
// found until the sweep, and the pointer holds only until the lists next change.
template <class Tasks>
auto* Find(Tasks& tasks, int guid) {
    const auto hasId = [guid](const auto& task) { return task._GUID == guid; };
    if (const auto found = std::ranges::find_if(tasks.live, hasId); found != tasks.live.end()) return &*found;
    const auto found = std::ranges::find_if(tasks.cache, hasId);
    return found == tasks.cache.end() ? nullptr : &*found;
}

}  // namespace

void BaseTimer::Tick() {
    // The tolerance lets a timer that is due a hair after this tick fire now instead of a whole
    // frame late.
    Check(_timerTaskList, GameMilliseconds() + Clock::Tolerance * 1000);
    Check(_realTimerTaskList, RealMilliseconds() + Clock::Tolerance * 1000);
    // Counts up before comparing: a task added at frame 5 with a delay of 1 is due at 6, the next
    // tick.
    Check(_framerTaskList, ++_frameCounter);
}

void BaseTimer::OnApplicationReturnToFront() {
    const double now = RealMilliseconds();
    for (TimerTask& task : _realTimerTaskList.live) {
        if (task._delayTime <= 0) continue;
        // Due at 10'000 with a period of 1'000, at 13'500 this gives 3. Three calls move the due
        // time to 13'000, and the next tick makes the fourth. A timer not yet due gives 0 or less
        // and is left alone.
        double missed = std::trunc((now - task._destTime) / task._delayTime);
        // Only endless timers are capped: of 500 missed periods, 400 are skipped by moving the due
        // time and 100 are fired. A counted timer is bounded by its count.
        if (task._executeCount <= 0 && missed > MostPeriodsMadeUp) {
            task._destTime += (missed - MostPeriodsMadeUp) * task._delayTime;
            missed = MostPeriodsMadeUp;
        }
        for (; missed >= 1 && task.IsLive(); --missed) Fire(task);
    }
}

int BaseTimer::AddTimerTask(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount) {
    const double delay = delayTime * MillisecondsPer[static_cast<int>(timeUnit)];
    return Add(_timerTaskList, std::move(callback), GameMilliseconds(), delay, executeCount);
}

int BaseTimer::AddRealTimerTask(Delegate<> callback, double delayTime, TimeUnit timeUnit, int executeCount) {
    const double delay = delayTime * MillisecondsPer[static_cast<int>(timeUnit)];
    return Add(_realTimerTaskList, std::move(callback), RealMilliseconds(), delay, executeCount);
}

bool BaseTimer::CancelTimerTask(int guid) {
    TimerTask* task = Find(_timerTaskList, guid);
    if (!task) task = Find(_realTimerTaskList, guid);
    // The answer is also true for a timer already marked but not yet swept; `CancelFramerTask` is
    // true for the first cancellation only.
    if (task) task->_removed = true;
    return task != nullptr;
}

bool BaseTimer::CheckContain(int guid) const {
    const TimerTask* task = Find(_timerTaskList, guid);
    if (!task) task = Find(_realTimerTaskList, guid);
    return task && task->IsLive();
}

int BaseTimer::AddFramerTask(Delegate<> callback, int delayFrame, int executeCount) {
    return Add(_framerTaskList, std::move(callback), _frameCounter, delayFrame, executeCount);
}

bool BaseTimer::CancelFramerTask(int guid) {
    TimerTask* task = Find(_framerTaskList, guid);
    return task && !std::exchange(task->_removed, true);
}

int BaseTimer::LiveCount() const {
    std::ptrdiff_t count = 0;
    for (const TaskList* tasks : {&_timerTaskList, &_realTimerTaskList, &_framerTaskList}) {
        count += std::ranges::count_if(tasks->live, &TimerTask::IsLive);
        count += std::ranges::count_if(tasks->cache, &TimerTask::IsLive);
    }
    return static_cast<int>(count);
}

int BaseTimer::GetGUID() {
    // After the largest id it starts again at 1 and passes over ids still held, so a long-lived
    // timer never shares its id with a new one.
    do {
        _GUID = _GUID >= LargestId ? 1 : _GUID + 1;
    } while (!_GUIDList.insert(_GUID).second);
    return _GUID;
}

int BaseTimer::Add(TaskList& tasks, Delegate<> callback, double now, double delay, int executeCount) {
    tasks.cache.push_back({now + delay, delay, GetGUID(), executeCount, false, std::move(callback)});
    return tasks.cache.back()._GUID;
}

void BaseTimer::Check(TaskList& tasks, double now) {
    std::ranges::move(tasks.cache, std::back_inserter(tasks.live));
    tasks.cache.clear();

    bool anyRemoved = false;
    for (TimerTask& task : tasks.live) {
        if (!task._removed && now >= task._destTime) Fire(task);
        anyRemoved |= task._removed;
    }
    if (!anyRemoved) return;
    // Ids are given back before the tasks are erased, since the task is the only record of which
    // id to free.
    for (const TimerTask& task : tasks.live) {
        if (task._removed) _GUIDList.erase(task._GUID);
    }
    std::erase_if(tasks.live, [](const TimerTask& task) { return task._removed; });
}

void BaseTimer::Fire(TimerTask& task) {
    try {
        task._callback();
    } catch (...) {
        _showLogAction(DescribeException(std::current_exception()));
    }
    // Counts from the due time, not from now, so late frames cause no drift; a timer several
    // periods behind fires once a tick until it has caught up.
    task._destTime += task._delayTime;
    if (task._callback.IsOrphan() || (task._executeCount > 0 && --task._executeCount == 0)) task._removed = true;
}

}  // namespace Game
