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

struct CombineHorizontalDetector {
    static std::optional<Combine> DetectCombines(const Ref<ElementComponent>& piece);
};

struct CombineVerticalDetector {
    static std::optional<Combine> DetectCombines(const Ref<ElementComponent>& piece);
};

/// The better of the two: the larger, and of two of a size mostly the vertical one.
std::optional<Combine> DetectCombine(const Ref<ElementComponent>& piece);
/// The same for the piece as if it had left its cell for this one.
std::optional<Combine> DetectCombineAfterMove(const Ref<ElementComponent>& piece, int row, int column);

}  // namespace Game
