#include "match/specials/shapes/CombineDetector.h"

#include <algorithm>
#include <span>

#include "match/board/MatchContext.h"

namespace Game {
namespace {

using enum ElementType;
/// Two opposite steps, in the order in which they are tried.
using Sides = std::array<Cell, 2>;

constexpr Sides LeftRight = {{{0, -1}, {0, 1}}};
constexpr Sides UpDown = {{{-1, 0}, {1, 0}}};

/// A match as cells.
struct Shape {
    ElementType special = CombineNone;
    std::vector<Cell> cells;
};

/// The board as one piece sees it from the cell `start`, which need not be its own: all that counts is which cells
/// hold free pieces of its colour.
class ShapeFinder {
public:
    ShapeFinder(Piece piece, Cell start) : piece_(std::move(piece)), start_(start) {}

    std::optional<Shape> Horizontal(Cell from) const {
        Shape run = Run(from, LeftRight);
        switch (run.cells.size()) {
            case 1: return std::nullopt;
            case 2: return PieceAt(from)->IsCovered ? std::nullopt : CombineTianDetector(run, UpDown);
            case 3:
                if (auto star = CombineStarDetector(run, run.cells, UpDown)) return star;
                return CombineTianDetector(run, UpDown).value_or(run);
            default: return DetectCombineLong(run, CombineWholeColumn, UpDown);
        }
    }

    std::optional<Shape> Vertical(Cell from) const {
        Shape run = Run(from, UpDown);
        if (run.cells.size() < 3) return std::nullopt;
        if (run.cells.size() > 3) return DetectCombineLong(run, CombineWholeRow, LeftRight);
        if (PieceAt(from)->IsCovered) return run;

        if (auto star = CombineStarDetector(run, std::span(run.cells).first(1), LeftRight)) return star;
        // A piece that lies in a row of its own is left to that match, which finds this column as its arm.
        for (const Cell cell : std::span(run.cells).subspan(1)) {
            const auto row = Horizontal(cell);
            if (row && row->special != CombineCross) return std::nullopt;
        }
        if (auto star = CombineStarDetector(run, run.cells, LeftRight)) return star;
        return CombineTianDetector(run, LeftRight).value_or(run);
    }

    std::optional<Combine> Pieces(const std::optional<Shape>& shape) const {
        if (!shape) return std::nullopt;
        Combine combine{shape->special};
        for (const Cell cell : shape->cells) combine.ElementComList.push_back(PieceAt(cell));
        return combine;
    }

private:
    Piece PieceAt(Cell cell) const { return cell == start_ ? piece_ : board_.ElementContext(cell); }

    bool Matches(Cell cell) const {
        if (cell == start_) return true;
        const Piece other = board_.ElementContext(cell);
        return other && other != piece_ && other->ElementType == piece_->ElementType && MatchUtils::CanBeMatched(other);
    }

    /// The line through a cell, that cell first. A covered piece never makes more than a three.
    Shape Run(Cell from, Sides along) const {
        const std::size_t longest = PieceAt(from)->IsCovered ? 3 : 5;
        Shape run{.cells = {from}};
        for (const Cell step : along) {
            for (Cell cell = from + step; run.cells.size() < longest && Matches(cell); cell = cell + step) {
                run.cells.push_back(cell);
            }
        }
        return run;
    }

    /// A square: exactly two pieces along one side of the run, next to each other.
    std::optional<Shape> CombineTianDetector(Shape run, Sides across) const {
        for (const Cell step : across) {
            std::vector<Cell> beside;
            for (const Cell cell : run.cells) {
                if (Matches(cell + step)) beside.push_back(cell + step);
            }
            if (beside.size() != 2 || !MatchUtils::AreNeighbours(beside[0], beside[1])) continue;
            run.special = CombineCross;
            run.cells.insert(run.cells.end(), beside.begin(), beside.end());
            return run;
        }
        return std::nullopt;
    }

    /// An L or a T: two more pieces in one direction from one of the `joints`, which becomes the first cell.
    std::optional<Shape> CombineStarDetector(Shape run, std::span<const Cell> joints, Sides across,
                                             ElementType special = CombineBigBoom) const {
        for (const Cell joint : joints) {
            for (const Cell step : across) {
                if (!Matches(joint + step) || !Matches(joint + step + step)) continue;
                std::erase(run.cells, joint);
                run.cells.insert(run.cells.begin(), joint);
                run.cells.insert(run.cells.end(), {joint + step, joint + step + step});
                run.special = special;
                return run;
            }
        }
        return std::nullopt;
    }

    /// A four, whose inner pieces may carry an arm, or a five, whose middle one may.
    Shape DetectCombineLong(Shape run, ElementType specialOfFour, Sides across) const {
        std::vector<Cell> inLine = run.cells;
        std::ranges::sort(inLine);
        if (inLine.size() == 5) {
            run.special = CombineColorfulBoom;
            return CombineStarDetector(run, std::array{inLine[2]}, {across[1], across[0]}, CombineYurbelBoom)
                .value_or(run);
        }
        std::vector<Cell> inner = run.cells;
        std::erase_if(inner, [&](Cell cell) { return cell == inLine.front() || cell == inLine.back(); });
        run.special = specialOfFour;
        return CombineStarDetector(run, inner, across).value_or(run);
    }

    const MatchContext& board_ = MatchContext::Instance();
    Piece piece_;
    Cell start_;
};

bool Outranks(const Combine& horizontal, const Combine& vertical) {
    const std::size_t across = horizontal.ElementComList.size(), upright = vertical.ElementComList.size();
    if (across != upright) return across > upright;
    if (vertical.ElementType == CombineCross) return horizontal.ElementType == CombineBigBoom;
    return horizontal.ElementType == CombineColorfulBoom && vertical.ElementType == CombineBigBoom;
}

}  // namespace

std::optional<Combine> CombineHorizontalDetector::DetectCombines(const Piece& piece, Cell at) {
    const ShapeFinder finder(piece, at);
    return finder.Pieces(finder.Horizontal(at));
}

std::optional<Combine> CombineVerticalDetector::DetectCombines(const Piece& piece, Cell at) {
    const ShapeFinder finder(piece, at);
    return finder.Pieces(finder.Vertical(at));
}

std::optional<Combine> DetectCombine(const Piece& piece) {
    return DetectCombineAfterMove(piece, piece->GetCell());
}

std::optional<Combine> DetectCombineAfterMove(const Piece& piece, Cell to) {
    auto horizontal = CombineHorizontalDetector::DetectCombines(piece, to);
    auto vertical = CombineVerticalDetector::DetectCombines(piece, to);
    if (!vertical || (horizontal && Outranks(*horizontal, *vertical))) return horizontal;
    return vertical;
}

}  // namespace Game
