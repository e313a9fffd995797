/*
 * Lays small boards, lets them come to rest and compares where the pieces lie with what the
 * falling rules ask for. Board::Lay builds a board from letters, a gap or a Hit sets pieces
 * moving, and Settle waits for quiet before the picture is read. One test samples positions frame
 * by frame instead, and one reads the bottom row while parts of the board are still held. The last
 * places a hit at chosen moments of a fall.
 */
#include "BoardFixture.h"
#include "match/board/MatchDropController.h"

namespace Game {
namespace {

using BoardFall = BoardFixture;

// Strings are rows from the top down and '#' is a hole. In "straight", r and b over two gaps end
// in the two lowest rows, still in that order. Portals lead the first "(" to the first ")", so r#b
// arrives as r#b, while the gates turn the same row into b#r.
TEST_F(BoardFall, PiecesFindTheirWayDown) {
    const struct {
        const char* name;
        BoardPicture laid;
        CellPicture settled;
    } cases[] = {
        {"straight", {.pieces = {"r", "b", ".", "."}}, {".", ".", "r", "b"}},
        {"not through a hole", {.pieces = {"r", "#", "."}}, {"r", "#", "."}},
        {"ice falls, a rope holds", {.pieces = {"r#b", ".#."}, .covers = {"1 r"}}, {".#b", "r#."}},
        {"slanting, to the right first", {.pieces = {"wrw", ".w."}}, {"w.w", ".wr"}},
        {"slanting from under a box", {.pieces = {"r#", "bw", "w."}}, {".#", "rw", "wb"}},
        {"not into a column that fills from above",
         {.pieces = {"r.", "w."}, .grid = {" v"}, .fill = "M"},
         {"rM", "wM"}},
        {"through a portal", {.pieces = {"r#.", "b#."}, .grid = {"  )", "("}}, {".#r", ".#b"}},
        {"portals keep their order",
         {.pieces = {"r#b", "###", ".#."}, .grid = {"( (", "", ") )"}},
         {".#.", "###", "r#b"}},
        {"gates mirror it", {.pieces = {"r#b", "###", ".#."}, .grid = {"[ [", "", "] ]"}}, {".#.", "###", "b#r"}},
        {"a portal in the last row",
         {.pieces = {"#.", "##", "r#"}, .grid = {" )", "", "("}, .origin = {6, 0}},
         {"#r", "##", ".#"}},
        {"what cannot fall still comes in", {.pieces = {".", "."}, .refills = true, .fill = "w"}, {"w", "."}},
        {"a doll that is no target stays", {.pieces = {"D", "."}, .grid = {"", "x"}}, {".", "D"}},
    };
    for (const auto& [name, laid, settled] : cases) {
        SCOPED_TRACE(name);
        Board::Lay(laid);
        Settle();
        EXPECT_EQ(Board::Pieces(), settled);
    }
}

// Follows the lower of two pieces and takes the distance it covers in a frame as its speed.
TEST_F(BoardFall, GathersSpeedWithoutAHitchAndTheColumnFollowsClosely) {
    Board::Lay({.pieces = {"r", "b", ".", ".", ".", ".", ".", ".", "."}});
    const Piece follower = At({0, 0}), leader = At({1, 0});
    float speed = 0, firstSpeed = 0;
    while (!leader->IsSpring) {
        const float before = leader->Position().y;
        Play::Frames();
        // The landing frame is left out, since it belongs to the spring and could look like a loss
        // of speed.
        if (leader->IsSpring) break;
        const float now = before - leader->Position().y;
        // Speed may stay level but not drop; the small allowance absorbs float rounding.
        EXPECT_GE(now, speed - 1e-4f);
        speed = now;
        if (firstSpeed == 0) firstSpeed = now;
        // Measured in cells: 1 means the two still lie as close as at rest, and 2.1 leaves the
        // follower about one cell of delay.
        const float gap = (follower->Position().y - leader->Position().y) / MatchUtils::CellPitch;
        EXPECT_THAT(gap, testing::AllOf(testing::Ge(1), testing::Le(2.1)));
    }
    // Without this, a fall at constant speed would pass as well.
    EXPECT_GT(speed, firstSpeed * 1.2f);
}

TEST_F(BoardFall, ClosedColumnsAndCellsAndPausesHoldUntilEachIsLifted) {
    Board::Lay({.pieces = {"r#b#g", "w#w#w"}});
    MatchDropController& drop = MatchDropController::Instance();
    // Closed twice on purpose. One removal must not open the column, as the second picture below
    // shows with column 0 still empty.
    drop.AddBombEffectedColumn(0);
    drop.AddBombEffectedColumn(0);
    drop.AddDropdownIgnoreGrid(1, 2);
    const Hold::Token first = drop.StopElementDroppingDown(), second = drop.StopElementDroppingDown();
    for (const int col : {0, 2, 4}) Hit(At({1, col}));
    // A fixed wait, so that the row can be read while some columns are still held.
    const auto bottomRow = [] {
        Play::Wait(0.5);
        return Board::Pieces()[1];
    };

    first.End();
    EXPECT_EQ(bottomRow(), ".#.#.");
    // Now just column 4 is free of holds, so g falls. Column 0 is still closed once, and the cell
    // at row 1, column 2 is closed by itself.
    second.End();
    drop.RemoveBombEffectedColumn(0);
    EXPECT_EQ(bottomRow(), ".#.#g");
    drop.RemoveBombEffectedColumn(0);
    drop.RemoveDropdownIgnoreGrid(1, 2);
    EXPECT_EQ(bottomRow(), "r#b#g");
}

// The birth cell lies in row 1, below r. It has to let r pass to the bottom before M appears, and
// row 0 above it stays empty.
TEST_F(BoardFall, ABirthCellWaitsForAPieceThatIsOnItsWayIn) {
    Board::Lay({.pieces = {"r", ".", "."}, .grid = {"", "v"}, .fill = "M"});
    Settle();
    EXPECT_EQ(Board::Pieces(), (CellPicture{".", "M", "r"}));
}

TEST_F(BoardFall, ADollIsCollectedWheneverItRestsOnItsExit) {
    Board::Lay({.pieces = {"D#Drr", ".#r##"}, .grid = {"", "x x"}, .targets = {{"Doll", 5}}});
    Settle();
    EXPECT_EQ(Left("Doll"), 4);
    // The doll goes down onto its exit while the red piece goes up and completes three in row 0,
    // which makes the swap a valid move.
    Board::Swipe({0, 2}, {1, 2});
    Settle();
    EXPECT_EQ(Left("Doll"), 3);
}

TEST_F(BoardFall, AHitAtAnyMomentOfAFallLeavesTheBoardInOrder) {
    const struct {
        char piece, cover;
        const char* target;
        char remains;
    } cases[] = {
        {'r', ' ', "Blue", '.'}, {'r', ' ', "Red", '.'},  {'r', '2', "Blue", 'r'}, {'r', 'V', "Blue", 'r'},
        {'T', ' ', "Blue", 't'}, {'A', ' ', "Blue", 'A'}, {'D', ' ', "Blue", 'D'}, {'-', ' ', "Blue", '.'},
    };
    for (const auto& [letter, cover, target, remains] : cases) {
        // Early and late in a step, between two steps, and in the landing spring.
        for (const int frames : {1, 4, 5, 22}) {
            SCOPED_TRACE(fmt::format("{} under '{}' after {} frames", letter, cover, frames));
            Board::Lay({.pieces = {{letter}, "w", ".", "."}, .covers = {{cover}}, .targets = {{target, 9}}});
            // Taken before the fall, so the later hit follows the piece itself, whichever cell it
            // has reached.
            const Piece piece = At({0, 0});
            Play::Wait(0.5);
            Hit(At({1, 0}));
            // Frames are counted from the start of the fall, so each number lands in the same
            // phase in each case.
            WaitUntil([&] { return piece->IsDropping; });
            Play::Frames(frames);
            Hit(piece);
            Settle();
            EXPECT_EQ(Board::Pieces(), (CellPicture{".", ".", ".", {remains}}));
        }
    }
}

}  // namespace
}  // namespace Game
