#pragma once

#include "match/MatchDefines.h"

/// What the four boosters do to the board. The hammer hits one piece, the pearl clears a row and a column, the thunder
/// turns a piece into a Big special and sets it off, and the fan reshuffles. The player knows them as trowel, watering
/// can, wand and breeze.
namespace Game::Boosters {

/// Starts the booster with this item id on a piece. False when it can't work there.
bool Use(int propId, const Piece& piece);

}  // namespace Game::Boosters
