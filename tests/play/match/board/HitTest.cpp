/*
 * Hits pieces directly, by matches and by specials, and checks what each hit takes away, what it
 * spares and what it counts. Most tests lay a board, strike or swipe, call Settle, and then
 * compare the pictures of pieces, covers and grass along with the targets still left. Others act
 * before the board is at rest, to catch a piece in flight or in the middle of a swap. The last two
 * look at the report sent on leaving a level and at animations that do not exist.
 */
#include "BoardFixture.h"
#include "core/types/TaskProgress.h"
#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "match/board/MatchController.h"
#include "match/level/MatchMediator.h"

namespace Game {
namespace {

using BoardHit = BoardFixture;

// A cover or a tougher stage takes the hit for what lies below it: r under cover 3 on grass goes
// r2c, r1c, rc. The last hit then takes the plain piece and the thin grass together. The snail A
// is not changed at all.
TEST_F(BoardHit, EachHitTakesOneStage) {
    const struct {
        BoardPicture laid;
        /// Piece, cover and grass after each hit.
        Lines stages;
    } cases[] = {
        {{.pieces = {"W"}}, {"w", "."}},
        {{.pieces = {"S"}, .grass = {"c"}}, {"sc", ".c", "."}},
        {{.pieces = {"r"}, .grass = {"C"}}, {".c", "."}},
        {{.pieces = {"r"}, .grass = {"c"}, .covers = {"3"}}, {"r2c", "r1c", "rc", "."}},
        {{.pieces = {"r"}, .covers = {"R"}}, {"rr", "r", "."}},
        {{.pieces = {"*"}, .covers = {"V"}}, {"*v", "*", "."}},
        {{.pieces = {"A"}}, {"A"}},
    };
    for (const auto& [laid, stages] : cases) {
        Board::Lay(laid);
        for (const std::string& stage : stages) {
            MatchDestroyController::Instance().ReleaseElement(At({0, 0}), 0, 0, false, false);
            Settle();
            // The three pictures are joined into one string, where a missing cover or grass adds
            // nothing, so "sc" is piece s on grass c.
            EXPECT_EQ(Board::Pieces()[0] + Board::Covers()[0] + Board::Grass()[0], stage) << laid.pieces[0];
        }
    }
}

// The swipe lines up three r in row 1. Each W beside them loses one stage, C is broken and
// counted, and the stone s stays as it was.
TEST_F(BoardHit, AMatchHitsEachNeighbourOnceButNoStone) {
    Board::Lay({.pieces = {"WsC#", "rr~r", "#W##"}, .targets = {{"China", 2}, {"Red", 9}}});
    Board::Swipe({1, 3}, {1, 2});
    Settle();
    EXPECT_EQ(Board::Pieces(), (CellPicture{"ws.#", "...~", "#w##"}));
    EXPECT_EQ(Left("China"), 1);
    EXPECT_EQ(Left("Red"), 6);
}

TEST_F(BoardHit, ATargetSetsOffWhereItLayAndLandsOnItsIconInEveryWindow) {
    for (const Vec2 size : {Vec2{1440, 1080}, Vec2{1920, 1080}, Vec2{2520, 1080}}) {
        Screen::SetSize(size);
        Board::Lay({.pieces = {"r"}, .targets = {{"Blue", 9}, {"Red", 9}}, .origin = {6, 9}});
        const Piece piece = At({6, 9});
        // Asks the piece for its place at each call, so the same lambda serves the start and the
        // whole flight.
        const auto onScreen = [&] { return CameraStack::UICamera()->WorldToScreen(piece->Position()); };
        Hit(piece);
        Vec2 place = onScreen();
        // The two points count their height from opposite edges of the screen, hence the flip. No
        // frame has run since the hit, so this is the very start of the flight.
        EXPECT_LT((Screen::FlipY(place) - Board::PointOf({6, 9})).Length(), 0.1f);
        // The handle turns empty when the piece is gone, which ends the loop and leaves the last
        // place at which it was seen.
        for (; piece; Play::Frames()) place = onScreen();
        EXPECT_LT((place - MatchMediator::Find()->GetCollectionWorldPosition(ElementIdOf("Red")).XY()).Length(), 0.1f);
        EXPECT_EQ(Left("Red"), 8);
    }
}

TEST_F(BoardHit, ThickLeavesScatterOverTheFreeCells) {
    // In the first row three free cells can take leaves, the struck one included, and each gets
    // some. The second has six such cells, yet no more than four leaves appear.
    for (const auto& [pieces, leaves] : {std::pair{"~P#r~~", 3}, {"~P#r~~~~~", 4}}) {
        Board::Lay({.pieces = {pieces}, .grass = {"c  3"}, .targets = {{"Leaves3", 2}}});
        Hit(At({0, 3}));
        EXPECT_EQ(Left("Leaves3"), 1);
        Settle();
        const std::string grass = Board::Grass()[0];
        // Neither the pond, the hole nor the grass beyond them receives a leaf.
        EXPECT_EQ(grass.substr(0, 3), "c  ");
        EXPECT_EQ(std::ranges::count(grass, '2'), leaves);
    }
}

TEST_F(BoardHit, APondSendsAFishForEachHit) {
    Board::Lay({.pieces = {"P"}, .targets = {{"Pond", 5}}});
    // Two hits without a frame between them must count as two: 5 becomes 3, and the pond itself
    // remains.
    Hit(At({0, 0}));
    Hit(At({0, 0}));
    Settle();
    EXPECT_EQ(Left("Pond"), 3);
    EXPECT_EQ(Board::Pieces(), CellPicture{"P"});
}

TEST_F(BoardHit, ALanternIsWornDownFromAfarAndLeavesItsCell) {
    // Runs without and with a cover on the lantern; the cover must not keep it from being worn
    // down.
    for (const char* cover : {"", "2"}) {
        Board::Lay({.pieces = {"1~#rr~r#3"}, .covers = {cover}, .targets = {{"LanternRed", 2}}});
        // Three red pieces are about to be cleared, so one match is enough to finish this lantern.
        // The one at column 8 keeps its 12, as red does not concern it.
        At({0, 0})->LifeCount = 3;
        Board::Swipe({0, 6}, {0, 5});
        Settle();
        EXPECT_EQ(Board::Pieces(), CellPicture{"..#...~#3"});
        EXPECT_EQ(At({0, 8})->LifeCount, 12);
        EXPECT_EQ(Left("LanternRed"), 1);
    }
}

// The pair "aA" becomes "Aa" after one turn. Two moves turn it twice and give "aA" again, which
// looks the same as the case without a step limit, where no turn happens.
TEST_F(BoardHit, SnailsTurnOnceAfterEachMoveWhereMovesAreCounted) {
    const struct {
        const char* name;
        BoardPicture laid;
        std::vector<Cell> swiped;  ///< each to its left
        std::string turned;
    } cases[] = {
        {"a match", {.pieces = {"aA", "", "rr~r"}}, {{2, 3}}, "Aa"},
        {"without a limit", {.pieces = {"aA", "", "rr~r"}, .steps = 0}, {{2, 3}}, "aA"},
        {"the moved piece keeps its place", {.pieces = {"aA", "", "rr~r"}, .covers = {"", "", "   v"}}, {{2, 3}}, "Aa"},
        {"cross and row", {.pieces = {"aA", "", "-+~~~~~~C"}, .targets = {{"China", 9}}}, {{2, 1}}, "Aa"},
        {"cross and big", {.pieces = {"aA", "", "*+~~~~~~C"}, .targets = {{"China", 9}}}, {{2, 1}}, "Aa"},
        {"two moves at once", {.pieces = {"aA", "", "rr~r#bb~b"}}, {{2, 3}, {2, 8}}, "aA"},
    };
    // Taken by value, because the covers of each layout are changed below.
    for (auto [name, laid, swiped, turned] : cases) {
        SCOPED_TRACE(name);
        // Some cases name no covers, so the rows must exist before the first is written. Rows
        // already given, such as the vine in row 2, are kept.
        laid.covers.resize(3);
        laid.covers[0] = "1";
        Board::Lay(laid);
        Play::Wait(1);  // the specials are born
        for (const Cell from : swiped) Board::Swipe(from, from + Cell{0, -1});
        Settle();
        EXPECT_EQ(Board::Pieces()[0].substr(0, 2), turned);
        // The first snail lies under a cover, and turning must not make it free to swap.
        EXPECT_FALSE(At({0, 0})->CanSwap);
    }
}

// Column 0 and row 2 are made red and meet at the covered corner, where the special is born. The
// match takes one layer off the cover: V leaves v, 3 leaves 2, and v leaves nothing.
TEST_F(BoardHit, ASpecialBornOnACoveredPieceTakesWhatIsLeftOfTheCover) {
    for (const auto& [cover, left] : {std::pair{"v", ""}, {"V", "v"}, {"3", "2"}, {"R", "r"}}) {
        Board::Lay({.pieces = {"b", "r", "rrb"}, .covers = {"", "", cover}});
        At({0, 0})->ResetElementProperty(ElementType::Red);  // no layout has three in a line
        At({2, 2})->ResetElementProperty(ElementType::Red);
        // No swipe has been made, so the check that finds the match is called by hand.
        Flow().OnCallCheckGameProgress();
        Settle();
        EXPECT_EQ(Board::Pieces()[2], "*..");
        EXPECT_EQ(Board::Covers()[2], left);
    }
}

// The swipe makes four in a row and a '|' at column 2. The r at column 0 loses one layer of vine
// instead of itself, and the '~' that went up slides down into column 3.
TEST_F(BoardHit, AGatheredPieceThatItsVineSavesReturnsToItsCell) {
    Board::Lay({.pieces = {"##r#", "rr~r"}, .covers = {"", "V"}});
    Board::Swipe({0, 2}, {1, 2});
    Settle();
    EXPECT_EQ(Board::Pieces()[1], "r.|~");
    EXPECT_EQ(Board::Covers()[1], "v");
}

TEST_F(BoardHit, WhenAPieceIsHitInMidSwapItsPartnerSettles) {
    for (const char* target : {"Mirror", "Red"}) {
        // Swipes from either side, so the struck piece is once the one that is dragged and once
        // the one that gives way.
        for (const auto& [from, to] : {std::pair<Cell, Cell>{{0, 0}, {0, 1}}, {{0, 1}, {0, 0}}}) {
            Board::Lay({.pieces = {"Mb"}, .targets = {{target, 9}}});
            const Piece mirror = At({0, 0});
            Board::Swipe(from, to);
            // Without a swap under way the hit would prove nothing.
            ASSERT_TRUE(mirror->IsSwapping);
            MatchDestroyController::Instance().ReleaseElement(mirror);
            Settle();
            EXPECT_EQ(Board::Pieces(), CellPicture{"b."});
        }
    }
}

TEST_F(BoardHit, WhatWasRemovedAndMadeIsReportedOnceOnLeaving) {
    std::map<RoomTaskType, std::map<int, int>> reported;
    EventCenter::Instance().AddEventListener(
        Event::Task_RoomTaskProgressUpdate, Bind(scope_, [&](RoomTaskType type, const IRTEventContext& context) {
            // emplace refuses a key it already holds, so a second report of the same type fails
            // here.
            EXPECT_TRUE(
                reported.emplace(type, dynamic_cast<const RTRemoveOrCombine&>(context).TotalRemoverOrCombineItems)
                    .second);
        }));
    Board::Lay({.pieces = {"##r#", "rr~r"}, .covers = {"", "1"}});
    Board::Swipe({0, 2}, {1, 2});
    Settle();
    Travel::ToMain();
    using Counts = std::map<int, int>;
    // Of the four reds the covered one survives. The other three count as removed, including the
    // one that became the column special.
    EXPECT_EQ(reported[RoomTaskType::Remove], (Counts{{ElementIdOf("Red"), 3}}));
    EXPECT_EQ(reported[RoomTaskType::Combine], (Counts{{ElementIdOf("CombineWholeColumn"), 1}}));
}

// Anything that waits for an animation's end would hang if a missing one never called back, so
// both calls given the callback must run it and return a length of 0.
TEST_F(BoardHit, MissingContentCountsAsEndedAtOnce) {
    Board::Lay({.pieces = {"-"}});
    int ended = 0;
    const auto count = Bind(scope_, [&] { ++ended; });
    EXPECT_EQ(MatchController::PlaySkeletonAnimation(ElementParticlePath("SnailSubstitude"), "dance", {}, {}, count),
              0);
    EXPECT_EQ(At({0, 0})->PlayCombineElementBombAnimation("dance"), 0);
    EXPECT_EQ(TakeMessages("dance"), 2);
    EXPECT_EQ(MatchController::PlaySkeletonAnimation(ElementParticlePath("Nowhere"), "idle", {}, {}, count), 0);
    EXPECT_EQ(TakeMessages("Nowhere"), 1);
    EXPECT_EQ(ended, 2);
}

}  // namespace
}  // namespace Game
