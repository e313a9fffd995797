#pragma once

#include <vector>

#include "match/MatchDefines.h"

namespace Game {

enum class MatchGroupType { None = 0, DoubleCombine = 1, MatchBomb = 2, MatchNormal = 3, SingleBomb = 4 };

/// A move that a hint can show.
struct MatchGroup {
    Game::MatchGroupType MatchGroupType = Game::MatchGroupType::None;
    /// The piece to move or tap, then those that it goes with.
    std::vector<Piece> MatchedElementList;
    /// The step from the first piece's cell to where it should go; none for a tap.
    Cell ElementMoveDirection;
};

}  // namespace Game
