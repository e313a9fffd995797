#pragma once

#include <bitset>
#include <cstdint>

#include "engine/base/Random.h"

namespace Game {

/// Chooses the moments at which a journey's game ends. Plain data, which can pass to another process.
class Interruptions {
public:
    enum class When {
        Never,
        Seeded,             ///< now and then in a story, a level, a flight, a reward window, the tutorial, or anywhere
        EveryTaskAndStory,  ///< after every task, and once in every story
    };

    Interruptions() = default;
    Interruptions(When when, std::uint64_t seed) : when_(when), random_(seed * 977) {}

    /// Asked after every frame of play. True once for each moment.
    bool IsDue();
    /// For the run that begins.
    void Reset();

private:
    /// Seeded: when one of the `Occasions` begins, whether and when it is cut off.
    void WatchOccasions();
    void WatchTasksAndStories();

    When when_ = When::Never;
    Engine::Random random_;
    int framesLeft_ = 0;  ///< 0 while none is planned
    std::bitset<8> isGoingOn_, hasBeenCut_;
    std::bitset<10000> cutStories_;
    int finishedTasks_ = 0;
};

}  // namespace Game
