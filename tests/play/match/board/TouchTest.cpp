/*
 * Sends finger touches to small boards and checks which of them become a swap, a selection or a
 * special going off. Boards are drawn as text, one string a row, and a Cell is row first and then
 * column, counted from 0. A test lays a board, touches it through the Board or Play helpers, and
 * then either looks at IsSwapping straight away or lets the board settle and compares the pieces
 * and the steps left. Steps are the measure of what counted: a refused or unfinished touch must
 * leave them as they were.
 */
#include "BoardFixture.h"
#include "engine/app/Screen.h"
#include "engine/input/Input.h"

namespace Game {
namespace {

using BoardTouch = BoardFixture;

// In the first case the swipe turns "rrbr" into "rrrb"; the three r go and b is left in column 3,
// for one move. The second swipes the same two cells the other way round and must end alike.
TEST_F(BoardTouch, ADragIsAMoveOnlyWhereTheRulesAllowIt) {
    const struct {
        const char* name;
        BoardPicture laid;
        Cell from, to;
        // The whole board after it has come to rest, so a refused swap shows here as the picture
        // that was laid.
        CellPicture settled;
        int movesUsed;
    } cases[] = {
        {"a match", {.pieces = {"rrbr"}}, {0, 3}, {0, 2}, {"...b"}, 1},
        {"the partner's match", {.pieces = {"rrbr"}}, {0, 2}, {0, 3}, {"...b"}, 1},
        {"two matches at once", {.pieces = {"rrbrbb"}}, {0, 2}, {0, 3}, {"......"}, 1},
        {"no match", {.pieces = {"rbgr"}}, {0, 0}, {0, 1}, {"rbgr"}, 0},
        {"across a corner", {.pieces = {"rrb#", "###r"}}, {1, 3}, {0, 2}, {"rrb#", "###r"}, 0},
        {"into an empty cell", {.pieces = {"rr.r"}}, {0, 3}, {0, 2}, {"...."}, 1},
        {"into an empty cell and back", {.pieces = {"rb.r"}}, {0, 3}, {0, 2}, {"rb.r"}, 0},
        {"against a hole", {.pieces = {"rr#r"}}, {0, 3}, {0, 2}, {"rr#r"}, 0},
        {"against a box", {.pieces = {"rrwr"}}, {0, 3}, {0, 2}, {"rrwr"}, 0},
        {"out of ice", {.pieces = {"rrbr"}, .covers = {"   1"}}, {0, 3}, {0, 2}, {"rrbr"}, 0},
        {"with a vine", {.pieces = {"rrbr"}, .covers = {"  v"}}, {0, 3}, {0, 2}, {"...b"}, 1},
        {"a special needs no match", {.pieces = {"|b"}}, {0, 0}, {0, 1}, {"b."}, 1},
        {"a colour special takes its partner's", {.pieces = {"@bgb"}}, {0, 0}, {0, 1}, {"..g."}, 1},
    };
    for (const auto& [name, laid, from, to, settled, movesUsed] : cases) {
        SCOPED_TRACE(name);
        Board::Lay(laid);
        Board::Swipe(from, to);
        Settle();
        EXPECT_EQ(Board::Pieces(), settled);
        // The picture carries the number of steps the level began with, so the difference is what
        // this one swipe cost.
        EXPECT_EQ(laid.steps - Steps(), movesUsed);
    }
}

TEST_F(BoardTouch, ASwapStartsInTheFrameInWhichTheFingerArrivesAlsoWhileOthersFall) {
    // The g in column 5 has three empty cells to fall through, which keeps the board busy while
    // the swap is made in columns 2 and 3. The last expectation proves that it was still busy.
    Board::Lay({.pieces = {"rrbr#g", "#####.", "#####.", "#####."}});
    Play::TouchDown(Board::PointOf({0, 3}));
    Play::TouchMove(Board::PointOf({0, 2}));
    EXPECT_TRUE(At({0, 3})->IsSwapping);
    EXPECT_FALSE(Flow().IsChessboardIdle());
}

TEST_F(BoardTouch, AFlickThatArrivesAndLetsGoInOneFrameIsASwap) {
    Board::Lay({.pieces = {"rrbr"}});
    Play::TouchDown(Board::PointOf({0, 3}));
    // The release goes straight to the input with no move before it, so a single frame has to
    // notice both that the finger has reached the neighbour and that it has left. This call wants
    // y the other way up from what PointOf gives, hence FlipY.
    Input::PutTouchUp(Screen::FlipY(Board::PointOf({0, 2})));
    Play::Frames(1);
    EXPECT_TRUE(At({0, 3})->IsSwapping);
}

TEST_F(BoardTouch, APressOutlastsTheBoardComingToRest) {
    Board::Lay({.pieces = {"rrbr#g", "#####."}});
    // The finger goes down while g still falls and stays down until the board is quiet. Coming to
    // rest must not forget the press, or the move that follows would have no piece to start from.
    Play::TouchDown(Board::PointOf({0, 3}));
    Board::WaitUntilQuiet();
    Play::TouchMove(Board::PointOf({0, 2}));
    EXPECT_TRUE(At({0, 3})->IsSwapping);
}

TEST_F(BoardTouch, TapsSelectAndSwap) {
    Board::Lay({.pieces = {"rrbr"}});
    // A press of 1.6 seconds is too long for a tap and selects nothing.
    Play::LongPress(Board::PointOf({0, 0}), 1.6);
    EXPECT_FALSE(Flow().SelectedElement);

    // An unhurried and unsteady hand, which drifts over the edge.
    const auto tap = [](Cell cell) {
        // The press starts 35 to the side of the centre and 35 below or above it, and ends at 55,
        // in half a second. It still counts for the cell in which it began.
        const Vec2 nearEdge = Board::PointOf(cell) + Vec2{35, -35};
        Play::Drag(nearEdge, nearEdge + Vec2{20, -20}, 0.5);
    };
    tap({0, 0});
    // Columns 0 and 2 are not neighbours, so the second tap moves the selection and swaps nothing.
    tap({0, 2});
    EXPECT_EQ(Flow().SelectedElement, At({0, 2}));
    // The selection has to outlast this pause, since the next tap on its neighbour completes the
    // swap.
    Play::Wait(2.4);
    tap({0, 3});
    Settle();
    EXPECT_EQ(Board::Pieces(), CellPicture{"...b"});
}

TEST_F(BoardTouch, ASwipeThatFallsShortOrComesBackDoesNothing) {
    // Moves the finger by a fraction of a cell to the right, then releases it a little way back.
    // With 0.4 and 0.3 it gets as far as 0.4 of a cell and lets go at 0.1.
    const auto swipe = [](Cell cell, float cells, float back) {
        const Vec2 start = Board::PointOf(cell), toNext = Board::PointOf({0, 1}) - Board::PointOf({0, 0});
        Play::TouchDown(start);
        Play::TouchMove(start + toNext * cells);
        Play::TouchUp(start + toNext * (cells - back));
    };
    Board::Lay({.pieces = {"-rbr#-#"}});
    for (const float back : {0.0f, 0.3f}) {
        // Column 5 holds a special and is swiped twice in a row: if 0.4 of a cell passed for a
        // tap, the two would make a double tap and cost a move. Having come back to 0.1 does not
        // turn it into a tap either.
        for (const Cell cell : {Cell{0, 5}, Cell{0, 5}, Cell{0, 0}, Cell{0, 1}}) swipe(cell, 0.4f, back);
        EXPECT_FALSE(Flow().SelectedElement);
    }
    Settle();
    EXPECT_EQ(Steps(), 20);

    // At 0.3 of a cell each is a tap, and the two together set the special off. The limit
    // therefore lies between 0.3 and 0.4.
    for (int click = 0; click < 2; ++click) swipe({0, 5}, 0.3f, 0);
    Settle();
    EXPECT_EQ(Steps(), 19);
}

TEST_F(BoardTouch, OnlyAQuickSecondTapSetsASpecialOff) {
    Board::Lay({.pieces = {"-#r"}});
    Board::DoubleTap({0, 2});
    Board::Tap({0, 0});
    // After this pause the next tap is a first one again, so it costs nothing; only the tap right
    // behind it completes a pair.
    Play::Wait(3.1);
    Board::Tap({0, 0});
    EXPECT_EQ(Steps(), 20);
    Board::Tap({0, 0});
    Settle();
    EXPECT_EQ(Board::Pieces(), CellPicture{".#."});
    EXPECT_EQ(Steps(), 19);
}

TEST_F(BoardTouch, EachTouchCountsWhileTheBoardComesToRest) {
    const struct {
        const char* name;
        void (*touch)();
    } cases[] = {
        {"a double tap", [] { Board::DoubleTap({1, 5}); }},
        {"two taps", [] { Board::Tap({1, 3}), Board::Tap({1, 2}); }},
        {"a swipe", [] { Board::Swipe({1, 3}, {1, 2}); }},
        {"a swipe into an empty cell", [] { Board::Swipe({1, 7}, {1, 8}); }},
        {"a double tap after a swipe", [] { Board::Swipe({1, 0}, {1, 1}), Play::Frames(4), Board::DoubleTap({1, 5}); }},
    };
    for (const auto& [name, touch] : cases) {
        // Tries the touch at nine moments, from 0 to 48 frames after the landing, because the
        // pieces pass through different states on their way to rest. Whatever the moment, the
        // touch must cost exactly one move.
        for (int frames = 0; frames <= 48; frames += 6) {
            SCOPED_TRACE(fmt::format("{}, {} frames after the landing", name, frames));
            Board::Lay({.pieces = {"rrbr#-#g###", "....#.#..gg"}});
            // The r of the top row lands in {1, 3}; its spring marks the landing from which the
            // frames are counted.
            WaitUntil([] { return At({1, 3}) && At({1, 3})->IsSpring; });
            Play::Frames(frames);
            touch();
            Settle();
            EXPECT_EQ(Steps(), 19);
        }
    }
}

TEST_F(BoardTouch, ASwipeWaitsForItsPiecesButNotForEver) {
    const struct {
        const char* name;
        void (*meanwhile)();
        bool isMade;
    } cases[] = {
        {"nothing", [] { Play::Wait(0.5); }, true},
        {"too long", [] { Play::Wait(0.7); }, false},
        {"another press", [] { Board::Tap({4, 4}); }, false},
        {"a lock",
         [] {
             // The lock ends before the piece is free again, so the swipe must be dropped when the
             // lock comes, not merely be refused while it lasts.
             const Hold::Token lock = Flow().LockPlayerInput();
             Play::Frames();
             lock.End();
         },
         false},
        {"a popup",
         [] {
             Raise(Event::Match_BuildMatchExitMediator);
             Play::Wait(0.2);
             Raise(Event::Match_CloseMatchExitMediator);
         },
         false},
        {"its partner has gone", [] { At({4, 6})->DestroyElementByForce(); }, false},
    };
    for (const auto& [name, meanwhile, isMade] : cases) {
        SCOPED_TRACE(name);
        // The origin puts the first letter of the picture at {4, 4}, so {4, 7} is the last r and
        // {4, 6} the b.
        Board::Lay({.pieces = {"rrbr"}, .origin = {4, 4}});
        const Piece piece = At({4, 7});
        piece->IsInProtectedTime = true;
        Board::Swipe({4, 7}, {4, 6});
        meanwhile();
        piece->IsInProtectedTime = false;
        Play::Frames(2);
        EXPECT_EQ(piece->IsSwapping, isMade);
    }
}

TEST_F(BoardTouch, ASelectionLastsAsLongAsItsFrame) {
    // A bounce ends it, or one tap would set the special off.
    Board::Lay({.pieces = {"-b#r", "####", "###."}, .covers = {" 1"}});
    // The right neighbour is under ice and the left one is off the board, so both swipes end in a
    // bounce.
    for (const Cell towards : {Cell{0, 1}, Cell{0, -1}}) {
        Board::Tap({0, 0});
        Board::Swipe({0, 0}, towards);
        EXPECT_FALSE(Flow().SelectedElement);
        Settle();
    }
    Board::Tap({0, 0});
    EXPECT_EQ(Steps(), 20);

    // A fall does not.
    Board::Lay({.pieces = {"-", "w", "."}});
    Board::Tap({0, 0});
    // The hit clears the box, and the special falls from row 0 to row 2. The tap there has to
    // count as the second one on the same piece.
    Hit(At({1, 0}));
    WaitUntil([] { return At({2, 0}) && At({2, 0})->IsSpring; });
    Board::Tap({2, 0});
    Settle();
    EXPECT_EQ(Steps(), 19);
}

TEST_F(BoardTouch, ABounceDuringABounceEndsAtRest) {
    Board::Lay({.pieces = {"r#"}});
    // A hole, the side of the board and its lower edge all refuse the piece, and each swipe comes
    // only four frames after the last, in the middle of its bounce.
    for (const Cell towards : {Cell{0, 1}, Cell{0, -1}, Cell{1, 0}}) {
        Board::Swipe({0, 0}, towards);
        Play::Frames(4);
        EXPECT_FALSE(At({0, 0})->IsAtRest());
    }
    Settle();
}

TEST_F(BoardTouch, ALockStopsADragThatHasBegunAndEachOwnerLiftsOnlyItsOwn) {
    Board::Lay({.pieces = {"rrbr"}});
    const Own<Object> tutorial = MakeOwn<Object>();
    Play::TouchDown(Board::PointOf({0, 3}));
    Flow().SetLockPlayerInputState(tutorial, true);
    // Takes a second lock and ends it at once. This must not lift the tutorial's lock, so the drag
    // that began before both of them still makes no swap.
    Flow().LockPlayerInput().End();
    Play::TouchMove(Board::PointOf({0, 2}));
    Play::TouchUp(Board::PointOf({0, 2}));
    EXPECT_FALSE(At({0, 3})->IsSwapping);

    Flow().SetLockPlayerInputState(tutorial, false);
    Board::Swipe({0, 3}, {0, 2});
    EXPECT_TRUE(At({0, 3})->IsSwapping);
}

TEST_F(BoardTouch, APieceRememberedFromATapIsNotSwappedThroughAPopup) {
    Board::Lay({.pieces = {"rrbr"}, .origin = {4, 4}});
    Board::Tap({4, 7});
    Raise(Event::Match_BuildMatchExitMediator);
    Play::Wait(0.3);
    // The selected piece is next to this cell, so without the popup this press could complete a
    // swap with it.
    Play::TouchDown(Board::PointOf({4, 6}));
    EXPECT_FALSE(At({4, 7})->IsSwapping);
}

}  // namespace
}  // namespace Game
