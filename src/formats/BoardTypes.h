#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "core/types/MatchTypes.h"

// The words of a level file: cells, and the kinds of what lies in, under and over them.
namespace Game {

inline constexpr int MAX_ROW = 9;
inline constexpr int MAX_COL = 12;
inline constexpr int CELL_COUNT = MAX_ROW * MAX_COL;

/// A place on the board, or beside it. Row 0 is the top, column 0 the left; cells order like a level file's layers.
struct Cell {
    int row = 0;
    int col = 0;

    constexpr bool IsOnBoard() const { return row >= 0 && row < MAX_ROW && col >= 0 && col < MAX_COL; }
    constexpr int Index() const { return row * MAX_COL + col; }
    constexpr Cell operator+(Cell step) const { return {row + step.row, col + step.col}; }
    constexpr Cell operator-(Cell step) const { return {row - step.row, col - step.col}; }
    auto operator<=>(const Cell&) const = default;
};

/// Row by row from the top left.
inline constexpr std::array<Cell, CELL_COUNT> AllCells = [] {
    std::array<Cell, CELL_COUNT> cells;
    for (int index = 0; index < CELL_COUNT; ++index) cells[index] = {index / MAX_COL, index % MAX_COL};
    return cells;
}();

/// The steps to a cell's neighbours: up, down, left, right.
inline constexpr std::array<Cell, 4> FourSides = {{{-1, 0}, {1, 0}, {0, -1}, {0, 1}}};

enum class GridType {
    EmptyGrid = 0,  ///< no cell
    NormalGrid = 1,
    BirthPlace = 2,  ///< new pieces fall into it
    PortalEnter = 3,
    PortalGetout = 4,
    GateEnter = 5,
    GateGetout = 6,
    PortalCollect = 7,  ///< the dolls' exit
};

/// What lies over a piece.
enum class ObstacleType { Empty = 0, Vine1 = 1, Vine2 = 2, Rope1 = 3, Rope2 = 4, Ice1 = 5, Ice2 = 6, Ice3 = 7 };

enum class TreasureType { Empty = 0, Ginseng = 1, TotalNum = 2 };

/// The family of a level. All that are played are `Main`.
enum class MatchBaseType { None = 0, Main = 1, Activity = 2, Daily = 3 };

constexpr bool IsColour(ElementType type) {
    return type >= ElementType::Blue && type <= ElementType::Brown;
}
constexpr bool IsSpecial(ElementType type) {
    return type >= ElementType::CombineCross && type <= ElementType::CombineColorfulBoom;
}
constexpr bool IsLantern(ElementType type) {
    return type >= ElementType::LanternRed && type <= ElementType::LanternGreen;
}
constexpr bool IsObstacleLike(ElementType type) {
    return type >= ElementType::China && type <= ElementType::Doll && !IsLantern(type);
}
constexpr bool IsRope(ObstacleType type) {
    return type == ObstacleType::Rope1 || type == ObstacleType::Rope2;
}
constexpr bool IsIce(ObstacleType type) {
    return type >= ObstacleType::Ice1 && type <= ObstacleType::Ice3;
}

// A kind's member name also names its picture, its template and its row of the Element table.
std::string_view NameOf(ElementType type);
std::string_view NameOf(GridType type);
std::string_view NameOf(GrassType type);
std::string_view NameOf(ObstacleType type);
std::optional<ElementType> ParseElementType(std::string_view name);

}  // namespace Game
