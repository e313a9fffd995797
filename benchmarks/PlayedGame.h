#pragma once

#include <string>
#include <vector>

#include "support/driver/Census.h"

namespace Game {

/// The whole journey without a window. It is played when the first benchmark asks for it, and serves all others too.
struct PlayedGame {
    struct Frame {
        double seconds = 0;
        bool switchesScenes = false;
    };

    /// Opens a `Sandbox` of its own. Throws the journey's report.
    static const PlayedGame& Once();

    PlayedGame();
    ~PlayedGame();

    /// Real seconds, with the robot's own thinking; and game time, without the waits for energy.
    double secondsTaken = 0, secondsPlayed = 0;
    std::vector<Frame> frames;
    /// In the garden after the last level, and after a restart on that save, both without the caches that have a limit.
    Census afterLastLevel, afterRestart;
    /// A data folder, for `Sandbox::Setup`.
    std::string finishedSave;
};

}  // namespace Game
