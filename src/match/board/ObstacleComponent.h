#pragma once

#include "match/Square.h"

namespace Game {

/// The vine, rope or ice over a piece. It belongs to that piece: it travels with it and goes with it.
class ObstacleComponent final : public Square {
public:
    Game::ObstacleType ObstacleType = ObstacleType::Empty;

    /// Covers `piece`. A piece that it covered before is free.
    void LayOn(const Piece& piece);
    void ResetObstacleProperty(Game::ObstacleType type);
    void ResetObstaclePosition(Cell cell);
    /// A hit: it loses one level, and goes with its last.
    void DestroyObstacle();
    /// Frees its piece and goes, whatever level it has.
    void Release();

private:
    void Uncover();

    Piece piece_;
};

}  // namespace Game
