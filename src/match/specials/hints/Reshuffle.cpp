#include "match/specials/hints/Reshuffle.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/base/Random.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchCombineController.h"
#include "match/board/MatchContext.h"
#include "match/specials/hints/Hinters.h"
#include "match/specials/shapes/CombineDetector.h"

namespace Game {
namespace {

/// The pieces go several cells far, and the eye is to follow them.
constexpr float SwapsPerGlide = 3;

std::vector<Piece> MovablePieces() {
    std::vector<Piece> pieces = MatchContext::Instance().Pieces();
    std::erase_if(pieces, [](const Piece& piece) {
        return !MatchUtils::CanBeShuffled(piece) || !(piece->IsNormalElement || piece->IsCombineElement);
    });
    return pieces;
}

/// Lifts the pieces and puts them into the free cells in a random order. On screen nothing moves yet.
void Deal(std::vector<Piece>& pieces) {
    MatchContext& board = MatchContext::Instance();
    for (const Piece& piece : pieces) board.UpdateChessboardElementsData(piece->SquareRow, piece->SquareColumn, {});
    Random::Rules().Shuffle(pieces);
    auto next = pieces.begin();
    for (const Cell cell : AllCells) {
        if (next == pieces.end()) break;
        if (board.ElementContext(cell)) continue;
        // One that would make a match waits its turn: hardly any blind deal of a large board is free of matches.
        const auto harmless = std::find_if(next, pieces.end(), [cell](const Piece& piece) {
            return !piece->IsNormalElement || !DetectCombineAfterMove(piece, cell);
        });
        if (harmless != pieces.end()) std::iter_swap(next, harmless);
        (*next)->ResetElemenetPosition(cell.row, cell.col);
        board.UpdateChessboardElementsData(cell.row, cell.col, *next++);
    }
}

bool IsPlayable() {
    return !MatchCombineController::CheckExistCombineElements(MatchContext::Instance().Pieces()) &&
           MatchesHinter::GetMatchedGroup();
}

bool DealUntilPlayable(std::vector<Piece>& pieces) {
    const int _rewashMaxTimes = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE4).config5;
    for (int attempt = 0; attempt <= _rewashMaxTimes; ++attempt) {
        Deal(pieces);
        if (IsPlayable()) return true;
    }
    return false;
}

}  // namespace

Task RewashCurrentInstanceAsync() {
    MatchOperationController::Instance().ReleaseSelectedAndEnteredElements();
    std::vector<Piece> pieces = MovablePieces();
    if (DealUntilPlayable(pieces)) {
        const float _elementSwapTime = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE).config7;
        const float glide = SwapsPerGlide * _elementSwapTime;
        // As a swap, the glide keeps touches and blasts off a piece and takes its vine along.
        for (const Piece& piece : pieces) piece->Swap(piece->SquareRow, piece->SquareColumn, glide, true);
        co_await Seconds{glide};
    } else {
        MatchContext::Instance().ResetChessboardByRewashing();
    }
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

}  // namespace Game
