/*
 * Plays out the swap of two specials, with a coroutine for each kind of pair. The usual course is
 * a wind-up, the destruction of both specials, the hits on the cells and last OnPostBomb, which
 * gets false from the pairs that send cranes and true from the rest. A Cross with a Whole or a Big
 * goes through SendCrane, and the partner's blast starts only when the crane arrives. AddBombCol
 * and RemoveBombCol come in pairs with the same column and number, so a change to one needs the
 * same change to the other.
 */
#include "match/specials/blasts/PairBlasts.h"

#include "match/ElementComponent.h"
#include "match/MatchUtils.h"
#include "match/board/MatchController.h"
#include "match/board/MatchDropController.h"
#include "match/specials/blasts/BombExplodesColor.h"
#include "match/specials/blasts/BombExplodesWhole.h"
#include "match/specials/blasts/RingBlasts.h"

namespace Game {
namespace {

// Only the picture goes. The piece itself lives on until DestroyCombineElements takes it.
void Hide(const Piece& piece) {
    piece->GetObject()->SetActive(false);
}

/// The piece of this kind, and its partner.
std::pair<Piece, Piece> Split(const PairBlast& pair, ElementType type) {
    // Two of a kind give the selected one first. If neither has the type, the entered piece comes
    // first unchecked, so ask only for a kind that the pair holds.
    if (pair.selected->ElementType == type) return {pair.selected, pair.entered};
    return {pair.entered, pair.selected};
}

}  // namespace

Task BombSuperCrossCross::BombExecute(PairBlast pair) {
    const Cell cell = pair.cell;
    PlayParticleOnce("AllianceCrossBombGlow", cell);
    PlayParticleOnce("SuperCrossCrossBomb", cell);
    PlayAudioOnce("match_Whole_blast");
    AddBombCol(cell.col, 1);
    DestroyCombineElements(pair);
    // Once for each Cross: blockers and bare grass take two hits.
    DestroyRing(CrossArea, cell, 1);
    DestroyRing(CrossArea, cell, 1);
    co_await Seconds{0.2};

    PushOuterRing(CrossArea, cell);
    RemoveBombCol(cell.col, 1);
    // The cranes leave 0, 0.1 and 0.2 seconds after the push, and nothing here waits for them to
    // land.
    for (int crane = 0; crane < 3; ++crane) {
        if (crane > 0) co_await Seconds{0.1};
        Flights::BombCraneFlyToTarget(
            cell, [](Cell target) { return BombExplodesCross::BombCraneCompleteFlying(target, true); });
    }
    // False, because each crane calls OnPostBomb(true) itself through BombCraneCompleteFlying.
    co_await OnPostBomb(false);
}

Task CraneCarriedPair::SendCrane(PairBlast pair, Flights::Arrival arrival) {
    const Cell cell = pair.cell;
    // Read before the wait, since both pieces are destroyed by the time the crane takes off with
    // it.
    const ElementType cargo = Split(pair, ElementType::CombineCross).second->ElementType;
    Hide(pair.selected);
    Hide(pair.entered);
    AddBombCol(cell.col, 1);
    PlayParticleOnce("AllianceCrossBombGlow", cell);
    PlayParticleOnce("CrossBomb", cell);
    PlayAudioOnce("match_Cross_blast1");
    co_await Seconds{0.4};

    DestroyCombineElements(pair);
    DestroyRing(CrossArea, cell, 1);
    Flights::BombCraneFlyToTarget(cell, arrival, cargo);
    co_await Seconds{0.2};

    PushOuterRing(CrossArea, cell);
    RemoveBombCol(cell.col, 1);
    co_await OnPostBomb(false);
}

Task BombSuperCrossWhole::BombExecute(PairBlast pair) {
    // Any other kind sweeps the column.
    const bool sweepsRow = pair.kind == BombExplodesType::AllianceCrossWholeRowBomb;
    // This is no coroutine: it hands on SendCrane's task. The lambda holds a copy of sweepsRow, as
    // it is called after this function has returned.
    return SendCrane(pair, [sweepsRow](Cell target) { return BombCraneCompleteFlying(target, sweepsRow); });
}

Task BombSuperCrossWhole::BombCraneCompleteFlying(Cell cell, bool sweepsRow) {
    PlayAudioOnce("match_Whole_blast");
    // The sweep spares the cell that it starts from, so the landing cell takes its hit here.
    BombElement(cell);
    // The sweep runs on its own and answers its length. Waiting that long keeps this task going
    // until the fish have gone.
    co_await Seconds{sweepsRow ? BombExplodesWhole::BombExplodesWholeRowExecute(cell)
                               : BombExplodesWhole::BombExplodesWholeColumnExecute(cell)};
}

Task BombSuperCrossBig::BombExecute(PairBlast pair) {
    return SendCrane(pair, BombCraneCompleteFlying);
}

Task BombSuperCrossBig::BombCraneCompleteFlying(Cell cell) {
    BombElement(cell);
    co_await NextFrame();
    // No special lies here, so no piece is given, and OnPreBigBomb hits whatever the cell holds.
    // That is a second hit, one frame after the one above.
    co_await BombExplodesBig::BombExecute({.kind = BombExplodesType::BigBomb, .cell = cell});
}

Task BombSuperWholeWhole::BombExecute(PairBlast pair) {
    // One picture stands for both: the entered piece plays the animation halfway between the two
    // cells.
    const Vec3 middle = (MatchUtils::CentreOf(pair.cell) + MatchUtils::CentreOf(pair.origin)) / 2;
    Hide(pair.selected);
    pair.entered->GetObject()->SetPosition(middle);
    pair.entered->PlayCombineElementBombAnimation("lianhe");
    UpdateElementShowSortingLayer(pair.entered, SortingLayer::Behind);
    MatchController::PlayParticleOnce(ElementParticlePath("SuperWholeWholeWave"), middle);
    co_await Seconds{0.4};

    DestroyCombineElements(pair);
    PlayAudioOnce("match_Whole_blast");
    // The sweeps all start in the same moment. Only this one's length is kept, for the wait below.
    const float seconds = BombExplodesWhole::BombExplodesWholeRowExecute(pair.cell);
    BombExplodesWhole::BombExplodesWholeColumnExecute(pair.cell);
    // The first sweep already covers the line of the swap, so the origin adds only the line across
    // it. With the cell at row 4, column 3 and the origin at row 4, column 2, the sweeps are row
    // 4, column 3 and column 2. With the origin at row 5, column 3, they are row 4, column 3 and
    // row 5.
    if (pair.origin.row == pair.cell.row) {
        BombExplodesWhole::BombExplodesWholeColumnExecute(pair.origin);
    } else {
        BombExplodesWhole::BombExplodesWholeRowExecute(pair.origin);
    }
    ShakeCamera(ShakeStrengthType::Slightly);
    co_await Seconds{seconds};
    co_await OnPostBomb(true);
}

Task BombSuperWholeBig::BombExecute(PairBlast pair) {
    const Cell cell = pair.cell;
    const auto [big, whole] = Split(pair, ElementType::CombineBigBoom);
    big->PlayCombineElementBombAnimation("lianhe");
    UpdateElementShowSortingLayer(big, SortingLayer::Forward);
    Hide(whole);
    PlayParticleOnce("SuperWholeBigSpiral", cell);
    co_await Seconds{0.6};

    PlayParticleOnce("SuperWholeBigGlow", cell);
    ShakeCamera(ShakeStrengthType::Normally);
    PlayAudioOnce("match_Whole_blast");
    DestroyCombineElements(pair);
    AddBombCol(cell.col, 1);
    float seconds = 0;
    // At the edge of the board the outer lines drop out: in row 0 the offset -1 is skipped. Offset
    // 0 is the pair's own cell, so `seconds` gets set.
    for (const int offset : {-1, 0, 1}) {
        const Cell from = cell + Cell{offset, 0};
        if (from.IsOnBoard()) seconds = BombExplodesWhole::BombExplodesWholeRowExecute(from);
    }
    // Each sweep spares its own start, but the starts of the outer rows lie on the middle column,
    // and those of the outer columns on the middle row. Only the centre is passed by no sweep.
    for (const int offset : {-1, 0, 1}) {
        const Cell from = cell + Cell{0, offset};
        if (from.IsOnBoard()) BombExplodesWhole::BombExplodesWholeColumnExecute(from);
    }
    co_await Seconds{seconds};
    RemoveBombCol(cell.col, 1);
    co_await OnPostBomb(true);
}

Task BombSuperBigAndBig::BombExecute(PairBlast pair) {
    const Cell cell = pair.cell;
    Hide(pair.entered);
    UpdateElementShowSortingLayer(pair.selected);
    pair.selected->PlayCombineElementBombAnimation();
    PlayParticleOnce("SuperBigBigLight", cell);
    co_await Seconds{1};

    PlayParticleOnce("AllianceBigBomb", cell);
    DestroyCombineElements(pair);
    PlayAudioOnce("match_SuperBigBigBomb_blast");
    ShakeCamera(ShakeStrengthType::Normally);
    // The 4 is the reach of the circle: nine cells across are the middle one and four on either
    // side.
    AddBombCol(cell.col, 4);
    co_await Seconds{0.1};

    co_await SpreadRings(BigAndBigArea, cell);
    co_await Seconds{0.1};
    RemoveBombCol(cell.col, 4);
    co_await OnPostBomb(true);
}

Task ColourCopyPair::BombExecute(PairBlast pair) {
    // An empty answer means that no copies are made, and the special just fades away below.
    const std::optional<ElementType> colour = BombExplodesColor::DrawColour();
    const auto [special, partner] = Split(pair, ElementType::CombineColorfulBoom);
    // Taken now, because the next line destroys the partner.
    const ElementType bombType = partner->ElementType;
    DestroyCombineElement(partner);

    UpdateElementShowSortingLayer(special, SortingLayer::Behind);
    special->PlayBomberExplodeAnimationInfinitely();
    if (colour) {
        // These lie over the glows of the lines, and outlast them.
        const Vec3 centre = MatchUtils::CentreOf(pair.cell);
        const std::array glows = {PlayParticleLoop("ColorBombGlowTop", centre),
                                  PlayParticleLoop("ColorBombGlowBottom", centre)};
        co_await BombExplodesColor::SpawnLineThenBomb(special, *colour, bombType);
        // The loops are handed back by hand once the copies have gone off.
        for (const Ref<SceneObject>& glow : glows) ReturnParticleLoop(glow);
    } else {
        // The animation answers its length, so the special is destroyed only when it has faded.
        co_await Seconds{special->PlayFadeAwayAnimation()};
        DestroyCombineElement(special);
    }
    co_await OnPostBomb(true);
}

Task BombSuperColorColor::BombExecute(PairBlast pair) {
    const Hold::Token nothingFalls = MatchDropController::Instance().StopElementDroppingDown();
    Hide(pair.entered);
    UpdateElementShowSortingLayer(pair.selected, SortingLayer::Behind);
    PlayParticleOnce("AllianceColorBombBottom", pair.cell);
    PlayParticleOnce("AllianceColorBombTop", pair.cell);
    PlayAudioOnce("match_SuperColorColorBomb_blast");
    pair.selected->PlayCombineElementBombAnimation("yasuo", true);
    co_await Seconds{1.5};

    DestroyCombineElements(pair);
    ShakeCamera(ShakeStrengthType::Heavily);
    // The hits come in one pass without a wait, and falling is let go only after the last of them.
    for (const Cell cell : AllCells) BombElement(cell);
    nothingFalls.End();
    co_await OnPostBomb(true);
}

}  // namespace Game
