#pragma once

#include <array>
#include <functional>
#include <vector>

#include "support/robot/Robot.h"

namespace Game {

/// How one game went. It crosses from process to process, so it is plain.
struct GameResult {
    Robot::Score score;
    std::array<char, 240> fault{};  ///< empty when all went well

    bool HasFault() const { return fault[0] != 0; }
};

/// Plays the games 0 to `count` - 1 in as many processes as `JOBS` or the machine says. A game that throws, crashes or
/// never leaves a frame gets a fault, and the others go on. No run may be open: each process is forked, and
/// lets go of its own copy of `play` at its end. `mostSeconds` is the processor time for one game.
std::vector<GameResult> PlayOnAllCores(int count, std::function<Robot::Score(int)> play, int mostSeconds = 60);

}  // namespace Game
