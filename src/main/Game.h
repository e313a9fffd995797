#pragma once

namespace Game {

/// Starts the game in a run that has been set up, before its first frame.
void StartGame();

}  // namespace Game
