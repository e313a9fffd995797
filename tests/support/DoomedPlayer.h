#pragma once

#include <sys/types.h>

#include <atomic>
#include <chrono>
#include <functional>
#include <vector>

#include "support/driver/SharedMemory.h"

namespace Engine {

/// Plays the game in a process of its own, which is killed without warning. The test's own run is ended before.
class DoomedPlayer {
public:
    /// Begins a run and never returns. It calls `NextStep` at the beginning of each step.
    using Script = std::function<void()>;

    /// Plays once, to see how long each step up to this one takes.
    void MeasureSteps(int lastStep, const Script& script);
    /// Each measured step gets its share of the moments, however long the others take.
    void PlayAndKill(int moment, int moments, const Script& script);

    /// Answers the step's number, from 0.
    int NextStep() { return ++*step_; }

private:
    pid_t Start(const Script& script);
    void WaitForStep(int step) const;
    static void Kill(pid_t player);

    SharedMemory<std::atomic<int>> step_;
    std::vector<std::chrono::steady_clock::duration> lengths_;
};

}  // namespace Engine
