#pragma once

namespace Game {

/// Starts the game in a run that has been set up, before its first frame: it loads the first scene, whose `GameLoop`
/// does the rest. Throws when that scene is missing.
void StartGame();

}  // namespace Game
