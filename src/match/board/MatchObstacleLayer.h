#pragma once

#include <vector>

#include "match/board/MatchLayer.h"
#include "match/board/ObstacleComponent.h"

namespace Game {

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
