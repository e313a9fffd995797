#pragma once

#include "support/robot/Moves.h"
#include "support/robot/Wishes.h"

namespace Game {

/// What a move is worth to a player who looks one move ahead: what it hits, what that sets off, and the special that
/// it makes. Nothing falls in this picture, and where a blast is left to chance a likely outcome stands in for it.
float WorthOf(Move move, const BoardView& view, const Wishes& wishes);

}  // namespace Game
