#pragma once

#include <array>
#include <vector>

#include "support/robot/BoardView.h"

namespace Game {

/// What an attentive player wants of a board, in points. Any piece that goes is worth 1.
class Wishes {
public:
    /// A hit on a kind of piece or grass.
    struct Wish {
        int target = -1;  ///< the one that it serves
        float points = 0;
    };

    explicit Wishes(const BoardView& view);

    /// For the thing itself: a target, or a thicker stage of one.
    Wish For(int elementId) const;
    /// For a hit on what is in the way in this cell, by what it keeps from the player.
    float ForBlocker(Cell cell) const { return blockers_[cell.Index()]; }
    /// For emptying a cell: a doll comes down, or new pieces come to where the targets are.
    float ForRoom(Cell cell) const { return room_[cell.Index()]; }
    /// For taking a doll from one cell to another.
    float ForDollMove(Cell from, Cell to) const;

private:
    struct Wanted {
        int id;
        Wish wish;
    };

    void WeighTargets(const BoardView& view);
    void MapWaysToExits(const BoardView& view);
    void ClearWayOfDoll(const BoardView& view, Cell doll);
    void DrawPlayTo(Cell goal, float points);

    std::vector<Wanted> wanted_;
    std::array<float, CELL_COUNT> blockers_{};
    std::array<float, CELL_COUNT> room_{};
    /// In rows of falling; a step aside or up counts as several.
    std::array<int, CELL_COUNT> wayToExit_{};
    float dollStep_ = 0;
};

}  // namespace Game
