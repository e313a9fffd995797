/*
 * Gives the popup tests a tiny board and short steps for their touches. Load prepares a level,
 * OpenInfo brings up its popup and PressStart goes in; Start does all three in that order. From
 * there a test either wastes the step or makes the winning move, and reads the balances against
 * those at its beginning.
 */
#pragma once

#include "LevelFixture.h"
#include "core/scenes/SceneController.h"
#include "support/driver/StandIns.h"
#include "support/robot/Board.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game {

/// Goes through the popups by touches, on a board with two moves of which the second passes the level.
class PopupsFixture : public LevelFixture {
protected:
    using enum ResourceType;

    /// Levels without a tutorial; the hard one gives clothes.
    static constexpr int PlainLevel = 14, HardLevel = 12;

    static void Load(int levelId = PlainLevel, int steps = 1) {
        PlayerBaseInfo::SetUserEvaluated(true);  // or the rating prompt waits at home
        PlayerMatchInfo::SetCurrentLevelIDByGM(levelId);
        // Sliding the lone r next to the other two makes the three reds that are asked for. The
        // same move in the top row matches the b pieces and merely costs a step.
        const BoardPicture board{
            .pieces = {"bb~b~", "~~~~~", "~~~~~", "~~~~~", "rr~r~"}, .targets = {{"Red", 3}}, .steps = steps};
        Level().SetLevel(levelId, board.Level());
    }
    static void OpenInfo() {
        Play::WaitFor("m_levelBtn");
        Play::Wait(1);
        Play::Press("m_levelBtn");
        Play::Wait(0.7);
    }
    static void Press(std::string_view path) {
        Play::Press(path);
        Play::Wait(0.7);
    }
    static void PressStart() {
        Play::Press("m_startBtn");
        Travel::WaitForDoors();
    }
    static void Start(int levelId = PlainLevel, int steps = 1) {
        Load(levelId, steps);
        OpenInfo();
        PressStart();
    }

    // Needs a level with one step left, or the offer that it waits for doesn't come.
    static void WasteTheStep() {
        Board::Swipe({0, 3}, {0, 2});
        Play::WaitFor("MatchBuyStepsMediator");
        Play::Wait(0.5);
    }
    static void MakeTheWinningMove() { Board::Swipe({4, 3}, {4, 2}); }
    static void WaitForGold() { Play::WaitFor("tapHint"); }
    static void Collect() { Play::Press("m_clickAreaGraph"); }
    static void TapBeside() { Play::Tap({30, 1050}); }

    static bool IsHome() { return SceneController::Instance()->CurrentSceneName == "Main"; }
    static bool Shows(const std::string& text) { return std::ranges::count(Play::Texts(), text) > 0; }
    int Gained(ResourceType resource) const { return Balance(resource) - before_.at(static_cast<int>(resource)); }

private:
    // A copy made after the base fixture has passed the login, so Gained counts from the start of
    // the test.
    const PlayerResourceInfo::ResourceMap before_ = PlayerResourceInfo::PlayerResourceDict();
};

}  // namespace Game
