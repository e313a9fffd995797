#pragma once

#include <string>

#include "match/MatchDefines.h"
#include "support/robot/BoardPicture.h"

/// Touches and reads the board of the running level.
namespace Game::Board {

/// Into a level on this board, from anywhere; the game is started first if it has not been. Play has begun.
void Lay(const BoardPicture& picture);

/// The centre of a cell as a point for `Play`.
Vec2 PointOf(Cell cell);
// Real touches. Each returns as soon as the finger is up.
void Swipe(Cell from, Cell to);
void Tap(Cell cell);
void DoubleTap(Cell cell);

/// Until the board is quiet and no match is about to go off. Throws, with the board, when that does not come.
void WaitUntilQuiet(double limit = 30);

// What is there now within the box round all cells, in the letters of `BoardPicture`. "." is a cell without a piece,
// and "~" stands for any of its four colours. Blanks at the end of a row are cut off.
CellPicture Pieces();
CellPicture Grass();
CellPicture Covers();

/// What must not be on a board that has been quiet for a second, one thing to a line; empty when all is in order. It
/// looks for busy flags, pieces off their cell or out of sight, stray covers, reservations, matches and gaps.
std::string Disorder();

}  // namespace Game::Board
