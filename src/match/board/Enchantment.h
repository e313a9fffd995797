#pragma once

#include <string>
#include <vector>

#include "engine/base/Task.h"
#include "match/MatchDefines.h"

// Magic that flies from the screen onto the board and turns colour pieces into specials.
namespace Game {

/// An uncovered colour piece that nothing else is busy with.
bool CanBeEnchanted(const Piece& piece);

/// Takes one of those that can be enchanted out of the list, at random; none when there is none.
Piece DrawToEnchant(std::vector<Piece>& candidates);

/// An effect flies from a point of the screen to a piece, which it follows for as long as that is on the board.
Task FlyToPiece(std::string effectName, Vec3 screenPoint, Piece target, double seconds);

/// The mascot places the specials of these items, with the player's touches locked.
Task ChangeElementWithBombProp(std::vector<int> itemIds);

}  // namespace Game
