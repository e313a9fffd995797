#pragma once

#include "engine/scene/SceneObject.h"
#include "match/LevelScope.h"
#include "match/specials/blasts/Blast.h"

namespace Game {

/// Sets specials off, alone and in pairs, and counts the blasts and flights that the level's end waits for. A level has
/// one, and all that it starts ends with that level.
class MatchBombController : public PerLevel<MatchBombController> {
public:
    int BombExplodesWaitingTaskNum = 0;
    int CraneFlyingNum = 0;  ///< cranes and flowers
    int ButterflyFlyingNum = 0;

    /// Sets off a special, or a lantern without lives, in the cell that holds it; nothing when it is going off already.
    /// `extraEffectType` is the colour that a colour special clears; with anything else it draws one.
    void Bomb(const Piece& piece, ElementType extraEffectType = ElementType::Random, bool bPlayerOperated = false);
    /// A row, column or Big blast from a cell that holds no such special.
    void BombExplodesByForce(Cell cell, BombExplodesType bombExplodesType);
    /// The joint blast of two specials, once the selected one has arrived on the other's cell.
    void BombExplodesByAlliance(const Piece& newEnteredElement, const Piece& newSelectedElement);
    /// Flies the magic meter's butterfly to a cell and hits it. `Match_ResetMagicPoint` follows, at once when there is
    /// nothing to fly to.
    static void BombCranetoTarget(const Ref<SceneObject>& butterfly);

    /// Runs a task that counts as a blast, and checks the level's progress when it has ended.
    void Run(Task blast);
    static void CheckGameProgress();

private:
    Task OnBombProcess(Task blast);
};

}  // namespace Game
