/*
 * Finds matches, claims their pieces and runs each match as a timed task. Matches come from a swap
 * through `GetCombineList` and `EexcuteElementsCombining`, or from a piece that has settled
 * through `GetMovedElementsCombine`; both ways meet in `CombineMoveElementsAsync`. A plain match
 * releases its pieces in turn, while a larger shape gathers them into the first piece and puts a
 * special there. Cells are closed to falling pieces in a plain match and around every match, and
 * each match that starts also extends the combo count.
 */
#include "match/board/MatchCombineController.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/EventCenter.h"
#include "core/types/TaskProgress.h"
#include "engine/base/Clock.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/board/MatchDropController.h"
#include "match/specials/shapes/CombineDetector.h"

namespace Game {
namespace {

constexpr int SmallBannerFrom = 3, LargeBannerFrom = 6;
constexpr double ReleaseInterval = 0.04;

/// How long the cells of a match and of its neighbours stay closed, beyond the swap.
float NormalMatchWaitTime() {
    return MatchController::Tuning(SysStuffIdDefine::MATCH_BASE4).config9;
}

void AddMagicAmount(ElementType made) {
    const StuffConfig& points = MatchController::Tuning(SysStuffIdDefine::MATCH_MAGIC_POINT);
    // A plain match, passed as `CombineNone`, falls to the default. The last three amounts lose
    // any fraction.
    const int amount = [&] {
        switch (made) {
            case ElementType::CombineCross: return points.config4;
            case ElementType::CombineWholeRow:
            case ElementType::CombineWholeColumn: return points.config5;
            case ElementType::CombineBigBoom: return static_cast<int>(points.config6);
            case ElementType::CombineColorfulBoom: return static_cast<int>(points.config7);
            case ElementType::CombineYurbelBoom: return static_cast<int>(points.config8);
            default: return points.config3;
        }
    }();
    Raise(GameEventType::Match_AddInstanceMagicPoint, amount);
}

/// Nothing falls into the cells of these pieces for so long.
void CloseCells(const std::vector<Piece>& pieces, double seconds) {
    std::vector<Cell> cells;
    for (const Piece& piece : pieces) cells.push_back(piece->BoardCell());
    if (cells.empty()) return;
    for (const auto [row, col] : cells) MatchDropController::Instance().AddDropdownIgnoreGrid(row, col);
    // The timer keeps the cells and not the pieces, which may be gone by the time the cells open
    // again.
    LevelScope::After(seconds, [cells] {
        for (const auto [row, col] : cells) MatchDropController::Instance().RemoveDropdownIgnoreGrid(row, col);
    });
}

void OnCombineCheckImplicatedElements(const std::vector<Piece>& pieces) {
    const std::vector<Piece> neighbours = MatchContext::Instance().CheckImplicated(pieces);
    // The cells are closed before the neighbours are released, while each piece can still name its
    // own.
    CloseCells(neighbours, NormalMatchWaitTime());
    for (const Piece& neighbour : neighbours) MatchDestroyController::Instance().ReleaseElement(neighbour);
}

void ReleaseMatched(const Piece& piece, bool bDirectly, bool bOperated) {
    // Delayed calls end up here too, and the piece may have gone in the meantime.
    if (!piece) return;
    piece->IsCombining = false;
    MatchDestroyController::Instance().ReleaseElement(piece, bDirectly, bOperated);
}

/// Its pieces go one after the other, from the top left.
Task CombineMoveElementsWithNormalThree(std::vector<Piece> pieces, bool bPlayerInput) {
    OnCombineCheckImplicatedElements(pieces);
    std::erase(pieces, nullptr);
    const double seconds = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE).config7 + NormalMatchWaitTime();
    CloseCells(pieces, seconds);

    // Picked before the sort, which loses the order in which the match was detected. Only this
    // piece is released as operated, and only in a player's match of exactly three.
    const Piece moved = bPlayerInput && pieces.size() == 3 ? pieces.front() : nullptr;
    std::ranges::sort(pieces, {}, [](const Piece& piece) { return piece->GetCell(); });
    for (int turn = 0; const Piece& piece : pieces) {
        // All pieces are marked at once, though they go at 0, 0.04 and 0.08 seconds in a match of
        // three.
        piece->IsPreDestroying = true;
        LevelScope::After(ReleaseInterval * turn++, Bind(ReleaseMatched, piece, false, piece == moved));
    }
    co_await Seconds{seconds};
    AddMagicAmount(ElementType::CombineNone);
}

/// Targets set off for their icon one after the other; all else is gone at once.
void ReleaseGathered(std::span<const Piece> pieces) {
    const Ref<MatchProxy>& level = MatchContext::Instance().Level();
    for (int turn = 0; const Piece& piece : pieces) {
        if (!piece) continue;
        piece->ResetElementTransform(false);
        if (level->CheckIsCollectionElement(piece->ElementConfigId)) {
            // Only targets use up a turn. If the first and third pieces are targets, they wait
            // zero and one interval, and the second goes at once.
            LevelScope::After(MatchController::Tuning(SysStuffIdDefine::MATCH_BASE5).config7 * turn++,
                              Bind(ReleaseMatched, piece, true, false));
        } else {
            ReleaseMatched(piece, true, false);
        }
    }
}

}  // namespace

void MatchCombineController::ResetCombineController() {
    _elementCombineList.clear();
    IsPlayedComboAnim = false;
}

void MatchCombineController::DestroyController() {
    ComboAccAmount = CombineWaitingTaskNum = 0;
    ReportMade();
}

void MatchCombineController::ReportMade() {
    // The record is emptied as it is sent, so a second call reports nothing.
    if (_genCombineItemRecord.empty()) return;
    RTRemoveOrCombine made;
    made.TotalRemoverOrCombineItems = std::exchange(_genCombineItemRecord, {});
    Raise(GameEventType::Task_RoomTaskProgressUpdate, RoomTaskType::Combine, made);
}

// This only looks; unlike `GetSingleCombine`, it claims no piece.
bool MatchCombineController::CheckExistCombineElements(const Piece& piece) {
    return piece && piece->IsNormalElement && DetectCombine(piece);
}

bool MatchCombineController::CheckExistCombineElements(const std::vector<Piece>& pieces) {
    return std::ranges::any_of(pieces, [](const Piece& piece) { return CheckExistCombineElements(piece); });
}

std::vector<Combine> MatchCombineController::GetCombineList(const Piece& selected, const Piece& entered) {
    std::vector<Combine> combines;
    // The selected piece comes first, so the pieces of its match are already claimed when the
    // entered one is examined.
    for (const Piece& piece : {selected, entered}) {
        if (auto combine = GetSingleCombine(piece, /*isMovedElement=*/false)) combines.push_back(std::move(*combine));
    }
    return combines;
}

std::optional<Combine> MatchCombineController::GetSingleCombine(const Piece& piece, bool isMovedElement) {
    if (!MatchUtils::CanBeMatched(piece)) return std::nullopt;
    std::optional<Combine> combine = DetectCombine(piece);
    // The check against running matches comes before the claim, so a rejected match leaves its
    // pieces untouched.
    if (!combine || (isMovedElement && !WashSingleCombine(*combine))) return std::nullopt;
    for (const Piece& member : combine->ElementComList) {
        member->ResetElementsuperlativeState();
        member->IsCombining = true;
    }
    return combine;
}

// A piece whose cover took the hit is free again while its match still runs. Only a larger match may claim it then.
bool MatchCombineController::WashSingleCombine(const Combine& raw) {
    const auto overlaps = [&](const Running& running) {
        return std::ranges::find_first_of(raw.ElementComList, running->ElementComList) != raw.ElementComList.end();
    };
    const auto prevails = [&](const Running& running) {
        return overlaps(running) && running->ElementComList.size() >= raw.ElementComList.size();
    };
    // All running matches are checked before one is dropped, so a rejection changes nothing. A new
    // match of three loses to a running three that shares a piece; a new four replaces it.
    if (std::ranges::any_of(_elementCombineList, prevails)) return false;
    // This takes the older match off the list but does not stop its task, which holds its own
    // reference.
    std::erase_if(_elementCombineList, overlaps);
    return true;
}

void MatchCombineController::EexcuteElementsCombining(const std::vector<Combine>& combines) {
    for (const Combine& combine : combines) {
        // Swap matches are not entered in the running list, so `WashSingleCombine` does not weigh
        // later matches against them.
        LevelScope::Start(CombineMoveElementsAsync(std::make_shared<Combine>(combine), /*bPlayerInput=*/true));
    }
}

void MatchCombineController::GetMovedElementsCombine(const Piece& piece) {
    if (!MatchUtils::IsFree(piece) || !MatchUtils::IsSettled(piece)) return;
    if (!piece->IsNormalElement) return;
    // The piece can change during the delay, so `OnPieceSettled` tests it afresh.
    LevelScope::After(Tuning(SysStuffIdDefine::MATCH_BASE4).config6,
                      Bind(this, &MatchCombineController::OnPieceSettled, piece));
}

void MatchCombineController::OnPieceSettled(const Piece& piece) {
    MatchOperationController& flow = MatchOperationController::Instance();
    if (flow.IsSkippedPassAnimation) return;
    std::optional<Combine> combine = GetSingleCombine(piece, /*isMovedElement=*/true);
    // Without a match nothing else would follow from this landing, so the progress check is called
    // here; otherwise the match calls it when it ends.
    if (!combine) return flow.OnCallCheckGameProgress();
    // Listed before the task starts, so that the task can find and remove its own entry at the
    // end.
    const Running running = _elementCombineList.emplace_back(std::make_shared<Combine>(std::move(*combine)));
    flow.StopChessboardHinting();
    LevelScope::Start(CombineMoveElementsAsync(running, /*bPlayerInput=*/false));
}

Task MatchCombineController::CombineMoveElementsAsync(Running combine, bool bPlayerInput) {
    StartAddComboAmount();
    ++CombineWaitingTaskNum;
    if (combine->ElementType == ElementType::CombineNone) {
        co_await CombineMoveElementsWithNormalThree(combine->ElementComList, bPlayerInput);
    } else {
        co_await CombineMoveElementsWithSpecialBomb(*combine, bPlayerInput);
    }
    // The early exits of the special match also return to this point, so the count goes down for
    // them too. It must do so before the progress check, or this match would still count as
    // waiting.
    --CombineWaitingTaskNum;
    std::erase(_elementCombineList, combine);
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

Task MatchCombineController::CombineMoveElementsWithSpecialBomb(Combine combine, bool bPlayerInput) {
    const std::vector<Piece>& pieces = combine.ElementComList;
    const Piece centre = pieces.front();
    // Fixed now, because the pieces fly to this cell after a pause in which the centre could
    // change.
    const Cell cell = centre->GetCell();
    OnCombineCheckImplicatedElements(pieces);
    for (const Piece& piece : pieces) {
        if (!piece) continue;
        piece->HideHintGlowParticle();
        // The centre has nowhere to travel and gets no trail; pieces that cannot be swapped stay
        // where they are.
        if (piece != centre && piece->CanSwap) MatchUtils::ChangeElementScaleAndMountParticle(piece, cell, true);
    }
    co_await Seconds{0.05};

    const MatchOperationController& flow = MatchOperationController::Instance();
    if (flow.IsExitingMatchInstance) co_return;
    for (const Piece& piece : pieces) {
        if (piece && piece->CanSwap) piece->OnElementCombineMoveToCenter(cell.row, cell.col);
    }
    PlayParticleOnce(ElementParticlePath("CombineGlow"), MatchUtils::CentreOf(cell));
    co_await Seconds{0.2};

    // A skipped animation ends the match here: no piece is released and no special is made.
    if (flow.IsSkippedPassAnimation) co_return;
    AudioManager::Instance().PlayMatchCombine(combine.ElementType);
    AddMagicAmount(combine.ElementType);
    if (bPlayerInput) MatchContext::Instance().ChangeSnailState();
    // The first piece is held back, since `CreateNewBomb` still needs its cell and its cover.
    ReleaseGathered(std::span(pieces).subspan(1));
    if (centre) CreateNewBomb(centre, combine.ElementType);
}

void MatchCombineController::CreateNewBomb(const Piece& centre, ElementType elementType) {
    MatchContext& board = MatchContext::Instance();
    // The special is made while the old piece still exists, so that a cover can pass straight from
    // one to the other.
    const Piece special = board.OnCreateCombineElement(centre->GetCell(), elementType);
    centre->IsInProtectedTime = false;
    centre->ResetElementTransform(true);
    if (special && centre->IsCovered) {
        // The cover takes its hit, and what is left of it covers the special.
        const Ref<ObstacleComponent> cover = centre->Cover();
        cover->DestroyObstacle();
        // Tested again because the hit may have removed the cover, and then the special lies open.
        if (cover) cover->LayOn(special);
    }
    ReleaseMatched(centre, true, false);
    // Without a special the centre is still released, but nothing is recorded for the task report.
    if (!special) return;

    // The special takes the cell only after the old piece's release, so that the release cannot
    // undo it.
    board.TakeCell(special);
    ++_genCombineItemRecord[special->ElementConfigId];
    special->PlayBomberBirthAnimation();
}

void MatchCombineController::StartAddComboAmount() {
    AudioManager::Instance().PlayMatchCombo(++ComboAccAmount);
    // Each match restarts the quiet time, so the window closes only when no new match has begun
    // for that long.
    _addComboAmountWaitingTask.Stop();
    const double quietTime =
        Tuning(SysStuffIdDefine::MATCH_BASE5).config6 + Clock::FrameSeconds / 2;  // strictly longer than that
    _addComboAmountWaitingTask = LevelScope::After(quietTime, Bind(this, &MatchCombineController::CloseComboWindow));
    // The flag is set only once the threshold is reached, and closing the window does not clear
    // it. A later combo stays without this animation until `ResetCombineController`.
    if (ComboAccAmount >= SysConfigDefine::MATCH_COMBO_THRESHOLD && !std::exchange(IsPlayedComboAnim, true)) {
        Raise(GameEventType::Match_PlayYurbelImmortalAnim, ImmortalAnimState::Combo);
    }
}

void MatchCombineController::CloseComboWindow() {
    // The count starts again from 0 even when no banner is shown. Two matches show none, three to
    // five the first banner, and six or more the second.
    const int amount = std::exchange(ComboAccAmount, 0);
    if (amount < SmallBannerFrom || MatchOperationController::Instance().HasInstanceCompleted) return;
    Raise(GameEventType::Match_PlayComboAnimation,
          amount < LargeBannerFrom ? ComboType::MiaoShou : ComboType::MiaoBuKeYan);
}

}  // namespace Game
