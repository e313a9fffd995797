#pragma once

#include <span>

namespace Game::Tutorial {

/// A step of the Guide table, and how a game that has not been started gets to the beginning of its chain.
struct Road {
    int guideId;
    void (*toChain)();
};

std::span<const Road> Roads();
/// Starts the game and follows the finger until that step is on screen.
void Reach(int guideId);

}  // namespace Game::Tutorial
