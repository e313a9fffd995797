#pragma once

#include "engine/base/Task.h"
#include "engine/scene/Renderer.h"
#include "match/specials/blasts/Blast.h"
#include "match/specials/blasts/BlastArea.h"

namespace Game {

/// The steps from which all blasts are made. A blast is a task that `MatchBombController` runs and counts; it keeps no
/// state outside that task. Any hit may set off other blasts, and even pass the level, before it returns.
class BombExplodes {
protected:
    /// The closing step. With `changeSnail` the snails turn after it, if a move has made that due.
    static Task OnPostBomb(bool changeSnail);

    /// A direct hit. A busy piece is passed over; without a piece it is the grass that is hit.
    static void BombElement(Cell cell);
    static void BombElement(const Piece& piece, bool bDirectly = false);

    /// Blockers are hit at once and other pieces after a short push; specials go off when they have swung back.
    static void DestroyRing(BlastArea area, Cell centre, int ring);
    static void PushOuterRing(BlastArea area, Cell centre);
    /// Every ring in turn from the inside, with a tenth of a second before each next one and the outer ring last.
    static Task SpreadRings(BlastArea area, Cell centre);
    /// Knocks back the pieces on both sides of a cell, `side` being the step to one of them.
    static void PushTwoSidesElements(Cell cell, Cell side);

    /// Takes a special that has gone off from the board.
    static void DestroyCombineElement(const Piece& piece);
    static void DestroyCombineElements(const PairBlast& pair);
    static void UpdateElementShowSortingLayer(const Piece& piece, SortingLayer layer = SortingLayer::AdvanceBehind);

    /// Nothing falls in the columns within `range` of `bombCol`, until a moment after `RemoveBombCol`.
    static void AddBombCol(int bombCol, int range);
    static void RemoveBombCol(int bombCol, int range);

    // Effects are named within the element effects' folder.

    /// Answers its duration.
    static float PlayParticleOnce(std::string_view particleName, Cell cell);
    static Ref<SceneObject> PlayParticleLoop(std::string_view particleName, Vec3 position);
    /// Nothing for none.
    static void ReturnParticleLoop(const Ref<SceneObject>& particleObject);
    static void PlayAudioOnce(std::string_view audioName);
    static void ShakeCamera(ShakeStrengthType strength);
};

}  // namespace Game
