#pragma once

#include "match/Square.h"

namespace Game {

/// The leaves or the tile under a piece.
class GrassComponent final : public Square {
public:
    Game::GrassType GrassType = GrassType::Empty;
    int GrassConfigId = 0;
    bool IsInGrowingTime = false;  ///< it has just landed, and takes no hit yet
    bool IsLockedBySmartBomb = false;

    void SetGrassData(Cell cell, Game::GrassType grassType);
};

}  // namespace Game
