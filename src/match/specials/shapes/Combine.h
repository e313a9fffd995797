#pragma once

#include <vector>

#include "match/MatchDefines.h"

namespace Game {

/// A match: its pieces and the special that it makes. A plain value, made anew by each detection.
struct Combine {
    /// `CombineNone` for a plain three.
    Game::ElementType ElementType = Game::ElementType::CombineNone;
    /// In the order in which they were found. The special is born on the first.
    std::vector<Piece> ElementComList;
};

}  // namespace Game
