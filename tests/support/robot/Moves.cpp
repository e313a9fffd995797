/*
 * Works out from a BoardView which moves the rules allow and what they would make. ValidMoves
 * tries a swap on a copy of the view, lets ShapeAt judge both cells, and swaps back. ShapeAt
 * measures the row and the column through a cell and picks the special from their lengths.
 * FindCellThatNeverRefills goes its own way: it climbs from an empty cell to the places that could
 * feed it.
 */
#include "support/robot/Moves.h"

#include <fmt/core.h>

#include <algorithm>

namespace Game {
namespace {

constexpr Cell Across{0, 1}, Down{1, 0};

/// The unbroken line of the cell's kind through it, from its left or upper end.
std::vector<Cell> LineThrough(const BoardView& view, Cell cell, Cell step) {
    const ElementType kind = view.KindAt(cell);
    while (view.KindAt(cell - step) == kind) cell = cell - step;
    std::vector<Cell> line;
    for (; view.KindAt(cell) == kind; cell = cell + step) line.push_back(cell);
    return line;
}

/// The three other cells of a square with this corner.
std::vector<Cell> RestOfSquare(const BoardView& view, Cell corner) {
    // For a corner at 4;4, far = -1;1 tests 3;4, 4;5 and 3;5. The first square that fits wins.
    for (const Cell far : {Cell{-1, -1}, Cell{-1, 1}, Cell{1, -1}, Cell{1, 1}}) {
        const std::array rest{corner + Cell{far.row, 0}, corner + Cell{0, far.col}, corner + far};
        if (std::ranges::all_of(rest, [&](Cell cell) { return view.KindAt(cell) == view.KindAt(corner); })) {
            return {rest.begin(), rest.end()};
        }
    }
    return {};
}

void Join(Shape& shape, const std::vector<Cell>& cells) {
    for (const Cell cell : cells) {
        // A bar or a square shares cells with the line it joins, and a shape must list a cell
        // once.
        if (std::ranges::find(shape.cells, cell) == shape.cells.end()) shape.cells.push_back(cell);
    }
}

bool CanEnter(const BoardView& view, Cell cell) {
    return view[cell].piece.canSwap || view.KindAt(cell) == ElementType::Vacancy;
}

/// Whether something that the player can clear away stands over this cell, or over the empty cells that would feed it.
bool WaitsForBlocker(const BoardView& view, Cell cell, std::array<bool, CELL_COUNT>& seen) {
    // A cell met again counts as not waiting. Without this mark, passages that lead in a circle
    // would recurse for ever.
    if (std::exchange(seen[cell.Index()], true)) return false;
    std::vector<Cell> sources{cell + Cell{-1, -1}, cell + Cell{-1, 0}, cell + Cell{-1, 1}};
    for (const Passage& passage : view.passages) {
        if (passage.getout == cell) sources.push_back(passage.enter);
    }
    return std::ranges::any_of(sources, [&](Cell source) {
        const BoardView::Thing& piece = view[source].piece;
        if (piece.kind == ElementType::Vacancy) return WaitsForBlocker(view, source, seen);
        const bool stays =
            piece.kind == ElementType::Empty ||
            (piece.kind == ElementType::Pond && std::ranges::count(view.targets, piece.id, &BoardView::Target::id) > 0);
        // On a board at rest, a piece that can fall and has not is no help. What gives hope is a
        // piece held in place that is not there for good.
        return !piece.canFall && !stays;
    });
}

}  // namespace

std::string Move::Text() const {
    return IsDoubleTap() ? fmt::format("double tap {};{}", from.row, from.col)
                         : fmt::format("drag {};{} to {};{}", from.row, from.col, to.row, to.col);
}

std::optional<Shape> ShapeAt(const BoardView& view, Cell cell) {
    if (!IsColour(view.KindAt(cell))) return {};
    const std::vector<Cell> row = LineThrough(view, cell, Across), column = LineThrough(view, cell, Down);
    // With equal lengths the column is the line and the row the bar.
    const bool isRow = row.size() > column.size();
    const std::vector<Cell>&line = isRow ? row : column, &bar = isRow ? column : row;

    // A covered piece makes no special.
    if (view[cell].piece.IsCovered()) return line.size() >= 3 ? std::optional(Shape{line}) : std::nullopt;

    // The order of the cases ranks them: a bar of 3 comes before a straight 5, then 4, then the
    // square. A line of 3 with a square beside it gives 3 + 3 - 1 = 5 cells and still makes the
    // square's special.
    Shape shape{line};
    if (bar.size() >= 3) {
        Join(shape, bar);
        shape.makes = line.size() >= 5 ? ElementType::CombineYurbelBoom : ElementType::CombineBigBoom;
    } else if (line.size() >= 5) {
        shape.makes = ElementType::CombineColorfulBoom;
    } else if (line.size() == 4) {
        shape.makes = isRow ? ElementType::CombineWholeColumn : ElementType::CombineWholeRow;
    } else if (const std::vector<Cell> rest = RestOfSquare(view, cell); !rest.empty()) {
        Join(shape, rest);
        shape.makes = ElementType::CombineCross;
    } else if (line.size() < 3) {
        return {};
    }
    return shape;
}

bool IsPair(ElementType first, ElementType second) {
    const auto pairs = [](ElementType kind) { return IsSpecial(kind) && kind != ElementType::CombineYurbelBoom; };
    return pairs(first) && pairs(second);
}

std::vector<Move> ValidMoves(const BoardView& view) {
    std::vector<Move> moves;
    BoardView tried = view;
    for (const Cell cell : AllCells) {
        if (!CanEnter(view, cell)) continue;
        if (IsSpecial(view.KindAt(cell))) moves.push_back({cell, cell});
        // Looking only right and down meets each pair of neighbours once.
        for (const Cell other : {cell + Across, cell + Down}) {
            if (!CanEnter(view, other)) continue;
            // A drag has to start on a piece, so when this cell is empty it starts from the other
            // one.
            const Move move = view[cell].piece.canSwap ? Move{cell, other} : Move{other, cell};
            const ElementType moved = view.KindAt(move.from), met = view.KindAt(move.to);
            // This is the reverse direction; the forward one follows below, since two specials
            // always set off.
            if (IsPair(moved, met)) moves.push_back({move.to, move.from});

            tried.Exchange(cell, other);
            // A special goes off against another piece without a match, but not when it is dragged
            // into an empty cell.
            const bool setsOff = met != ElementType::Vacancy && (IsSpecial(moved) || IsSpecial(met));
            if (setsOff || ShapeAt(tried, cell) || ShapeAt(tried, other)) moves.push_back(move);
            tried.Exchange(cell, other);
        }
    }
    return moves;
}

std::optional<Cell> FindCellThatNeverRefills(const BoardView& view) {
    for (const Cell cell : AllCells) {
        // Marks are fresh for each start, because one left by an earlier climb would read as not
        // waiting.
        std::array<bool, CELL_COUNT> seen{};
        if (view.KindAt(cell) == ElementType::Vacancy && !WaitsForBlocker(view, cell, seen)) return cell;
    }
    return {};
}

}  // namespace Game
