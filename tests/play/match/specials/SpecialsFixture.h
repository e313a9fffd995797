#pragma once

#include <gmock/gmock.h>

#include <deque>

#include "core/events/EventCenter.h"
#include "core/events/GameEventType.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/effects/MatchObjectPoolManager.h"
#include "match/specials/MatchBombController.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/robot/Board.h"

namespace Game {

/// Stones make a good test board: they stay where they are, and each shows whether it was hit.
class SpecialsTest : public EngineTest {
protected:
    static Piece At(Cell cell) { return MatchContext::Instance().ElementContext(cell); }
    static MatchBombController& Bombs() { return MatchBombController::Instance(); }
    static MatchOperationController& Flow() { return MatchOperationController::Instance(); }

    static void Lay(const BoardPicture& picture) {
        Board::Lay(picture);
        Play::Wait(1);  // until the pieces have faded in and the specials are born
    }

    /// Waits for the end of all that runs, which must leave nothing behind.
    static void Finish() {
        Board::WaitUntilQuiet();
        Play::Wait(2);
        EXPECT_EQ(Board::Disorder(), "");
        for (const auto& effect : MatchObjectPoolManager::Instance().PlayingObjects()) {
            EXPECT_FALSE(effect->IsActiveInScene()) << effect->Name() << " is still playing";
        }
    }

    /// Counts an event from now on.
    template <class... Args>
    const int& Count(GameEvent<Args...> event) {
        int& count = counts_.emplace_back();
        EventCenter::Instance().AddEventListener(event, Bind(scope_, [&count](Args...) { ++count; }));
        return count;
    }

private:
    std::deque<int> counts_;
};

}  // namespace Game
