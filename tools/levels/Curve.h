#pragma once

#include <span>

#include "Workers.h"

namespace Game {

/// The games of one level. The casual player's set the curve; the others show what skill is worth.
struct LevelGames {
    int level = 0;
    std::span<const GameResult> casual, attentive, careless;
};

/// Prints a row for each level, the faults, and what is off the curve of difficulty; false when anything is. The
/// averages over all levels are only held to their marks when `isWholeGame`.
bool ReportCurve(std::span<const LevelGames> levels, bool isWholeGame);

/// For games with steps to spare: how many would have been passed with each step limit.
bool ReportStepsNeeded(std::span<const LevelGames> levels, int mostSteps);

}  // namespace Game
