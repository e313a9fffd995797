#pragma once

#include "core/Singleton.h"
#include "core/types/MatchTypes.h"
#include "engine/base/Task.h"
#include "engine/scene/SceneObject.h"
#include "match/specials/blasts/BombExplodesType.h"

namespace Game {

class ElementComponent;

/// Sets specials off, alone and in pairs, and counts the blasts and flights that the level's end waits for. It lasts
/// for the run; what it starts ends with the level.
class MatchBombController : public Singleton<MatchBombController> {
public:
    void InitController();
    void DestroyController();

    /// Sets off a special, or a lantern without lives, where it is. `extraEffectType` is the colour that a colour
    /// special clears; with anything else it draws one.
    void Bomb(const Ref<ElementComponent>& piece, ElementType extraEffectType = ElementType::Random,
              bool bPlayerOperated = false);
    /// The same for the piece in a cell, as a blast of `elementType`.
    void Bomb(int bombRow, int bombColumn, ElementType elementType, ElementType extraEffectType, bool bPlayerOperated);
    /// The joint blast of two specials, once the selected one has arrived on the other's cell.
    void BombExplodesByAlliance(const Ref<ElementComponent>& newEnteredElement,
                                const Ref<ElementComponent>& newSelectedElement);
    /// Flies the magic meter's butterfly to a cell and hits it. `Match_ResetMagicPoint` follows, at once when there is
    /// nothing to fly to.
    void BombCranetoTarget(const Ref<SceneObject>& butterfly);

    int BombExplodesWaitingTaskNum = 0;
    /// Cranes and flowers.
    int CraneFlyingNum = 0;
    int ButterflyFlyingNum = 0;
};

}  // namespace Game
