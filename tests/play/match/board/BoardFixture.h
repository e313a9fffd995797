#pragma once

#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "play/level/LevelFixture.h"
#include "support/robot/Board.h"

namespace Game {

/// A started game, in which each test lays out its own small boards.
class BoardFixture : public LevelFixture {
protected:
    static MatchOperationController& Flow() { return MatchOperationController::Instance(); }
    static Piece At(Cell cell) { return MatchContext::Instance().ElementContext(cell); }
    static int Steps() { return Level().CurrentLeftSteps(); }
    static int Left(std::string_view kind) { return Level().CurrentCollectionDict().at(ElementIdOf(kind)); }

    /// As a blast hits it.
    static void Hit(const Piece& piece) {
        piece->OnElementBombed();
        MatchDestroyController::Instance().ReleaseElement(piece);
    }

    /// Lets the board come to rest, and finds it in order then.
    static void Settle() {
        Flow().StopChessboardHinting();  // or a board without a move is reshuffled in the middle of a test
        Board::WaitUntilQuiet();
        Play::Wait(1);
        EXPECT_EQ(Board::Disorder(), "");
    }

    static void WaitUntil(const std::function<bool()>& condition) { Play::WaitUntil("the board", condition, 10); }
};

}  // namespace Game
