#pragma once

#include <vector>

#include "engine/base/Task.h"
#include "match/board/GrassComponent.h"
#include "match/board/MatchLayer.h"

namespace Game {

/// What lies under the pieces. A hit takes one level; thick leaves scatter four thinner ones over the board.
class MatchGrassLayer final : public MatchLayer {
public:
    void InitLayer(std::span<const int> layerDatas, const Ref<SceneObject>& mount) override;
    void DestroyLayer() override;

    Ref<GrassComponent> GetGrassComponent(Cell cell) const;
    /// Those that a flight may aim at, oldest first.
    std::vector<Ref<GrassComponent>> GetGrassesComponentByConfigId(int configId) const;
    /// A hit.
    void CheckReleaseMatchGrass(Cell cell);

private:
    Ref<GrassComponent> CreateGrass(Cell cell, GrassType type);
    void EmptyGrass(const Ref<GrassComponent>& grass);
    void CreateRandomGrassInChessboard(Cell from, GrassType type);
    std::optional<Cell> GetValidElementPositoinForGrass() const;
    Task LeavesFlyToTargetGrid(Cell from, Cell to, GrassType type);
    Task CreateGrassWithAnimation(Ref<SceneObject> flyer, Cell cell, GrassType type);

    std::vector<Ref<GrassComponent>> _grassComponents;
};

}  // namespace Game
