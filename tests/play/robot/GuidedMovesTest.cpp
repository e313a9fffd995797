/*
 * Plays the guided moves of three levels on a real board, fifteen seeds each. For every seed it
 * follows the chain of guide steps from the level's first one, carries out each gesture, waits
 * until the board is quiet and compares the match with what it was before.
 */
#include "config/SystemTables.h"
#include "core/types/TutorialSource.h"
#include "match/MatchProxy.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Tutorial.h"
#include "support/robot/Board.h"
#include "support/robot/Trial.h"

namespace Game {
namespace {

using GuidedMoves = EngineTest;

// The content build sees that the first move is there; only playing shows what falls before the second.
TEST_F(GuidedMoves, AreTakenOnEverySeedAndDoNotEndTheLevel) {
    Trial::StartGame();
    Tutorial::SwitchOn();
    const auto& steps = GuideCfgManager::Instance();
    for (const auto [level, firstStep] : {std::pair{1, 9010401}, {2, 9010601}, {3, 9010701}}) {
        for (int seed = 1; seed <= 15; ++seed) {
            SCOPED_TRACE(testing::Message() << "level " << level << ", seed " << seed);
            Trial::Enter(Trial::Load(level), seed);
            // The chain ends when no row is found for nextId.
            for (auto step = steps.GetConfigByID(firstStep); step; step = steps.GetConfigByID(step->nextId)) {
                if (GestureType{step->type} == GestureType::None) continue;
                std::vector<int> at;
                for (const std::string& number : step->gesturePos) at.push_back(std::stoi(number));
                const int stepsBefore = MatchProxy::Find()->CurrentLeftSteps();
                Play::Wait(1);
                // Four numbers are a swipe from one cell to another; otherwise the first two are
                // the cell of a double tap.
                at.size() == 4 ? Board::Swipe({at[0], at[1]}, {at[2], at[3]}) : Board::DoubleTap({at[0], at[1]});
                Play::Wait(step->waitTime);
                Board::WaitUntilQuiet();
                // A gesture that the board refused would leave the count as it was.
                EXPECT_EQ(MatchProxy::Find()->CurrentLeftSteps(), stepsBefore - 1) << step->id;
                EXPECT_FALSE(MatchProxy::Find()->IsPassCurrentInstance());
            }
        }
    }
}

}  // namespace
}  // namespace Game
