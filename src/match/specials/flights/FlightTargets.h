#pragma once

#include <optional>
#include <vector>

#include "match/MatchDefines.h"

namespace Game::Flights {

/// Where a crane or the butterfly goes, drawn among the best there is: something that the level still asks for, then
/// the same under a cover, then any piece or grass, and last a special. An earlier choice is kept while there is no
/// better. Nothing is reserved, so two may choose alike.
std::optional<Cell> GetCrossBoomTargetOrientation(std::optional<Cell> earlier = {});

/// Up to three different colour pieces that are free and uncovered.
std::vector<Piece> ChooseFlowerTargets();

}  // namespace Game::Flights
