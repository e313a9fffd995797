/*
 * Copies the running level into a plain value and prints it. Look reads the board context and the
 * level proxy once; Downstream and Picture then work on the copy alone, so they show that moment
 * even when the game has moved on. Look needs a level that is running.
 */
#include "support/robot/BoardView.h"

#include <fmt/core.h>

#include <algorithm>

#include "config/MatchTables.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "support/robot/BoardPicture.h"

namespace Game {
namespace {

// A missing piece becomes Vacancy, an empty cell that can be filled, as opposed to Empty, which
// means no cell.
BoardView::Thing See(const Piece& piece) {
    if (!piece) return {.kind = ElementType::Vacancy};
    return {.kind = piece->ElementType,
            .id = piece->ElementConfigId,
            .cover = piece->Cover() ? piece->Cover()->ObstacleType : ObstacleType::Empty,
            .life = piece->LifeCount,
            .canSwap = piece->CanSwap,
            .canFall = piece->CanDropDown,
            .yieldsToMatches = piece->CanImplicated};
}

}  // namespace

// Left at its defaults, it has an empty grid and kind Empty, so lookups beyond the edge need no
// check of their own.
const BoardView::Spot BoardView::Nothing;

BoardView BoardView::Look() {
    const MatchContext& board = MatchContext::Instance();
    const MatchProxy& level = *board.Level();
    BoardView view;
    for (const Cell cell : AllCells) {
        Spot& spot = view.spots[cell.Index()];
        spot.grid = board.Grids().TypeAt(cell);
        // The spot keeps its default kind Empty, so a hole is not taken for a vacancy.
        if (spot.grid == GridType::EmptyGrid) continue;
        spot.piece = See(board.ElementContext(cell));
        if (const auto grass = board.GrassContext(cell.row, cell.col)) {
            spot.grass = grass->GrassType;
            spot.grassId = grass->GrassConfigId;
        }
    }
    view.passages = PassagesOf(level.MatchInstanceGridDatas());
    for (const auto& [id, left] : level.CurrentCollectionDict()) view.targets.push_back({id, left});
    // A maximum of 0 means no limit, and stepsLeft stays unset.
    if (level.MatchInstanceMaxSteps() > 0) view.stepsLeft = level.CurrentLeftSteps();
    return view;
}

Cell BoardView::Downstream(Cell cell) const {
    const auto passage = std::ranges::find(passages, cell, &Passage::enter);
    return passage != passages.end() ? passage->getout : cell + Cell{1, 0};
}

std::string BoardView::Picture() const {
    std::string picture;
    for (int row = 0; row < MAX_ROW; ++row) {
        // The type that kindAt returns picks the LetterOf overload, and with it the alphabet. A
        // hole prints as a blank, and a cell with nothing to show as a dot, which keeps the
        // columns aligned.
        const auto layer = [&](auto kindAt) {
            for (int col = 0; col < MAX_COL; ++col) {
                const char letter = LetterOf(kindAt((*this)[{row, col}]));
                picture += !HasCell({row, col}) ? ' ' : letter == ' ' ? '.' : letter;
            }
            picture += "   ";
        };
        picture += fmt::format("{} ", row);
        layer([](const Spot& spot) { return spot.piece.kind; });
        layer([](const Spot& spot) { return spot.grid; });
        layer([](const Spot& spot) { return spot.grass; });
        layer([](const Spot& spot) { return spot.piece.cover; });
        picture += '\n';
    }
    picture += stepsLeft ? fmt::format("{} steps", *stepsLeft) : "no step limit";
    for (const auto& [id, left] : targets) {
        picture += fmt::format(", {} {}", left, ElementCfgManager::Instance().GetConfigByID(id)->icon);
    }
    return picture + '\n';
}

}  // namespace Game
