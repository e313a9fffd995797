#pragma once

#include <optional>
#include <string>
#include <vector>

#include "support/robot/BoardView.h"

// The rules as a player has learnt them. They are written down a second time on purpose: where the board and this
// disagree, the robot says so.
namespace Game {

/// A drag from one cell to its neighbour, or with both the same a double tap.
struct Move {
    Cell from, to;

    bool IsDoubleTap() const { return from == to; }
    std::string Text() const;
    bool operator==(const Move&) const = default;
};

/// Pieces of one colour that go together.
struct Shape {
    std::vector<Cell> cells;
    ElementType makes = ElementType::CombineNone;
};

/// The line or square that the piece in this cell is part of.
std::optional<Shape> ShapeAt(const BoardView& view, Cell cell);

/// Whether these two go off as one when they are swapped.
bool IsPair(ElementType first, ElementType second);

/// All that would use a step. A swap is listed once, but a pair both ways, since it goes off where the drag ends.
std::vector<Move> ValidMoves(const BoardView& view);

/// An empty cell of a board at rest that nothing will ever fall into, whatever the player clears away.
std::optional<Cell> FindCellThatNeverRefills(const BoardView& view);

}  // namespace Game
