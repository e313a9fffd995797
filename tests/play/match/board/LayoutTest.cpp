/*
 * Builds boards and checks what stands before play begins: the frame parts, the letters chosen for
 * random cells, and the place and scale of board, cameras and backdrop. Further tests disturb a
 * built board with shakes, a rebuild or a departure in the middle of a blast, and compare the
 * state before and after. Lay does the building, so a new window size is set before it where the
 * layout should follow, and after it where a running level should adapt.
 */
#include <map>

#include "BoardFixture.h"
#include "engine/app/Screen.h"
#include "engine/base/Random.h"
#include "engine/scene/CameraStack.h"
#include "match/MatchInput.h"
#include "support/driver/Census.h"

namespace Game {
namespace {

using BoardLayout = BoardFixture;
// Each ':' is a cell whose piece is drawn from the fill letters.
const CellPicture Full(MAX_ROW, std::string(MAX_COL, ':'));

// Counts the children of one mount by name, so that a frame can be compared as a whole and an
// unexpected part shows up too.
std::map<std::string, int> PartsBelow(std::string_view mount) {
    std::map<std::string, int> counts;
    for (const auto& part : MatchContext::Instance().GridNode->Child(mount)->Children()) ++counts[part->Name()];
    return counts;
}

TEST_F(BoardLayout, FramesAnyShape) {
    using Parts = std::map<std::string, int>;
    Board::Lay({.pieces = Full});
    EXPECT_EQ(PartsBelow("Chessboard"), (Parts{{"Corner1", 1},
                                               {"Corner2", 1},
                                               {"Corner3", 1},
                                               {"Corner4", 1},
                                               {"Line1", 11},
                                               {"Line2", 11},
                                               {"Line3", 8},
                                               {"Line4", 8},
                                               {"Square", 88}}));
    EXPECT_EQ(PartsBelow("Intersect"), (Parts{{"DeepColorGrid", 54}}));

    // Four single cells around a hole have 16 corners between them. At the four points where two
    // cells touch, one diagonal part stands for two corners, which leaves 8 plain ones.
    Board::Lay({.pieces = {"#w#", "w#w", "#w#"}});
    EXPECT_EQ(
        PartsBelow("Chessboard"),
        (Parts{{"Corner1", 2}, {"Corner2", 2}, {"Corner3", 2}, {"Corner4", 2}, {"Diagonal1", 2}, {"Diagonal2", 2}}));
    EXPECT_EQ(PartsBelow("Intersect"), (Parts{{"DeepColorGrid", 4}, {"HollowOutGrid", 1}}));
}

// Settle would clear any match, so an unchanged picture shows there was none. Ten rounds are
// played because the letters differ from one to the next.
TEST_F(BoardLayout, RandomCellsMakeNoMatch) {
    for (int round = 0; round < 10; ++round) {
        Board::Lay({.pieces = Full, .fill = "bgry"});
        const CellPicture first = Board::Pieces();
        Settle();
        EXPECT_EQ(Board::Pieces(), first);
    }
}

// The fill offers almost nothing but r, so a cell that gives way shows as b. A random cell yields
// before the laid ones, as "r:r" becomes "rbr", and a square of four counts as a match too.
TEST_F(BoardLayout, ALayoutThatWouldMatchGivesWayAtItsWeakestCell) {
    const struct {
        CellPicture laid, built;
    } cases[] = {
        {{"rrr"}, {"brr"}},
        {{"r", "r", "r"}, {"b", "r", "r"}},
        {{"rr", "rr"}, {"br", "rr"}},
        {{"r:r"}, {"rbr"}},
    };
    for (const auto& [laid, built] : cases) {
        Board::Lay({.pieces = laid, .fill = "rrrrrrrrrb"});
        EXPECT_EQ(Board::Pieces(), built);
    }
}

TEST_F(BoardLayout, TheBoardIsCentredAndFitsANarrowWindow) {
    Board::Lay({.pieces = Full});
    EXPECT_NEAR(At({0, 0})->Position().x, -4.84, 1e-4);
    EXPECT_NEAR((Board::PointOf({4, 1}) - Board::PointOf({4, 0})).x, 104, 0.1);

    Screen::SetSize({1440, 1080});
    Board::Lay({.pieces = CellPicture(8, std::string(11, ':'))});
    // Column 5 is the middle one of eleven, so it must lie at 0.
    EXPECT_NEAR(At({0, 5})->Position().x, 0, 1e-4);
    // Both cameras need the same view, or what they draw would not line up.
    for (const Ref<Camera>& camera : {CameraStack::Main(), Flow().TopCamera}) {
        EXPECT_FLOAT_EQ(camera->HalfHeight(), 6);
        EXPECT_FLOAT_EQ(camera->Owner().Position().y, 0.45f);
    }

    const Ref<SceneObject> backdrop = MatchContext::Instance().BackgroundNode->ChildAt(0);
    EXPECT_FLOAT_EQ(backdrop->LocalScale().y, 1.5f);
    // The backdrop grows as the window narrows: at 4:3 its scale is 1.5 and at 1:1 it is 2, the
    // same product with the width ratio.
    Screen::SetSize({1080, 1080});  // in mid-level
    Play::Frames(1);
    EXPECT_FLOAT_EQ(backdrop->LocalScale().y, 2);
}

TEST_F(BoardLayout, TheCameraEndsAtRestAfterShakesOnTopOfEachOther) {
    Board::Lay({.pieces = {"~~"}});
    // Read before the first shake. A shake that took the shifted place of the one before as its
    // own rest would end somewhere else.
    const Vec3 rest = CameraStack::Main()->Owner().Position();
    for (const auto strength : {ShakeStrengthType::Normally, ShakeStrengthType::Heavily, ShakeStrengthType::Slightly}) {
        MatchInput::Instance()->ShakeCamera(strength);
        Play::Wait(0.2);
        EXPECT_NE(CameraStack::Main()->Owner().Position(), rest);
    }
    Play::Wait(0.5);
    EXPECT_EQ(CameraStack::Main()->Owner().Position(), rest);
}

// The letters read the same after the rebuild, so the handles tell what happened: the iced piece
// was replaced and its cover went with it, while the roped one is still the same object.
TEST_F(BoardLayout, ARebuildTakesCoversAlongAndSparesWhatCannotFall) {
    Board::Lay({.pieces = {"rbgy1"}, .covers = {"2Vr"}});
    const Piece iced = At({0, 0}), roped = At({0, 2});
    MatchContext::Instance().ResetChessboardByRewashing();
    Settle();
    EXPECT_FALSE(iced);
    EXPECT_TRUE(roped);
    EXPECT_EQ(Board::Pieces(), CellPicture{"rbgy1"});
    EXPECT_EQ(Board::Covers(), CellPicture{"  r"});
    EXPECT_EQ(MatchContext::Instance().Covers().size(), 1u);
}

TEST_F(BoardLayout, LeavingInMidBlastLeavesNothingBehind) {
    const auto playAndLeave = [] {
        // The same seed gives each run the same board and blasts, so the counts can be compared.
        Random::SeedRun(1);
        Board::Lay({.pieces = {"::::::", "::*@::", "::Y:::", ":::1::"},
                    .grass = {"444444"},
                    .refills = true,
                    .targets = {{"Red", 99}}});
        Board::Swipe({1, 2}, {1, 3});
        Play::Wait(0.5);
        Board::DoubleTap({2, 2});
        Play::Wait(2);
        // Guards the point of the test, since a board already at rest would leave nothing to clean
        // up. A failure here returns from the lambda alone.
        ASSERT_FALSE(Flow().IsBoardQuiet());
        Travel::ToMain();
        Play::Wait(60);  // each of the garden's sounds has played
    };
    playAndLeave();
    playAndLeave();  // only now has each scene kept what a return to it loads
    const Census before = Census::Take();
    playAndLeave();
    Census after = Census::Take();
    after.counts.erase("sound sources");  // a pool, as large as the most that ever sounded at once
    EXPECT_EQ(after.GrowthSince(before), "");

    // A level played afterwards must still work, which counts alone would not show.
    Board::Lay({.pieces = {"rr~r"}});
    Board::Swipe({0, 3}, {0, 2});
    Settle();
    EXPECT_EQ(Board::Pieces(), CellPicture{"...~"});
}

}  // namespace
}  // namespace Game
