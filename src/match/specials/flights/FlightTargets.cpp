/*
 * Picks the cells that flights are aimed at. For a crane or the butterfly it gathers the candidate
 * cells of one tier at a time, going on to the next tier only while the list is empty, and then
 * draws from the first list that holds something. The first two tiers share one search over the
 * level's uncollected targets and differ only in the lookup function passed to it. Flowers skip
 * the tiers and take shuffled colour pieces. Nothing here writes to the board, so marking a target
 * is left to the caller.
 */
#include "match/specials/flights/FlightTargets.h"

#include <algorithm>
#include <functional>

#include "config/MatchTables.h"
#include "engine/base/Random.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"

namespace Game::Flights {
namespace {

using Cells = std::vector<Cell>;

/// Values of the Element table's column `layer`.
constexpr int GrassLayer = 3, PieceLayer = 4;

Cells CellsOf(const auto& squares) {
    Cells cells;
    for (const auto& square : squares) cells.push_back(square->GetCell());
    return cells;
}

// A layer other than these two gives an empty list, which the search takes as "not found" and so
// goes on to the related kinds.
Cells InTheOpen(int layer, int id) {
    const MatchContext& board = MatchContext::Instance();
    if (layer == GrassLayer) return CellsOf(board.GetSmartedGrassesById(id));
    return layer == PieceLayer ? CellsOf(board.GetSmartedElementsByID(id)) : Cells();
}

// The layer is there only to fit the signature that the search expects.
Cells UnderCover(int /*layer*/, int id) {
    return CellsOf(MatchContext::Instance().GetSmartedElementsByIDWithCovered(id));
}

/// The cells that `find` has for the first open target, or else for a kind that leads to it, such as a thicker stage.
Cells GetIntelligentBombWithTarget(Cells (*find)(int layer, int id)) {
    for (const int target : MatchContext::Instance().Level()->GetUncollectedTargetElements()) {
        const auto row = ElementCfgManager::Instance().GetConfigByID(target);
        if (!row) continue;
        if (Cells cells = find(row->layer, target); !cells.empty()) return cells;
        // Related kinds are looked up with the layer of the target's own row.
        for (const int related : row->guideRelated) {
            if (Cells cells = find(row->layer, related); !cells.empty()) return cells;
        }
    }
    return {};
}

Cells NormalSquares() {
    const MatchContext& board = MatchContext::Instance();
    Cells cells;
    for (const Cell cell : AllCells) {
        const Piece piece = board.ElementContext(cell);
        if (piece && !MatchUtils::IsFree(piece)) continue;  // it may take its grass along
        const Ref<GrassComponent> grass = board.GrassContext(cell.row, cell.col);
        // Piece and grass count separately: a cell with a free special still qualifies through its
        // grass, and so does a cell without a piece.
        if ((piece && !piece->IsCombineElement) || (grass && !grass->IsLockedBySmartBomb && !grass->IsInGrowingTime)) {
            cells.push_back(cell);
        }
    }
    return cells;
}

Cells AnyFreePieces() {
    std::vector<Piece> pieces = MatchContext::Instance().Pieces();
    std::erase_if(pieces, std::not_fn(MatchUtils::IsFree));
    return CellsOf(pieces);
}

}  // namespace

std::optional<Cell> GetCrossBoomTargetOrientation(std::optional<Cell> earlier) {
    Cells cells = GetIntelligentBombWithTarget(InTheOpen);
    if (cells.empty()) cells = GetIntelligentBombWithTarget(UnderCover);
    if (cells.empty()) cells = NormalSquares();
    if (cells.empty()) cells = AnyFreePieces();
    if (cells.empty()) return std::nullopt;
    // An earlier cell is kept only if it is in the tier that won this time. One that came from the
    // plain squares is dropped as soon as a level target can be found.
    if (earlier && std::ranges::find(cells, *earlier) != cells.end()) return earlier;
    return *Random::Rules().Pick(cells);
}

std::vector<Piece> ChooseFlowerTargets() {
    constexpr std::size_t Flowers = 3;
    std::vector<Piece> candidates = MatchContext::Instance().UncoveredColourPieces();
    // Three or fewer are returned as they are, without using up random numbers. Of seven, the
    // first three after the shuffle stay, so no piece comes twice.
    if (candidates.size() > Flowers) {
        Random::Rules().Shuffle(candidates);
        candidates.resize(Flowers);
    }
    return candidates;
}

}  // namespace Game::Flights
