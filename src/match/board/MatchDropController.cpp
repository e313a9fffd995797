/*
 * Runs the fall and refill of the board as one task per drop. CheckElementDropDown starts it when
 * HasWork finds something to do, and each frame it first gives the pieces on the board their next
 * step and then fills the birth cells. Pieces under way are kept in a list, and the drop ends when
 * neither pass has anything left and that list is empty. Other code can hold it back with a pause
 * token, a closed column or a closed cell; these keep a running drop alive rather than ending it.
 */
#include "match/board/MatchDropController.h"

#include <algorithm>

#include "core/events/EventCenter.h"
#include "core/types/TaskProgress.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/specials/hints/MatchHintController.h"

namespace Game {
namespace {

template <class T>
bool Holds(const std::vector<T>& list, const T& entry) {
    return std::ranges::find(list, entry) != list.end();
}

template <class T>
void RemoveOne(std::vector<T>& list, const T& entry) {
    // Takes out one entry, not all equal ones. A column closed twice is in the list twice and
    // stays closed until it has been opened twice.
    if (const auto found = std::ranges::find(list, entry); found != list.end()) list.erase(found);
}

/// No piece is in it or on its way in.
bool IsFree(Cell cell) {
    const MatchContext& board = MatchContext::Instance();
    if (board.ElementContext(cell)) return false;
    const Ref<GridComponent> grid = board.GridContext(cell.row, cell.col);
    // A cell without a grid doesn't count as free, so nothing is sent into a hole.
    return grid && !grid->IsReserved;
}

bool CheckCollectDollElement(const Piece& piece) {
    const MatchContext& board = MatchContext::Instance();
    return piece->ElementType == ElementType::Doll &&
           board.Grids().TypeAt(piece->GetCell()) == GridType::PortalCollect &&
           board.Level()->CheckIsCollectionElement(piece->ElementConfigId);
}

std::optional<int> GetBirthRowByColumn(int column) {
    for (const auto& grid : MatchContext::Instance().Grids().BirthGrids()) {
        if (grid->SquareColumn == column) return grid->SquareRow;
    }
    return std::nullopt;
}

/// A piece slides only into a cell that nothing above can reach by falling straight.
bool CheckElementCanSlantDropdown(Cell to) {
    if (!IsFree(to)) return false;
    const std::optional<int> birthRow = GetBirthRowByColumn(to.col);
    for (int row = to.row - 1; row >= 0; --row) {
        const Piece above = MatchContext::Instance().ElementContext(row, to.col);
        if (!above) continue;
        if (above->CanDropDown) return false;
        // An Empty piece at or above the birth row shields nothing, as new pieces come in beneath
        // it. With the birth row at 2, one in row 1 forbids the slide, while one in row 4 blocks
        // the supply and allows it.
        const bool isRimAboveBirth = above->ElementType == ElementType::Empty && birthRow && row <= *birthRow;
        return !isRimAboveBirth;
    }
    // With nothing above, the cell is left to the birth cell if the column has one.
    return !birthRow;
}

}  // namespace

void MatchDropController::DestroyController() {
    ReportRemoved();
    // A drop task cut off in mid-run doesn't get to clear this itself, and a flag left on would
    // keep the next drop from starting.
    IsChessboardDropping = false;
}

void MatchDropController::ReportRemoved() {
    if (_totalRemoverItem.empty()) return;
    RTRemoveOrCombine removed;
    // The count is emptied before the event goes out, so a report made from within a handler can't
    // send the same items again.
    removed.TotalRemoverOrCombineItems = std::exchange(_totalRemoverItem, {});
    Raise(GameEventType::Task_RoomTaskProgressUpdate, RoomTaskType::Remove, removed);
}

bool MatchDropController::CheckElementDropDown() {
    // One task at a time, or two would give the same pieces their steps. False therefore means
    // either that a drop is running already or that there is nothing to do.
    if (IsChessboardDropping) return false;
    if (!HasWork()) {
        MatchHintController::Instance().StartCheckPotentialMatches();
        return false;
    }
    LevelScope::Start(OnElementsDropDownAsync());
    return true;
}

bool MatchDropController::HasWork() const {
    const MatchContext& board = MatchContext::Instance();
    const auto wouldMove = [&](Cell cell) {
        const Piece piece = board.ElementContext(cell);
        // Wait counts as work too, so a drop can start while a column is still closed and carry on
        // once it opens.
        return MatchUtils::CanFall(piece) && NextStep(piece).kind != Step::Rest;
    };
    return std::ranges::any_of(AllCells, wouldMove) ||
           std::ranges::any_of(board.Grids().BirthGrids(), [](const auto& grid) { return IsFree(grid->GetCell()); });
}

Task MatchDropController::OnElementsDropDownAsync() {
    IsChessboardDropping = true;
    while (!ExecuteEachElementDropdown()) co_await NextFrame();
    // Cleared before the hand-over, because CheckElementDropDown refuses to start a new drop while
    // it is set.
    IsChessboardDropping = false;
    MatchOperationController::Instance().CheckGameEnd();
}

bool MatchDropController::ExecuteEachElementDropdown() {
    // False means not finished, so the task keeps asking in every frame until the pause is over.
    if (_isNeedStopDroppingDown.IsOn() || MatchOperationController::Instance().IsSkippedPassAnimation) return false;
    // Both results are stored before they are combined, so the birth cells are served even in a
    // frame where the board isn't done.
    const bool isBoardDone = ExecuteElementsDropDownOnChessboard();
    const bool isTopDone = CheckElementsDropDownOnTopBirthPlace();

    // Handles of pieces that are gone have to leave first: the loop below would use them, and the
    // list could never become empty.
    if (std::erase(_movedElementList, nullptr) > 0) Console::Error(" Pay attention: The moved element is null!");
    for (const Piece& piece : _movedElementList) {
        // What the fill has brought and can't fall is passed over above, and has to land all the same.
        if (!piece->CanDropDown && piece->HasMovedToTargetPosition) piece->StopDropping();
    }
    return isBoardDone && isTopDone && _movedElementList.empty();
}

bool MatchDropController::ExecuteElementsDropDownOnChessboard() {
    const MatchContext& board = MatchContext::Instance();
    bool isFinished = true;
    for (const Cell cell : AllCells) {
        const Piece piece = board.ElementContext(cell);
        if (!MatchUtils::CanFall(piece)) continue;
        const Step step = NextStep(piece);
        // A pending rest lets the piece land but keeps the drop going, so it is asked again when
        // the closed cell beside it opens.
        if (step.kind != Step::Rest || step.isPending) isFinished = false;
        switch (step.kind) {
            case Step::Wait: break;
            // Reached again in every frame for a piece at rest, even one that has not moved in
            // this drop.
            case Step::Rest: piece->StopDropping(); break;
            case Step::Collect: MatchDestroyController::Instance().OnCollectElement(piece, /*bOperated=*/false); break;
            case Step::Transfer:
                piece->TryKillSpring();
                piece->OnElementTransferToNewPosition(step.to.row, step.to.col);
                AddMoving(piece);
                break;
            case Step::Fall:
                piece->TryKillSpring();
                piece->Drop(step.to.row, step.to.col, /*isNewElement=*/false);
                AddMoving(piece);
                break;
        }
    }
    return isFinished;
}

// The first rule that fits wins: a closed column, collection, a portal, straight down, then a
// slide. Rows count downwards, so below means row + 1.
MatchDropController::Step MatchDropController::NextStep(const Piece& piece) const {
    const Cell cell = piece->GetCell();
    if (IsSwept(cell.col)) return {Step::Wait};
    if (CheckCollectDollElement(piece)) return {Step::Collect};
    const std::optional<Cell> getout = MatchContext::Instance().Grids().FindGetoutGridByEnterGrid(cell);
    // If the exit is taken or closed, the piece isn't held at the entrance but goes on to the
    // ordinary rules.
    if (getout && IsFree(*getout) && !IsClosed(*getout)) return {Step::Transfer, *getout};

    const Cell below = cell + Cell{1, 0};
    if (!below.IsOnBoard()) return {};
    if (IsClosed(below)) return {Step::Wait};
    if (IsFree(below)) return {Step::Fall, below};

    Step rest;
    // The right side is tried before the left. From row 3, column 4 that is (4, 5) and then (4,
    // 3); a closed right side is noted but doesn't keep the piece from sliding left.
    for (const Cell beside : {below + Cell{0, 1}, below + Cell{0, -1}}) {
        if (IsClosed(beside)) {
            rest.isPending = true;
        } else if (CheckElementCanSlantDropdown(beside)) {
            return {Step::Fall, beside};
        }
    }
    return rest;
}

bool MatchDropController::CheckElementsDropDownOnTopBirthPlace() {
    MatchContext& board = MatchContext::Instance();
    bool isFinished = true;
    for (const auto& grid : board.Grids().BirthGrids()) {
        const Cell cell = grid->GetCell();
        if (IsClosed(cell)) {
            // A closed birth cell keeps the drop alive. A new piece needn't do so here, since its
            // entry in the moving list has that effect.
            isFinished = false;
        } else if (const Piece piece = IsFree(cell) ? board.CreateNewElementOnTop(grid) : nullptr) {
            piece->Drop(cell.row, cell.col, /*isNewElement=*/true);
            AddMoving(piece);
        }
    }
    return isFinished;
}

bool MatchDropController::IsSwept(int column) const {
    return Holds(_bombEffectColumn, column);
}

bool MatchDropController::IsClosed(Cell cell) const {
    // The two kinds of closing differ: a closed column also stops the pieces standing in it, while
    // a closed cell just keeps others from entering.
    return IsSwept(cell.col) || Holds(_dropIgnoreGrids, cell);
}

void MatchDropController::RemoveBombEffectedColumn(int column) {
    RemoveOne(_bombEffectColumn, column);
}

void MatchDropController::RemoveDropdownIgnoreGrid(int row, int column) {
    RemoveOne(_dropIgnoreGrids, {row, column});
}

bool MatchDropController::IsAnythingHeldBack() const {
    return _isNeedStopDroppingDown.IsOn() || !_bombEffectColumn.empty() || !_dropIgnoreGrids.empty();
}

bool MatchDropController::IsMoving(const Piece& piece) const {
    return Holds(_movedElementList, piece);
}

void MatchDropController::AddMoving(const Piece& piece) {
    // No piece is listed twice, because its removal takes out a single entry and a leftover would
    // keep the drop from ending.
    if (!IsMoving(piece)) _movedElementList.push_back(piece);
}

void MatchDropController::CheckRemoveFromMoveElementList(const Piece& piece) {
    RemoveOne(_movedElementList, piece);
}

void MatchDropController::CollectRemovedItem(const Piece& piece) {
    // An id not seen since the last report starts from zero, as the map creates its entry on first
    // use.
    ++_totalRemoverItem[piece->ElementConfigId];
}

}  // namespace Game
