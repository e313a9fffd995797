#pragma once

#include <optional>

#include "core/types/TutorialSource.h"

namespace Game {

/// The Guide row that heads the tutorial for this moment of a level; none when the level has no such tutorial.
std::optional<int> TutorialOfLevel(BeginnerTutorialType premise, int levelId);

}  // namespace Game
