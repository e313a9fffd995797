#pragma once

#include "support/robot/BoardPicture.h"

/// Uses the boosters of the running level as a player does.
namespace Game::BoosterBar {

/// In the order of the bar.
enum class Booster { Hammer, Pearl, Thunder, Fan };

int ItemIdOf(Booster booster);
/// Starts the game so late in it that all four are unlocked, with this many of each.
void StartGameWith(int count);
/// Presses the booster's button, which takes an idle board, and taps a cell.
void Use(Booster booster, Cell cell);

}  // namespace Game::BoosterBar
