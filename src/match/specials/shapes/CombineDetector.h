#pragma once

#include <optional>

#include "match/specials/shapes/Combine.h"

// Finds the match that runs through a colour piece, and the special that its shape makes:
//
//     x x x    x x x x    x x     x x x    x x x x x    x x x x x
//                         x x     x                         x
//                                 x                         x
//     nothing  Whole      Cross   Big      Colour       Yurbel
//
// Busy pieces count as gaps; whether the piece itself is free is for the caller to ask. Nothing on the board changes.
namespace Game {

/// Along the row of the cell `at`, where the piece is taken to be.
struct CombineHorizontalDetector {
    static std::optional<Combine> DetectCombines(const Piece& piece, Cell at);
};

/// Along its column. A column that hangs from a row of three is left to that row.
struct CombineVerticalDetector {
    static std::optional<Combine> DetectCombines(const Piece& piece, Cell at);
};

/// The better of the two: the larger, and of two of a size mostly the vertical one.
std::optional<Combine> DetectCombine(const Piece& piece);
/// The same for the piece as if it had left its cell for another.
std::optional<Combine> DetectCombineAfterMove(const Piece& piece, Cell to);

}  // namespace Game
