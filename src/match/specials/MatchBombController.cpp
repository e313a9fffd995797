/*
 * Turns a piece, a forced cell or a pair of specials into a blast task and runs it within the
 * level's scope. `Bomb` and `BombExplodesByForce` describe the blast in a `Blast`, which `Execute`
 * hands to the matching blast type, while pairs are looked up in a table and get a `PairBlast`.
 * All three go through `Run`, whose wrapper keeps `BombExplodesWaitingTaskNum` raised until the
 * task has ended and then has the level's progress checked. A piece's `IsPreBombing` flag keeps
 * `Bomb` from starting it a second time.
 */
#include "match/specials/MatchBombController.h"

#include <algorithm>

#include "core/audio/AudioManager.h"
#include "core/events/GameEventType.h"
#include "engine/base/Console.h"
#include "engine/tween/SceneTweens.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/specials/blasts/BombExplodesColor.h"
#include "match/specials/blasts/BombExplodesWhole.h"
#include "match/specials/blasts/PairBlasts.h"
#include "match/specials/blasts/RingBlasts.h"
#include "match/specials/flights/Flights.h"

namespace Game {
namespace {

using enum BombExplodesType;

constexpr ElementType Cross = ElementType::CombineCross, Row = ElementType::CombineWholeRow,
                      Column = ElementType::CombineWholeColumn, Big = ElementType::CombineBigBoom,
                      Colour = ElementType::CombineColorfulBoom;

/// Two specials, the lower `ElementType` first. The Yurbel makes no pair.
struct Alliance {
    ElementType first, second;
    BombExplodesType kind;
    Task (*execute)(PairBlast);
};

// The lookup sorts the two types first, so a pair stands here once, lower type in front; an entry
// written the other way round would never match. Row and Column pairs share their blast and kind,
// except with Cross, where the kind tells them apart.
constexpr Alliance Alliances[] = {
    {Cross, Cross, AllianceCrossBomb, BombSuperCrossCross::BombExecute},
    {Cross, Row, AllianceCrossWholeRowBomb, BombSuperCrossWhole::BombExecute},
    {Cross, Column, AllianceCrossWholeColumnBomb, BombSuperCrossWhole::BombExecute},
    {Cross, Big, AllianceCrossBigBomb, BombSuperCrossBig::BombExecute},
    {Cross, Colour, AllianceCrossColorBomb, BombSuperCrossColor::BombExecute},
    {Row, Row, AllianceWholeBomb, BombSuperWholeWhole::BombExecute},
    {Row, Column, AllianceWholeBomb, BombSuperWholeWhole::BombExecute},
    {Column, Column, AllianceWholeBomb, BombSuperWholeWhole::BombExecute},
    {Row, Big, AllianceWholeBigBomb, BombSuperWholeBig::BombExecute},
    {Column, Big, AllianceWholeBigBomb, BombSuperWholeBig::BombExecute},
    {Row, Colour, AllianceWholeColorBomb, BombSuperWholeColor::BombExecute},
    {Column, Colour, AllianceWholeColorBomb, BombSuperWholeColor::BombExecute},
    {Big, Big, AllianceBigBomb, BombSuperBigAndBig::BombExecute},
    {Big, Colour, AllianceBigColorBomb, BombSuperBigAndColor::BombExecute},
    {Colour, Colour, AllianceColorBomb, BombSuperColorColor::BombExecute},
};

BombExplodesType KindOf(ElementType type) {
    // Relies on the fixed distance of ten between the two enums: a special of type 12 becomes kind
    // 2, `WholeRowBomb`. Renumbering either enum breaks this without a compile error.
    if (IsSpecial(type)) return static_cast<BombExplodesType>(static_cast<int>(type) - 10);
    return IsLantern(type) ? LanternBomb : None;
}

Task Execute(Blast blast) {
    switch (blast.kind) {
        case CrossBomb: co_await BombExplodesCross::BombExecute(blast); break;
        case WholeRowBomb:
        case WholeColumnBomb: co_await BombExplodesWhole::BombExecute(blast); break;
        case BigBomb: co_await BombExplodesBig::BombExecute(blast); break;
        case YurbelBomb: co_await BombExplodesYurbel::BombExecute(blast); break;
        case ColorBomb: co_await BombExplodesColor::BombExecute(blast); break;
        case LanternBomb: co_await BombExplodesLantern::OnBomb(blast); break;
        // Pair kinds and `None` end here without effect, since pairs are run from the table. The
        // task still counts as a blast and still ends in a progress check.
        default: break;
    }
}

/// Ends the fall or push of a piece that goes off, and draws it to the centre of the cell that holds it.
Cell Halt(const Piece& piece) {
    // The cell is read before the running sequences are released, and everything after works from
    // that one value, which also becomes the blast's centre.
    const Cell cell = piece->BoardCell();
    piece->ReleaseSequencesAndTweens();
    piece->ResetElemenetPosition(cell.row, cell.col);
    piece->ResetElementTransform(false);
    TweenPosition(piece->GetObject(), MatchUtils::CentreOf(cell), 0.08);
    return cell;
}

}  // namespace

void MatchBombController::Bomb(const Piece& piece, ElementType extraEffectType, bool bPlayerOperated) {
    if (!piece || piece->IsPreBombing || MatchOperationController::Instance().IsSkippedPassAnimation) return;
    const BombExplodesType kind = KindOf(piece->ElementType);
    if (kind == None) {
        return Console::Error("The element is not combine element! row: {}, col: {}, type: {}", piece->SquareRow,
                              piece->SquareColumn, NameOf(piece->ElementType));
    }
    // Set before the blast starts, so that a further `Bomb` call on this piece, for instance from
    // a neighbouring blast, returns at the top.
    piece->IsPreBombing = true;
    AudioManager::Instance().PlayMatchBlast(piece->ElementType);
    Run(Execute({.kind = kind,
                 .cell = Halt(piece),
                 .piece = piece,
                 .bPlayerOperated = bPlayerOperated,
                 .targetType = extraEffectType}));
}

void MatchBombController::BombExplodesByForce(Cell cell, BombExplodesType bombExplodesType) {
    // Leaves `piece` empty, which a blast has to allow for: the row and column blast then skips
    // the special's animation and its removal and launches its fish at once.
    Run(Execute({.kind = bombExplodesType, .cell = cell, .bCombineBomb = false}));
}

void MatchBombController::BombExplodesByAlliance(const Piece& newEnteredElement, const Piece& newSelectedElement) {
    MatchOperationController& flow = MatchOperationController::Instance();
    // Copied before the cache is released on the next line. The release comes ahead of the null
    // check, so the cache is given up even when one of the pieces has gone.
    const Cell origin{flow.OriginalBombRow, flow.OriginalBombCol};
    flow.ReleaseOriginalBombCache();
    if (!newEnteredElement || !newSelectedElement) return;

    // Makes the lookup independent of which piece was moved: Big onto Row and Row onto Big both
    // search for {Row, Big}.
    const auto types = std::minmax(newEnteredElement->ElementType, newSelectedElement->ElementType);
    const Alliance* alliance = std::ranges::find_if(
        Alliances, [&](const Alliance& entry) { return entry.first == types.first && entry.second == types.second; });
    if (alliance == std::end(Alliances)) return;

    // Marks both, so that neither can also go off alone through `Bomb` while the joint blast is
    // running.
    newEnteredElement->IsPreBombing = newSelectedElement->IsPreBombing = true;
    Raise(GameEventType::Match_PlayYurbelImmortalAnim, ImmortalAnimState::AllianceBomb);
    // `PairBlast` takes the selected piece before the entered one, the reverse of this method's
    // parameters. The last field, the entered piece's cell, is the one the selected piece has come
    // to.
    Run(alliance->execute(
        {alliance->kind, newSelectedElement, newEnteredElement, origin, newEnteredElement->GetCell()}));
}

void MatchBombController::BombCranetoTarget(const Ref<SceneObject>& butterfly) {
    Flights::BombButterflyToTarget(
        butterfly, [](Cell target) { return BombExplodesCross::BombCraneCompleteFlying(target, false); });
}

void MatchBombController::Run(Task blast) {
    LevelScope::Start(OnBombProcess(std::move(blast)));
}

void MatchBombController::CheckGameProgress() {
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

// The count goes down before the progress check, so that the check no longer sees this blast as
// pending. With two blasts running, the first to end leaves the count at 1 and the second brings
// it to 0; each of them asks for a check.
Task MatchBombController::OnBombProcess(Task blast) {
    ++BombExplodesWaitingTaskNum;
    MatchOperationController::Instance().StopChessboardHinting();
    co_await std::move(blast);
    --BombExplodesWaitingTaskNum;
    CheckGameProgress();
}

}  // namespace Game
