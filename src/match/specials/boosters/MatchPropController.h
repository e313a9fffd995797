#pragma once

#include "core/Singleton.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Game {

class ElementComponent;

/// Carries out the four boosters, and flies the coins that specials pay after a pass. It lasts for the run and starts
/// afresh with each level.
class MatchPropController : public Singleton<MatchPropController> {
public:
    /// After the in-level screen has opened.
    void InitManager();
    void DestroyManager();

    /// Whether the player is aiming a booster.
    static bool CheckIsUseMatchProp();
    /// Spends the booster if it takes effect on this piece, and closes the targeting popup either way.
    void UseHelpfulPropOnChessboard(int usedPropId, const Ref<ElementComponent>& selectedElement);

    /// A coin flies to the counter and is paid on arrival.
    void CreateCoinFlying(Vec3 worldPosition);
    /// The coins in flight vanish unpaid.
    void CancelCoinFlyToCollectionBall();

    int FlyingCoinNum = 0;
};

}  // namespace Game
