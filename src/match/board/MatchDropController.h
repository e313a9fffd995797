#pragma once

#include <map>
#include <vector>

#include "engine/base/Hold.h"
#include "match/LevelScope.h"
#include "match/MatchDefines.h"

namespace Game {

/// Lets the board fall and refill. While anything moves, one task gives each piece that has arrived its next step in
/// every frame; then it hands over to the level flow. It also counts what was removed, for the room tasks.
class MatchDropController : public PerLevel<MatchDropController> {
public:
    bool IsChessboardDropping = false;

    void DestroyController();
    /// Tells the room tasks what has been removed since the last report. The end of the controller makes one too.
    void ReportRemoved();

    /// Starts the drop if it is not running and has something to do; with nothing to do it starts the hint search.
    bool CheckElementDropDown();
    /// Whether a piece can move, or would but for something closed, or a birth cell is empty.
    bool HasWork() const;

    /// Nothing falls until the token is ended.
    [[nodiscard]] Hold::Token StopElementDroppingDown() { return _isNeedStopDroppingDown.Take(LevelScope::Get()); }
    // Nothing falls in a column, or into a cell, until each who closed it has opened it again.
    void AddBombEffectedColumn(int column) { _bombEffectColumn.push_back(column); }
    void RemoveBombEffectedColumn(int column);
    void AddDropdownIgnoreGrid(int row, int column) { _dropIgnoreGrids.push_back({row, column}); }
    void RemoveDropdownIgnoreGrid(int row, int column);
    /// Whether a pause, a closed column or a closed cell is in force.
    bool IsAnythingHeldBack() const;

    /// From a piece's first step until it has landed or left.
    bool IsMoving(const Piece& piece) const;
    void CheckRemoveFromMoveElementList(const Piece& piece);
    void CollectRemovedItem(const Piece& piece);

private:
    /// What a piece that has arrived in its cell does next.
    struct Step {
        enum Kind { Rest, Wait, Collect, Transfer, Fall } kind = Rest;
        Cell to = {};
        /// It rests, but a closed cell beside it may yet let it slide.
        bool isPending = false;
    };

    Task OnElementsDropDownAsync();
    bool ExecuteEachElementDropdown();
    bool ExecuteElementsDropDownOnChessboard();
    bool CheckElementsDropDownOnTopBirthPlace();
    Step NextStep(const Piece& piece) const;
    bool IsSwept(int column) const;
    bool IsClosed(Cell cell) const;
    void AddMoving(const Piece& piece);

    Hold _isNeedStopDroppingDown;
    std::vector<int> _bombEffectColumn;
    std::vector<Cell> _dropIgnoreGrids;
    std::vector<Piece> _movedElementList;
    std::map<int, int> _totalRemoverItem;
};

}  // namespace Game
