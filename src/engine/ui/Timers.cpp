/*
 * Keeps a list of timers for each run and adds one fixed frame length to them per `Step`. Removing
 * a timer merely empties its delegate; the entry leaves the list at the end of a step, so indexes
 * hold while calls add or remove timers.
 */
#include "engine/ui/Timers.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

struct Timer {
    Delegate<> call;  ///< empty once it has ended
    double period = 0;
    bool repeats = false;
    std::int64_t firstFrame = 0;
    double passed = 0;
};

struct TimerList {
    std::vector<Timer> timers;
};

void Add(double seconds, bool repeats, Delegate<> call) {
    Timers::Remove(call);
    // Once the frame is past its tween start, the bool adds 1 and the timer begins counting in the
    // next frame.
    const std::int64_t firstFrame = Clock::Frame() + Clock::IsPastTweenStart();
    PerRun<TimerList>().timers.push_back({std::move(call), std::max(seconds, 0.0), repeats, firstFrame});
}

}  // namespace

void Timers::Every(double seconds, Delegate<> call) {
    Add(seconds, true, std::move(call));
}

void Timers::After(double seconds, Delegate<> call) {
    Add(seconds, false, std::move(call));
}

void Timers::Remove(const Delegate<>& call) {
    for (Timer& timer : PerRun<TimerList>().timers) {
        if (timer.call == call) timer.call = nullptr;
    }
}

bool Timers::Has(const Delegate<>& call) {
    return call && std::ranges::count(PerRun<TimerList>().timers, call, &Timer::call) > 0;
}

int Timers::Count() {
    const auto isRunning = [](const Timer& timer) { return static_cast<bool>(timer.call); };
    return static_cast<int>(std::ranges::count_if(PerRun<TimerList>().timers, isRunning));
}

void Timers::Step() {
    TimerList* list = FindPerRun<TimerList>();
    if (!list) return;
    // Calls may add timers, so the list is walked by index.
    for (std::size_t i = 0; i < list->timers.size(); ++i) {
        Timer& timer = list->timers[i];
        if (!timer.call || Clock::Frame() < timer.firstFrame) continue;
        timer.passed += Clock::FrameSeconds;
        // With frames of 0.02 s and a period of 0.05 s, the first call comes in frame 3 and leaves
        // 0.01, so the next comes in frame 5. The tolerance keeps a rounding error from costing a
        // frame.
        if (timer.passed + Clock::Tolerance < timer.period) continue;
        timer.passed -= timer.period;
        // Taken out before the call, because an added timer may move the list and leave `timer`
        // dangling. A single timer is emptied first, so its call can add the same delegate again
        // without losing it.
        const Delegate<> call = timer.repeats ? timer.call : std::exchange(timer.call, nullptr);
        Guard(call);
    }
    std::erase_if(list->timers, [](const Timer& timer) { return !timer.call; });
}

void Timers::Dump(std::string& out) {
    for (const Timer& timer : PerRun<TimerList>().timers) {
        if (!timer.call) continue;
        out += fmt::format("ui timer {} {} s, at {}\n", timer.repeats ? "every" : "after", timer.period, timer.passed);
    }
}

}  // namespace Engine::UI
