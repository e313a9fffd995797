/*
 * Searches the board for a move worth showing. Each of the four searches walks over the pieces and
 * answers a `MatchGroup` whose first piece is the one to move or tap; `FindBestMove` tries them in
 * order and stops at the first that finds something. Three of them collect their finds in a
 * `BestMoves`, which keeps the lowest rank and draws among equals, while the search for a single
 * special takes a minimum directly. Swaps are judged by looking at cells, without moving a piece.
 */
#include "match/specials/hints/Hinters.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "match/board/MatchContext.h"
#include "match/specials/shapes/CombineDetector.h"

namespace Game {
namespace {

using enum ElementType;

/// Best first.
constexpr std::array SpecialRanks = {CombineYurbelBoom, CombineColorfulBoom, CombineBigBoom,
                                     CombineWholeRow,   CombineWholeColumn,  CombineCross};

// The index in the list, so lower is better: `CombineYurbelBoom` gives 0 and `CombineCross` 5. A
// kind that is not listed gives 6 and comes last.
int RankOf(ElementType special) {
    return static_cast<int>(std::ranges::find(SpecialRanks, special) - SpecialRanks.begin());
}

/// Keeps the moves with the lowest rank offered so far.
class BestMoves {
public:
    using Rank = std::pair<int, int>;

    // Ranks compare by their first number, then by the second. After {2, 5} is kept, {4, 1} is
    // dropped, another {2, 5} joins it, and {2, 3} clears the list and stands alone. The first
    // move is always taken, because `rank_` means nothing while the list is empty.
    void Offer(MatchGroup move, Rank rank = {}) {
        if (!moves_.empty() && rank > rank_) return;
        if (rank < rank_) moves_.clear();
        rank_ = rank;
        moves_.push_back(std::move(move));
    }
    std::optional<MatchGroup> Draw() const {
        if (moves_.empty()) return std::nullopt;
        return *Random::Rules().Pick(moves_);
    }

private:
    std::vector<MatchGroup> moves_;
    Rank rank_;
};

Piece Beside(const Piece& piece, Cell offset) {
    return MatchContext::Instance().ElementContext(piece->GetCell() + offset);
}

bool IsSwappableColour(const Piece& piece) {
    return piece && piece->IsNormalElement && piece->CanSwap;
}

bool IsUsableSpecial(const Piece& piece) {
    return piece && piece->IsCombineElement && piece->CanSwap && !piece->IsPreBombing;
}

// `CombineYurbelBoom` is left out of pairs, but `SingleBombHinter` may still propose it.
bool CanPair(const Piece& piece) {
    return IsUsableSpecial(piece) && piece->ElementType != CombineYurbelBoom;
}

/// A way to complete a line: a piece of the colour that takes `step` lands in `gap`.
struct Completion {
    // `gap` is counted from the piece being checked. The mover stands at `gap - step`.
    Cell gap, step;
    bool gapMayBeEmpty = false;
};

/// Two pieces of a line, seen from one of them, and the completions of which the first that works is taken.
struct LineCheck {
    Cell partner;
    Completion ways[2];
};

constexpr Cell Up{-1, 0}, Down{1, 0}, Left{0, -1}, Right{0, 1};

// Take the first entry with the piece at row 4, column 3 and its partner at column 4. The gap is
// row 4, column 2, and `Up` puts the mover at row 5, column 2, just below it. A pair is listed
// from one end only, because the search comes to each piece in turn.
constexpr LineCheck LineChecks[] = {
    {{0, 1}, {{{0, -1}, Up, true}, {{0, -1}, Down}}},  // _xx
    {{0, 1}, {{{0, 2}, Up, true}, {{0, 2}, Down}}},    // xx_
    {{0, 1}, {{{0, 2}, Left}, {{0, -1}, Right}}},      // xx_x and x_xx
    {{0, 2}, {{{0, 1}, Down}, {{0, 1}, Up, true}}},    // x_x
    // The same in a column.
    {{-1, 0}, {{{1, 0}, Right}, {{1, 0}, Left}}},
    {{-1, 0}, {{{-2, 0}, Right}, {{-2, 0}, Left}}},
    {{-1, 0}, {{{-2, 0}, Down}, {{1, 0}, Up}}},
    {{2, 0}, {{{1, 0}, Right}, {{1, 0}, Left}}},
};

bool CanBeEntered(Cell cell, bool mayBeEmpty) {
    const MatchContext& board = MatchContext::Instance();
    // A piece in the gap has to be swappable whatever the flag says; the flag matters only when no
    // piece is there.
    if (const Piece piece = board.ElementContext(cell)) return piece->CanSwap;
    const Ref<GridComponent> grid = board.GridContext(cell.row, cell.col);
    return mayBeEmpty && grid && !grid->IsReserved;
}

std::optional<MatchGroup> CheckLine(const Piece& piece, const LineCheck& check) {
    const auto isAlike = [&](const Piece& other) { return other && other->ElementType == piece->ElementType; };
    const Piece partner = Beside(piece, check.partner);
    if (!isAlike(partner)) return std::nullopt;
    for (const Completion& way : check.ways) {
        const Piece mover = Beside(piece, way.gap - way.step);
        // Only the mover and whatever is in the gap must be able to swap, as the other two stay
        // where they are.
        if (isAlike(mover) && mover->CanSwap && CanBeEntered(piece->GetCell() + way.gap, way.gapMayBeEmpty)) {
            return MatchGroup{MatchGroupType::MatchNormal, {mover, piece, partner}, way.step};
        }
    }
    return std::nullopt;
}

}  // namespace

std::optional<MatchGroup> DoubleCombineMatchesHinter::GetMatchedGroup() {
    BestMoves best;
    for (const Piece& special : MatchContext::Instance().Pieces()) {
        if (!CanPair(special)) continue;
        for (const Cell side : FourSides) {
            const Piece partner = Beside(special, side);
            if (!CanPair(partner)) continue;
            // Each pair is met from both ends, and the lower rank wins. A big one beside a cross
            // gives {2, 5} and {5, 2}; the first is kept, so the cross is the piece that moves.
            // `side` leads from `special` to `partner`, hence the reversed step.
            best.Offer({MatchGroupType::DoubleCombine, {partner, special}, Cell() - side},
                       {RankOf(special->ElementType), RankOf(partner->ElementType)});
        }
    }
    return best.Draw();
}

std::optional<MatchGroup> MatchesBombHinter::GetMatchedGroup() {
    BestMoves best;
    for (const Piece& mover : MatchContext::Instance().Pieces()) {
        if (!IsSwappableColour(mover)) continue;
        for (const Cell side : FourSides) {
            if (!IsSwappableColour(Beside(mover, side))) continue;
            // Only the mover's own match is examined. What the swap does for its neighbour is
            // found when the loop comes to that piece.
            auto combine = DetectCombineAfterMove(mover, mover->GetCell() + side);
            if (!combine || combine->ElementType == CombineNone) continue;

            std::vector<Piece>& pieces = combine->ElementComList;
            // A hint moves the first piece of its list, while the detector may put a corner piece
            // there. The mover is part of its own match, so the search finds it.
            std::iter_swap(pieces.begin(), std::ranges::find(pieces, mover));
            const int size = static_cast<int>(pieces.size());  // a Big or a Cross may take one more than it needs
            // The size is negated so that more pieces rank better: a big one of six, {2, -6},
            // beats one of five, {2, -5}.
            best.Offer({MatchGroupType::MatchBomb, pieces, side}, {RankOf(combine->ElementType), -size});
        }
    }
    return best.Draw();
}

// All offers carry the same default rank, so nothing is dropped before the draw. The reshuffle
// also relies on this search to tell whether a deal has a plain move.
std::optional<MatchGroup> MatchesHinter::GetMatchedGroup() {
    BestMoves all;
    for (const Piece& piece : MatchContext::Instance().Pieces()) {
        if (!piece->IsNormalElement) continue;
        for (const LineCheck& check : LineChecks) {
            if (auto move = CheckLine(piece, check)) all.Offer(std::move(*move));
        }
    }
    return all.Draw();
}

std::optional<MatchGroup> SingleBombHinter::GetMatchedGroup() {
    std::vector<Piece> specials = MatchContext::Instance().Pieces();
    std::erase_if(specials, [](const Piece& piece) { return !IsUsableSpecial(piece); });
    // Without this, `min_element` would answer the end of an empty list, which must not be read.
    // Among equal ranks it keeps the first.
    if (specials.empty()) return std::nullopt;
    const auto rank = [](const Piece& special) { return RankOf(special->ElementType); };
    return MatchGroup{MatchGroupType::SingleBomb, {*std::ranges::min_element(specials, {}, rank)}};
}

// The order is the preference: a later search runs only when those before it found nothing. An
// empty answer means that all four failed.
std::optional<MatchGroup> FindBestMove() {
    for (const auto search : {DoubleCombineMatchesHinter::GetMatchedGroup, MatchesBombHinter::GetMatchedGroup,
                              MatchesHinter::GetMatchedGroup, SingleBombHinter::GetMatchedGroup}) {
        if (auto move = search()) return move;
    }
    return std::nullopt;
}

}  // namespace Game
