#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "formats/LevelData.h"

namespace Game {

/// What a player sees of the running level at one moment: the board, the targets and the steps. It is a plain copy, in
/// which a move can be tried out, and holds nothing about what will fall.
struct BoardView {
    /// A piece with its cover.
    struct Thing {
        ElementType kind = ElementType::Empty;  ///< `Vacancy` in an empty cell, `Empty` where there is no cell
        int id = 0;
        ObstacleType cover = ObstacleType::Empty;
        int life = 0;  ///< a lantern's number
        bool canSwap = false;
        bool canFall = false;
        bool yieldsToMatches = false;  ///< a match beside it hits it

        bool IsCovered() const { return cover != ObstacleType::Empty; }
    };
    struct Spot {
        GridType grid = GridType::EmptyGrid;
        GrassType grass = GrassType::Empty;
        int grassId = 0;
        Thing piece;
    };
    struct Target {
        int id = 0;
        int left = 0;
    };

    std::array<Spot, CELL_COUNT> spots;
    std::vector<Passage> passages;
    std::vector<Target> targets;
    std::optional<int> stepsLeft;  ///< none without a limit

    static BoardView Look();

    /// Beside the board there is no cell.
    const Spot& operator[](Cell cell) const { return cell.IsOnBoard() ? spots[cell.Index()] : Nothing; }
    ElementType KindAt(Cell cell) const { return (*this)[cell].piece.kind; }
    bool HasCell(Cell cell) const { return (*this)[cell].grid != GridType::EmptyGrid; }
    void Exchange(Cell first, Cell second) { std::swap(spots[first.Index()].piece, spots[second.Index()].piece); }
    /// Where a piece falls to from here: the far end of a portal or gate, else the cell below.
    Cell Downstream(Cell cell) const;

    /// Pieces, cells, grass and covers side by side in the letters of `BoardPicture`, and below them steps and targets.
    std::string Picture() const;

private:
    static const Spot Nothing;
};

}  // namespace Game
