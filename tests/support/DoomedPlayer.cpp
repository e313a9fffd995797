/*
 * Forks a player, follows its steps through a counter in shared memory and kills it at a chosen
 * moment. MeasureSteps has to run first, because PlayAndKill takes the number and lengths of the
 * steps from it.
 */
#include "support/DoomedPlayer.h"

#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

#include "engine/base/Guard.h"
#include "engine/base/PerRun.h"

namespace Engine {

using RealClock = std::chrono::steady_clock;

void DoomedPlayer::MeasureSteps(int lastStep, const Script& script) {
    const pid_t player = Start(script);
    for (int step = 0; step <= lastStep; ++step) {
        const auto begin = RealClock::now();
        // A step ends where the next begins, so the script must go one step beyond the last one
        // measured.
        WaitForStep(step + 1);
        // A busy machine must not turn one slow measurement into minutes.
        lengths_.push_back(std::min<RealClock::duration>(RealClock::now() - begin, std::chrono::milliseconds(300)));
    }
    Kill(player);
}

void DoomedPlayer::PlayAndKill(int moment, int moments, const Script& script) {
    const pid_t player = Start(script);
    const int step = moment % lengths_.size();
    WaitForStep(step);
    // With 5 steps and 100 moments, moment 7 falls in step 2, and 7 * 131 % 100 puts it 17% of the
    // way in.
    std::this_thread::sleep_for(lengths_[step] * (moment * 131 % moments) / moments);
    Kill(player);
}

pid_t DoomedPlayer::Start(const Script& script) {
    EndRun();  // ends the game's threads: only one may be about at a fork
    *step_ = -1;
    const pid_t player = fork();
    if (player < 0) throw std::runtime_error("no process for the player");
    if (player == 0) {
        // The player dies with the test and is not left running.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        Guard(script);
        // Reached only if the script ends, which Kill then reports.
        _exit(1);
    }
    WaitForStep(0);
    return player;
}

void DoomedPlayer::WaitForStep(int step) const {
    const auto limit = RealClock::now() + std::chrono::seconds(20);
    while (*step_ < step && RealClock::now() < limit) std::this_thread::sleep_for(std::chrono::microseconds(100));
    EXPECT_GE(*step_, step);
}

void DoomedPlayer::Kill(pid_t player) {
    int status = 0;
    kill(player, SIGKILL);
    waitpid(player, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "the player ended by itself";
}

}  // namespace Engine
