/*
 * Tests the robot that plays levels: which move it chooses on a laid board, whether its games can
 * be repeated, and whether it gets through real levels. The small tests lay a picture and ask for
 * a single answer without playing on. The longer ones start the game, enter a level with a seed
 * and let the robot play it to its end, and the last suite does so for all levels, split into
 * portions.
 */
#include "support/robot/Robot.h"

#include <gmock/gmock.h>

#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "support/robot/Board.h"
#include "support/robot/Trial.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

class RobotTest : public EngineTest {};

TEST_F(RobotTest, ItPlaysForWhatTheLevelAsks) {
    struct Case {
        const char* why;
        BoardPicture board;
        const char* move;
    };
    // Each board offers a match of red in the top row, and another in the bottom row, which would stir more.
    const CellPicture two = {"rr~r~", "~~~~~", "~~~~~", "bb~b~"};
    // Cells are written row;column. Dragging 0;2 to 0;3 brings the lone red beside the pair and
    // makes "rrr".
    const char *top = "drag 0;2 to 0;3", *bottom = "drag 3;2 to 3;3";
    const Case cases[] = {
        {"nothing to win", {.pieces = two}, bottom},
        {"a colour", {.pieces = two, .targets = {{"Red", 9}}}, top},
        {"a tile, by its thick stage", {.pieces = two, .grass = {"C"}}, top},
        {"a cover", {.pieces = two, .covers = {"R"}}, top},
        {"a box beside it", {.pieces = {"rr~r~", "W~~~~", "~~~~~", "bb~b~"}, .targets = {{"WoodBox1", 1}}}, top},
        {"a lantern", {.pieces = {"rr~r~", "~~~~1", "~~~~~", "bb~b~"}, .targets = {{"LanternRed", 1}}}, top},
        {"a special to make", {.pieces = {"rr~r~", "~~r~~", "~~~~~", "bb~b~"}}, "drag 0;2 to 1;2"},
        {"a doll's way down",
         {.pieces = {"D~~~~", "rr~r~", "~~~~~", "~bb~b"}, .grid = {"", "", "", "x"}, .targets = {{"Doll", 1}}},
         "drag 1;2 to 1;3"},
        {"a blast where it hits a stone",
         {.pieces = {"~~~~~", "~~~~s", "-~~~~", "bb~b~"}, .targets = {{"Stone1", 1}}},
         "drag 1;0 to 2;0"},
    };
    // In the special's case the red from 1;2 makes four in row 0. In the last one the drag lifts
    // "-" from row 2 into row 1, where the stone lies.
    for (const auto& [why, board, move] : cases) {
        Board::Lay(board);
        EXPECT_EQ(Robot().Choose(BoardView::Look())->Text(), move) << why;
    }
}

TEST_F(RobotTest, TheSameSeedGivesTheSameGameWhateverWasPlayedBefore) {
    Trial::StartGame();
    const auto play = [](int seed) {
        Trial::Enter(SampleLevel(), seed);
        std::string game;
        Robot robot(seed);
        robot.onMove = [&](const BoardView& view, Move move) { game += view.Picture() + move.Text(); };
        // The sum takes game by reference, so it is read after PlayLevel has filled it through
        // onMove.
        return std::to_string(robot.PlayLevel().gold) + game;
    };
    const std::string first = play(1);
    // A different game in between shows that nothing of it leaks into the repeat of seed 1.
    EXPECT_NE(play(2), first);
    EXPECT_EQ(play(1), first);
}

TEST_F(RobotTest, ItGoesFromTheGardenThroughALevelWithAHelperAndHome) {
    Play::StartGame();
    Travel::ThroughLogin();
    PlayerMatchInfo::SetCurrentLevelIDByGM(23);  // it has no step limit
    PlayerPackageInfo::AddPackageItem(SampleLevel::TwinPearls, 1);
    // Counted after the gift, so that one helper fewer at the end means that the level used it.
    const int helpers = PlayerPackageInfo::GetItemCount(SampleLevel::TwinPearls);

    Robot::StartLevel({0});
    ASSERT_TRUE(Robot().PlayLevel().passed);
    Robot::GoHome();
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 24);
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(SampleLevel::TwinPearls), helpers - 1);
}

TEST_F(RobotTest, ItFindsACellThatNeverRefills) {
    const auto find = [](const BoardPicture& board) {
        Board::Lay(board);
        return FindCellThatNeverRefills(BoardView::Look());
    };
    EXPECT_EQ(find({.pieces = {"~~w", "~#.", "~#."}}), std::nullopt);
    // The cell at 2;2 has # above it and to its left. In the first picture its column is open up
    // to the top row.
    EXPECT_EQ(find({.pieces = {"~~#", "~##", "~#."}}), (Cell{2, 2}));
}

class LongLevels : public EngineTest, public testing::WithParamInterface<int> {};

// This is both the number of portions and the stride between levels, so portion 0 plays 1, 5, 9
// and portion 3 plays 4, 8, 12.
constexpr int Portions = 4;

TEST_P(LongLevels, EveryLevelIsPassedWithinTwentySeeds) {
    Trial::StartGame();
    for (int level = GetParam() + 1; level <= Trial::CountLevels(); level += Portions) {
        bool passed = false;
        // One pass is enough, so the seeds after it are not played.
        for (int seed = 1; seed <= 20 && !passed; ++seed) {
            Trial::Enter(Trial::Load(level), seed);
            passed = Robot(seed).PlayLevel().passed;
        }
        EXPECT_TRUE(passed) << "level " << level;
    }
}
INSTANTIATE_TEST_SUITE_P(, LongLevels, testing::Range(0, Portions));

}  // namespace
}  // namespace Game
