#pragma once

#include <vector>

#include "match/Square.h"
#include "match/board/MatchLayer.h"

namespace Game {

/// The vine, rope or ice over a piece. It belongs to that piece: it travels with it and goes with it.
class ObstacleComponent final : public Square {
public:
    Game::ObstacleType ObstacleType = ObstacleType::Empty;
    int ObstacleConfigId = 0;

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

/// Lays the covers of a level on its pieces.
class MatchObstacleLayer final : public MatchLayer {
public:
    void InitLayer(std::span<const int> layerDatas, const Ref<SceneObject>& mount) override;
    void DestroyLayer() override;

    /// Those that are still there.
    std::vector<Ref<ObstacleComponent>> Covers() const;

private:
    std::vector<Ref<ObstacleComponent>> _obstacleComponents;
};

}  // namespace Game
