/*
 * Carries out taps and swaps and settles whether they cost a move. SwapOperation notes pieces,
 * cells and types in a Move and starts the travel; the handler bound to the arrival does the rest.
 * Two specials that can join blast together, other specials go off singly, and plain pieces have
 * to make a match or travel back. The same Move is handed from callback to callback, so later
 * steps know how things stood at the start, while the pieces themselves may have been hit on the
 * way and are tested again.
 */
#include "core/audio/AudioManager.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchCombineController.h"
#include "match/board/MatchContext.h"
#include "match/board/SelectedComponent.h"
#include "match/specials/MatchBombController.h"

// The player's moves: taps, swaps, and what becomes of them.
namespace Game {
namespace {

// Asked on arrival, since a piece that could be swapped at the start may be gone, leaving or about
// to blast by now.
bool MayGoBack(const Piece& piece) {
    return piece && piece->CanSwap && !piece->IsLeaving() && !piece->IsPreBombing;
}

/// The cells follow their pieces. One that is being destroyed keeps a cell until its show has ended.
void Settle(const Piece& first, const Piece& second) {
    for (const Piece& piece : {first, second}) {
        // After a move into an empty cell `second` is null and is skipped.
        if (piece && !piece->IsCollecting) MatchContext::Instance().UpdateElementPosition(piece);
    }
}

/// A Yurbel special joins with no other; both go off by themselves.
bool CanJoinInPair(ElementType type) {
    return IsSpecial(type) && type != ElementType::CombineYurbelBoom;
}

}  // namespace

bool MatchOperationController::TakesMoves() const {
    if (!IsUnderWay()) return false;
    const Ref<MatchProxy>& level = MatchContext::Instance().Level();
    // Once the targets are met no more moves are taken, even if steps are left. With a maximum of
    // 20 and none left a move is refused; with a maximum of 0 the steps left do not matter.
    return !level->IsPassCurrentInstance() && (level->CurrentLeftSteps() > 0 || level->MatchInstanceMaxSteps() == 0);
}

void MatchOperationController::SingleClickOperation(const Piece& piece) {
    if (!TakesMoves() || !MatchUtils::CanBeSelected(piece) || !piece->CanSwap) return;
    SelectedElement = piece;
    piece->SetElementState(ElementState::Selected);
    _selectedShow->ShowOn(piece);
    AudioManager::Instance().Play(AudioRes::MatchClick);
}

void MatchOperationController::DoubleClickOperation(const Piece& piece) {
    if (!TakesMoves() || !piece || !piece->CanSwap || !piece->IsCombineElement) return;
    // The selection goes first, so its frame does not stay around a piece that is blasting.
    ReleaseSelectedElement();
    StopChessboardHinting();
    CombineElementBomb(piece, ElementType::Random, /*bPlayerOperated=*/true);
    UseMove();
}

void MatchOperationController::SwapOperation(const Piece& sltElement, const Ref<Square>& target) {
    if (!TakesMoves() || !target || !MatchUtils::CanBeSwapped(sltElement)) return;
    // The target is either a piece or a grid cell, so one of these two is null, and `grid` tells
    // the cases apart from here on.
    const Piece entElement = target.As<ElementComponent>();
    const Ref<GridComponent> grid = target.As<GridComponent>();
    // A reserved cell, or a piece that may not be swapped, makes the first piece spring against
    // it. No move is used.
    if (grid ? grid->IsReserved : !MatchUtils::CanBeSwapped(entElement)) {
        return OnElementRebound(sltElement, target->GetCell());
    }

    // A hint outlasts a swap that comes to nothing, unless its own pieces are moved.
    if (sltElement->IsHinting || (entElement && entElement->IsHinting)) StopChessboardHinting();
    // Noted before anything moves: the way back needs the cells, and a blast needs the type of a
    // partner that may be gone by then.
    const Move move{.slt = sltElement,
                    .ent = entElement,
                    .from = sltElement->GetCell(),
                    .to = target->GetCell(),
                    .sltType = sltElement->ElementType,
                    .entType = entElement ? entElement->ElementType : ElementType::Empty};
    grid ? SwapNeighborElementWithGird(move) : SwapNeighborElements(move);
}

void MatchOperationController::SwapNeighborElements(const Move& move) {
    const bool hasSpecial = IsSpecial(move.sltType) || IsSpecial(move.entType);
    // A swap with a special uses the move without needing a match, so the hint can go at once. For
    // two plain pieces ResolveMove stops it when a match is found.
    if (hasSpecial) StopChessboardHinting();
    MatchUtils::FixSortingLayer(move.slt, move.ent);
    MatchUtils::ChangeElementScaleAndMountParticle(move.slt, move.to, /*bGathering=*/false);

    auto onArrival = &MatchOperationController::OnBothCombineMoveFinished;
    if (CanJoinInPair(move.sltType) && CanJoinInPair(move.entType)) {
        AudioManager::Instance().Play(AudioRes::MatchClick);
        move.ent->IsSwapping = true;  // it stays where it is, but must neither fall nor be hit meanwhile
    } else {
        MatchUtils::ChangeElementScaleAndMountParticle(move.ent, move.from, /*bGathering=*/false);
        // No callback here: both pieces travel for _elementSwapTime, and the handler bound to the
        // first one deals with both.
        move.ent->Swap(move.from.row, move.from.col, _elementSwapTime, /*bAboveElement=*/false);
        onArrival = hasSpecial ? &MatchOperationController::OnSingleCombineMoveFinished
                               : &MatchOperationController::OnBothNormalElementMoveFinished;
    }
    move.slt->Swap(move.to.row, move.to.col, _elementSwapTime, /*bAboveElement=*/true, Bind(this, onArrival, move));
}

void MatchOperationController::SwapNeighborElementWithGird(const Move& move) {
    MatchUtils::ChangeElementScaleAndMountParticle(move.slt, move.to, /*bGathering=*/false);
    move.slt->Swap(move.to.row, move.to.col, _elementSwapTime, /*bAboveElement=*/true,
                   Bind(this, &MatchOperationController::OnMoveToEmptyGridFinished, move));
}

// The moved special keeps its first cell shut until the blast takes it away.
void MatchOperationController::OnBothCombineMoveFinished(const Move& move) {
    if (move.ent) move.ent->IsSwapping = false;
    // Put down before the blast starts; whatever reads it during the blast would otherwise find -1
    // or the cell of an earlier pair.
    OriginalBombRow = move.from.row;
    OriginalBombCol = move.from.col;
    MatchBombController::Instance().BombExplodesByAlliance(move.ent, move.slt);
    UseMove();
}

void MatchOperationController::OnSingleCombineMoveFinished(const Move& move) {
    Settle(move.slt, move.ent);
    MatchCombineController& matches = MatchCombineController::Instance();
    // Looked up while both pieces still stand on their new cells, before the blasts below can take
    // them away. The matches themselves are carried out after the blasts have been set off.
    const std::vector<Combine> combines = matches.GetCombineList(move.slt, move.ent);
    // Each special is given the type of its partner, so a colour special swapped with a plain
    // piece goes off for that piece's colour. The type comes from the Move, as the partner may no
    // longer be there to ask.
    if (IsSpecial(move.entType) && move.ent) CombineElementBomb(move.ent, move.sltType, /*bPlayerOperated=*/true);
    if (IsSpecial(move.sltType) && move.slt) CombineElementBomb(move.slt, move.entType, /*bPlayerOperated=*/true);
    matches.EexcuteElementsCombining(combines);
    UseMove();
}

void MatchOperationController::OnBothNormalElementMoveFinished(const Move& move) {
    if (ResolveMove(move)) return;
    // One of the two was hit on the way: the other stays where it has arrived.
    if (!MayGoBack(move.slt) || !MayGoBack(move.ent)) return OnMovedBack(move);
    AudioManager::Instance().Play(AudioRes::MatchExchangeFail);
    MatchUtils::FixSortingLayer(move.ent, move.slt);
    move.slt->Swap(move.from.row, move.from.col, _elementSwapBackTime, /*bAboveElement=*/false);
    // The callback sits on one piece again, since both go back in the same time.
    move.ent->Swap(move.to.row, move.to.col, _elementSwapBackTime, /*bAboveElement=*/true,
                   Bind(this, &MatchOperationController::OnMovedBack, move));
}

void MatchOperationController::OnMoveToEmptyGridFinished(const Move& move) {
    if (ResolveMove(move)) return;
    if (!MayGoBack(move.slt)) return OnMovedBack(move);
    AudioManager::Instance().Play(AudioRes::MatchExchangeFail);
    move.slt->Swap(move.from.row, move.from.col, _elementSwapTime, /*bAboveElement=*/true,
                   Bind(this, &MatchOperationController::OnMovedBack, move));
}

void MatchOperationController::OnMovedBack(const Move& move) {
    // Asked once more, because the board may have changed during the travel; a match found now
    // does use the move. Otherwise the move is free, but progress is still asked for, as the swap
    // may have kept the board from being judged.
    if (!ResolveMove(move)) OnCallCheckGameProgress();
}

// Whether the pieces make a match where they are now. If so, the move is used.
bool MatchOperationController::ResolveMove(const Move& move) {
    // The cells have to follow the pieces first, or the search would see the board as it was
    // before the swap.
    Settle(move.slt, move.ent);
    MatchCombineController& matches = MatchCombineController::Instance();
    const std::vector<Combine> combines = matches.GetCombineList(move.slt, move.ent);
    if (combines.empty()) return false;
    StopChessboardHinting();
    matches.EexcuteElementsCombining(combines);
    UseMove();
    return true;
}

void MatchOperationController::UseMove() {
    Raise(GameEventType::Match_DeleteStepsLimit);
}

void MatchOperationController::OnElementRebound(const Piece& sltElement, Cell towards) const {
    const Cell cell = sltElement->GetCell();
    // The sign points from the piece to the target: column 3 towards column 4 gives 1 sideways,
    // row 5 towards row 4 gives -1 up and down. A target that shares neither row nor column gives
    // no spring.
    if (cell.row == towards.row) {
        sltElement->OnElementBorderSpring(cell.col < towards.col ? 1 : -1, /*bUpDown=*/false);
    } else if (cell.col == towards.col) {
        sltElement->OnElementBorderSpring(cell.row < towards.row ? 1 : -1, /*bUpDown=*/true);
    }
}

void MatchOperationController::ReleaseSelectedElement() {
    SelectedElement = nullptr;
    // The frame exists from GamePrepare to DestroyGameController; outside that time there is
    // nothing to hide.
    if (_selectedShow) _selectedShow->Hide();
}

void MatchOperationController::ReleaseSelectedAndEnteredElements() {
    ReleaseSelectedElement();
    for (const Piece& piece : MatchContext::Instance().Pieces()) {
        if (!piece->IsNormalElement) continue;
        const Cell cell = piece->BoardCell();
        // The travel is ended before the piece is set on its cell, or a tween still running would
        // carry it off again. Pieces that are not normal elements are left as they are.
        piece->ReleaseSequencesAndTweens();
        piece->ResetElemenetPosition(cell.row, cell.col);
        piece->ResetElementTransform(true);
    }
}

}  // namespace Game
