#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "match/LevelScope.h"
#include "match/MatchDefines.h"

namespace Game {

/// Spends the four boosters, and flies the coins that specials pay after a pass. A level has one.
class MatchPropController : public PerLevel<MatchPropController> {
public:
    int FlyingCoinNum = 0;

    /// Whether the player is aiming a booster.
    static bool CheckIsUseMatchProp();
    /// Spends the booster on this piece and closes the targeting popup. A piece that refuses it leaves it aimed.
    static void UseHelpfulPropOnChessboard(int usedPropId, const Piece& selectedElement);

    /// A coin flies to the counter and is paid on arrival.
    void CreateCoinFlying(Vec3 worldPosition);
    /// The coins in flight vanish, as the skip pays for them. They stay counted, for nothing is to follow it.
    void CancelCoinFlyToCollectionBall();

private:
    void OnCoinArrived(const Ref<SceneObject>& coin);

    std::vector<Ref<SceneObject>> _flyingCoins;
};

}  // namespace Game
