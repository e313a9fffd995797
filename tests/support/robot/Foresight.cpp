/*
 * Scores a move by playing it on a copied board, without letting anything fall. Play picks a
 * double tap, a pair of specials or an ordinary swap. All of them end in Hit, which wears down or
 * removes what stands in a cell and may set off further specials and lanterns. Points gather in
 * one running sum, while the copy's targets count down, so later hits see what earlier ones have
 * left.
 */
#include "support/robot/Foresight.h"

#include <algorithm>
#include <cstdlib>

#include "config/MatchTables.h"

namespace Game {
namespace {

using enum ElementType;

constexpr float Pass = 1000;
constexpr float PerRow = 0.06f;  // low moves stir more
constexpr float ThreeFlowers = 30;

bool IsLine(ElementType kind) {
    return kind == CombineWholeRow || kind == CombineWholeColumn;
}

/// What it is worth to have one on the board.
float Promise(ElementType special) {
    switch (special) {
        case CombineCross: return 13;
        case CombineBigBoom: return 28;
        case CombineColorfulBoom: return 40;
        case CombineYurbelBoom: return 55;
        default: return IsLine(special) ? 17 : 0;
    }
}

const ElementConfig& RowOf(int elementId) {
    return *ElementCfgManager::Instance().GetConfigByID(elementId);
}

/// Plays one move on its own copy of the board, and adds up the points.
class Foresight {
public:
    Foresight(const BoardView& view, const Wishes& wishes) : board_(view), wishes_(wishes) {
        // Towards the end there is no better moment to wait for.
        const auto specials = std::ranges::count_if(AllCells, [&](Cell cell) { return IsSpecial(view.KindAt(cell)); });
        // With 3 specials on the board and 4 steps left, spending one no longer costs anything.
        if (view.stepsLeft && *view.stepsLeft <= specials + 1) patience_ = 0;
    }

    float Play(Move move) {
        if (move.IsDoubleTap()) {
            SetOff(move.from);
        } else if (IsPair(board_.KindAt(move.from), board_.KindAt(move.to))) {
            // Asked before the pieces change places, since a pair goes off together instead of
            // being swapped and matched.
            SetOffPair(move);
        } else {
            Swap(move);
        }
        // Holds for an empty list of targets too, so each move then gets the bonus.
        const bool passes = std::ranges::all_of(board_.targets, [](const auto& target) { return target.left <= 0; });
        return points_ + (passes ? Pass : 0);
    }

private:
    BoardView::Thing& PieceAt(Cell cell) { return board_.spots[cell.Index()].piece; }

    // Matches come first, then specials. The shape at the second cell is looked for only after the
    // first match has been played, so pieces already gone are not matched again. A special that a
    // match has set off is passed over by SetOff, which checks the cell anew.
    void Swap(Move move) {
        board_.Exchange(move.from, move.to);
        const ElementType moved = board_.KindAt(move.to), met = board_.KindAt(move.from);
        if (moved == Doll) points_ += wishes_.ForDollMove(move.from, move.to);
        if (met == Doll) points_ += wishes_.ForDollMove(move.to, move.from);
        for (const Cell cell : {move.to, move.from}) {
            if (const auto shape = ShapeAt(board_, cell)) Match(*shape, cell);
        }
        // The special that was met now stands at move.from. The other piece's kind goes along as
        // its partner and decides which colour a colour special takes.
        if (IsSpecial(met)) SetOff(move.from, moved);
        if (IsSpecial(moved)) SetOff(move.to, met);
    }

    // Neighbours are gathered before anything is hit, and without repeats, so a box that touches
    // two matched cells takes one hit from this match.
    void Match(const Shape& shape, Cell centre) {
        std::vector<Cell> beside;
        for (const Cell cell : shape.cells) {
            for (const Cell side : FourSides) {
                if (board_[cell + side].piece.yieldsToMatches && !std::ranges::count(beside, cell + side)) {
                    beside.push_back(cell + side);
                }
            }
        }
        for (const Cell cell : beside) Hit(cell);
        for (const Cell cell : shape.cells) Hit(cell);
        // A new special is worth nothing on the last step, as no move is left to use it.
        if (shape.makes == CombineNone || board_.stepsLeft == 1) return;

        const auto pairsUp = [&](Cell side) { return IsPair(shape.makes, board_.KindAt(centre + side)); };
        // Next to a special that it could pair with, the promise grows by 1.4: a row special is
        // then worth 23.8 instead of 17.
        points_ += Promise(shape.makes) * (std::ranges::any_of(FourSides, pairsUp) ? 1.4f : 1);
    }

    /// Points for a hit on a wanted thing, while it is still wanted. `collects`: the hit is its last.
    void Serve(int elementId, bool collects) {
        const Wishes::Wish wish = wishes_.For(elementId);
        if (wish.target < 0) return;
        BoardView::Target& target = board_.targets[wish.target];
        if (target.left <= 0) return;
        points_ += wish.points;
        // A hit on something that only leads to the target earns points but leaves the count
        // alone.
        if (collects && target.id == elementId) --target.left;
    }

    void HitGrass(Cell cell) {
        BoardView::Spot& spot = board_.spots[cell.Index()];
        // The id is cleared as it is read, so the same grass is not served twice.
        Serve(std::exchange(spot.grassId, 0), true);
    }

    void Remove(Cell cell) {
        PieceAt(cell) = {.kind = Vacancy};
        // A plain piece in row 5 gives 1 + 0.3 points, plus what room there is worth.
        points_ += 1 + PerRow * static_cast<float>(cell.row) + wishes_.ForRoom(cell);
    }

    void Hit(Cell cell) {
        if (!board_.HasCell(cell)) return;
        BoardView::Thing& piece = PieceAt(cell);
        if (piece.kind == Vacancy) return HitGrass(cell);
        if (piece.kind == Empty) return;
        if (piece.IsCovered()) {
            // The cover takes the hit and stays as it is, so the piece beneath is spared.
            points_ += wishes_.ForBlocker(cell);
            return;
        }
        if (IsSpecial(piece.kind)) return SetOff(cell);
        if (IsLantern(piece.kind)) return WearDown(cell);

        const ElementConfig& row = RowOf(piece.id);
        if (!row.candelete) return;
        // Asked before Serve, which may count the target down. A wanted pond is then served
        // without being removed, so it can be hit again.
        const bool isWanted = wishes_.For(piece.id).target >= 0;
        Serve(piece.id, true);
        if (piece.kind == Pond && isWanted) return;
        if (!IsColour(piece.kind)) points_ += wishes_.ForBlocker(cell);
        if (row.linkid > 0) {
            // A thicker stage becomes the next one and stays in its cell; a further hit in the
            // same move works on the new id.
            piece.id = row.linkid;
            return;
        }
        if (IsColour(piece.kind)) HitGrass(cell);
        Remove(cell);
        // What is removed here may light lanterns of one id across the board. The row belongs to
        // the table, so it outlives the piece that Remove has just overwritten.
        if (row.influenceElement <= 0) return;
        for (const Cell lantern : AllCells) {
            if (board_[lantern].piece.id == row.influenceElement) WearDown(lantern);
        }
    }

    void WearDown(Cell lantern) {
        BoardView::Thing& piece = PieceAt(lantern);
        points_ += 0.5f;
        Serve(piece.id, --piece.life <= 0);
        if (piece.life > 0) return;
        // Removed before its blast, so the lantern cannot be hit again and the blast at its own
        // cell reaches the grass. With reach 1 and walk 2 that is the full square of 9 cells.
        Remove(lantern);
        HitAround(lantern, 1, 2);
    }

    /// The cells no farther than `reach` in either direction and `walk` in both together.
    void HitAround(Cell centre, int reach, int walk) {
        for (int down = -reach; down <= reach; ++down) {
            for (int across = -reach; across <= reach; ++across) {
                // Reach 2 and walk 3 give a square of 5 by 5 without its corners, 21 cells. Cells
                // beyond the edge are dropped by Hit.
                if (std::abs(down) + std::abs(across) <= walk) Hit(centre + Cell{down, across});
            }
        }
    }

    // Takes the special off the board before its blast, which ends chains: two specials in each
    // other's range go off once each. The cost is the share of its promise: 17 * 0.6 = 10.2 for a
    // row.
    ElementType Spend(Cell cell) {
        const ElementType special = board_.KindAt(cell);
        points_ -= Promise(special) * patience_;
        Serve(PieceAt(cell).id, false);
        Remove(cell);
        HitGrass(cell);
        return special;
    }

    void SetOff(Cell cell, ElementType partner = Random) {
        if (!IsSpecial(board_.KindAt(cell))) return;
        const ElementType special = Spend(cell);
        if (special != CombineColorfulBoom) return Blast(special, cell);
        // Each piece is taken as a match of one cell, so neighbours that yield to matches are hit
        // as well.
        for (const Cell taken : PiecesOf(partner)) Match({{taken}}, taken);
    }

    void Blast(ElementType special, Cell cell) {
        if (special == CombineWholeRow) {
            for (int col = 0; col < MAX_COL; ++col) Hit({cell.row, col});
        } else if (special == CombineWholeColumn) {
            for (int row = 0; row < MAX_ROW; ++row) Hit({row, cell.col});
        } else if (special == CombineBigBoom) {
            HitAround(cell, 2, 3);
        } else if (special == CombineYurbelBoom) {
            HitAround(cell, 3, 4);
            points_ += ThreeFlowers;
        } else {
            HitAround(cell, 1, 1);
            Hit(CraneTarget());
        }
    }

    void SetOffPair(Move move) {
        const Cell at = move.to;
        // Both are spent before either blast, so neither sets off the other. Sorting by
        // enumeration value saves handling each pair in both orders, and the branches below depend
        // on that order.
        const auto [lesser, greater] = std::minmax({Spend(move.from), Spend(at)});
        if (lesser == CombineColorfulBoom) {
            HitAround(at, MAX_COL, MAX_COL + MAX_ROW);
        } else if (greater == CombineColorfulBoom) {
            // The cells are listed before the first blast. Each one is hit and then blasts like
            // the lesser special, even if an earlier blast has already emptied it.
            for (const Cell cell : PiecesOf(Random)) {
                Hit(cell);
                Blast(lesser, cell);
            }
        } else if (lesser == CombineCross) {
            HitAround(at, 1, 1);
            if (greater != CombineCross) return Blast(greater, CraneTarget());
            // The target is looked up again for each crane, as the hit before may have changed the
            // board.
            for (int crane = 0; crane < 3; ++crane) Hit(CraneTarget());
        } else if (lesser == CombineBigBoom) {
            HitAround(at, 4, 5);
        } else if (greater == CombineBigBoom) {
            // A line with a big one clears three rows and three columns, centred on the cell moved
            // to.
            for (const int aside : {-1, 0, 1}) {
                Blast(CombineWholeRow, at + Cell{aside, 0});
                Blast(CombineWholeColumn, at + Cell{0, aside});
            }
        } else {
            Blast(CombineWholeRow, at);
            Blast(CombineWholeColumn, at);
            // The third line crosses the first two at the start cell. A swap from column 3 to
            // column 4 in row 4 clears row 4 and columns 4 and 3.
            Blast(move.from.row == at.row ? CombineWholeColumn : CombineWholeRow, move.from);
        }
    }

    /// The pieces of a colour. For anything else every fifth colour piece stands in for the colour that will be drawn.
    std::vector<Cell> PiecesOf(ElementType colour) const {
        std::vector<Cell> cells;
        int seen = 0;
        for (const Cell cell : AllCells) {
            const ElementType kind = board_.KindAt(cell);
            // With 12 colour pieces on the board, the 5th and the 10th are taken; with fewer than
            // five, none.
            if (IsColour(kind) && (IsColour(colour) ? kind == colour : ++seen % 5 == 0)) cells.push_back(cell);
        }
        return cells;
    }

    /// A crane flies to some piece of the first target that is not met: the middle one stands in for it.
    Cell CraneTarget() const {
        std::vector<Cell> cells;
        for (int target = 0; target < std::ssize(board_.targets) && cells.empty(); ++target) {
            for (const Cell cell : AllCells) {
                const BoardView::Spot& spot = board_[cell];
                if (wishes_.For(spot.piece.id).target == target || wishes_.For(spot.grassId).target == target) {
                    // For a doll the cell beneath is aimed at instead of the doll itself.
                    cells.push_back(spot.piece.kind == Doll ? cell + Cell{1, 0} : cell);
                }
            }
        }
        // Of 5 candidates the third is taken. Without any, the middle of the board serves.
        return cells.empty() ? Cell{MAX_ROW / 2, MAX_COL / 2} : cells[cells.size() / 2];
    }

    BoardView board_;
    const Wishes& wishes_;
    /// The share of a special's promise that a blast must make up for.
    float patience_ = 0.6f;
    float points_ = 0;
};

}  // namespace

float WorthOf(Move move, const BoardView& view, const Wishes& wishes) {
    return Foresight(view, wishes).Play(move);
}

}  // namespace Game
