/*
 * Sets specials off, alone and in pairs, and compares the cells they take with drawn boards; it
 * also follows the flights of cranes and the butterfly. A test lays a board, starts the blast by a
 * double tap, a swipe or a direct call to Bombs(), lets it finish and reads the pieces back.
 * Stones, drawn as 's', serve as filler that shows the shape of a blast. Counters from Count are
 * held by reference, so they go on rising as events are raised after the line that fetched them.
 */
#include "match/specials/flights/FlightPaths.h"
#include "play/match/specials/SpecialsFixture.h"
#include "support/driver/Census.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

using Blasts = SpecialsTest;

// clang-format off
/// A board of stones after a blast. Before it, the cells with other letters than 's' and '.' held what they show: one
/// special to tap, or two of which the second is swapped onto the first, and the vase that cranes go for.
const std::pair<const char*, CellPicture> Craters[] = {
    {"cross",
     {"ss.sss",
      "s.+.ss",
      "ss.ssC"}},
    {"cross in a corner",
     {"+.ss",
      ".ssC"}},
    {"row",
     {"ssssssssssss",
      "...-........",
      "ssssssssssss"}},
    {"row from the edge of an odd board",
     {"-..........",
      "sssssssssss"}},
    {"column", {"s.s", "s.s", "s.s", "s.s", "s.s", "s.s", "s|s", "s.s", "s.s"}},
    {"big",
     {"sssssss",
      "ss...ss",
      "s.....s",
      "s..*..s",
      "s.....s",
      "ss...ss",
      "sssssss"}},
    {"Yurbel",
     {"sssssssss",
      "sss...sss",
      "ss.....ss",
      "s.......s",
      "s...Y...s",
      "s.......s",
      "ss.....ss",
      "sss...sss",
      "sssssssss"}},
    {"colour, with no colour to take", {"s@s"}},
    {"cross and cross",
     {"s.sss",
      ".++ss",
      "s.ssC"}},
    {"cross and row",
     {"s.ssss",
      ".+-sss",
      "s.ssss",
      "....C."}},
    {"column and cross",
     {"s.ss.s",
      ".|+s.s",
      "s.ss.s",
      "ssssCs"}},
    {"cross and big",
     {"s.ssss...s",
      ".+*ss.....",
      "s.sss..C..",
      "sssss.....",
      "ssssss...s"}},
    {"wholes swapped along a row",
     {"ss..ss",
      "..--..",
      "ss..ss",
      "ss..ss"}},
    {"wholes swapped along a column",
     {"ss.sss",
      "..|...",
      "..-...",
      "ss.sss"}},
    {"whole and big",
     {"ss...ss",
      ".......",
      "...|*..",
      ".......",
      "ss...ss"}},
    {"big and whole in a corner",
     {"*-...",
      ".....",
      "..sss"}},
    {"big and big",
     {"ssss...ssss",
      "sss.....sss",
      "ss.......ss",
      "s.........s",
      "s....**...s",
      "s.........s",
      "ss.......ss",
      "sss.....sss",
      "ssss...ssss"}},
    {"colour and big, with no colour to take", {"s@*s"}},
    {"colour and colour",
     {"............",
      "@@..........",
      "............"}},
};
// clang-format on

TEST_F(Blasts, EachSpecialAndPairTakesItsCellsForOneMove) {
    for (const auto& [name, crater] : Craters) {
        SCOPED_TRACE(name);
        // Both boards come from the one drawing. For "+.ss" over ".ssC" the board laid is "+sss"
        // over "sssC", and "..ss" over ".ss." must be left: the special, the stones it hits and
        // the vase are gone.
        CellPicture before = crater, after = crater;
        std::vector<Cell> specials;
        for (int row = 0; row < std::ssize(crater); ++row) {
            for (int col = 0; col < std::ssize(crater[row]); ++col) {
                const char letter = crater[row][col];
                if (letter == '.') before[row][col] = 's';
                if (letter != 's') after[row][col] = '.';
                // Specials are gathered row by row from the left, so the first is the upper or the
                // left one of a pair.
                if (std::string_view("s.C").find(letter) == std::string_view::npos) specials.push_back({row, col});
            }
        }
        // The boards hold at most one vase, so a target of 99 cannot be met and the level does not
        // end before the board is compared.
        Lay({.pieces = before, .targets = {{"China", 99}}, .steps = 5});
        // A pair goes off where the first special stands, since the second is swiped onto it. The
        // craters are drawn around that cell.
        specials.size() == 1 ? Board::DoubleTap(specials[0]) : Board::Swipe(specials[1], specials[0]);
        Finish();
        EXPECT_EQ(Board::Pieces(), after);
        EXPECT_EQ(MatchProxy::Find()->CurrentLeftSteps(), 4);
    }
}

TEST_F(Blasts, TwoCrossesHitTheirRingTwice) {
    // The thick box in column 0 needs two hits and stands beside the cell where the pair meets, so
    // it disappears only if both crosses hit the ring. The stone in column 3 is outside the ring,
    // and the vase is taken by flight.
    Lay({.pieces = {"W++sC"}, .targets = {{"China", 99}}});
    Board::Swipe({0, 2}, {0, 1});
    Finish();
    EXPECT_EQ(Board::Pieces(), CellPicture{"...s."});
}

TEST_F(Blasts, TheColourSpecialTakesItsPartnersColourWithWhatAMatchWouldHit) {
    // The swap with r takes the r in columns 1, 5, 7 and 11. The box in column 6 lies between two
    // of them and gets both of its hits. The r in column 9 is under ice of two layers, so it loses
    // one layer and stays.
    Lay({.pieces = {"@rsgsrWrsrsr"}, .covers = {"         2"}});
    Board::Swipe({0, 0}, {0, 1});
    Finish();
    EXPECT_EQ(Board::Pieces(), CellPicture{"..sgs...srs."});  // the thick box lay beside two of them
    EXPECT_EQ(Board::Covers(), CellPicture{"         1"});
}

TEST_F(Blasts, AColourPairTurnsEveryPieceOfTheColourIntoThePartner) {
    // The r in columns 3 and 7 of the top row and the covered one in column 5 of the bottom row
    // each become a column special, so exactly these three columns are emptied. The pair itself
    // takes no more than its own two cells.
    Lay({.pieces = {"@|srsssr", "ssssssss", "sssssrss"}, .covers = {"", "", "     R"}});
    Board::Swipe({0, 1}, {0, 0});
    Finish();
    EXPECT_EQ(Board::Pieces(), (CellPicture{"..s.s.s.", "sss.s.s.", "sss.s.s."}));
}

TEST_F(Blasts, NothingFallsUntilTheLastColourBlastHasEnded) {
    Lay({.pieces = {"gsssg", "@rsr@", "bsssb"}});
    const Piece first = At({1, 0}), second = At({1, 4}), above = At({0, 0});
    Bombs().Bomb(first, ElementType::Red);
    Play::Wait(0.8);
    Bombs().Bomb(second, ElementType::Blue);
    // The handle turns false once its piece has been destroyed. The second blast starts 0.8
    // seconds after the first, so it is the later of the two to end.
    Play::WaitUntil("the second one's end", [&] { return !second; });
    // The g above the first special has to hang in row 0 until now. Were it to fall when the first
    // blast ended, pieces would move under the second.
    EXPECT_EQ(above->GetCell(), (Cell{0, 0}));
    Finish();
    // Red and blue are gone and both g have dropped to the bottom row, the one on the right
    // through the cell of the second special.
    EXPECT_EQ(Board::Pieces(), (CellPicture{".sss.", "..s..", "gsssg"}));
}

TEST_F(Blasts, AYurbelSendsThreeFlowersThatBlowUp) {
    // Four coloured pieces stand far from the corner, one more than there are flowers, so one of
    // them must be spared.
    Lay({.pieces = {"Yssssssrssss", "ssssssssssss", "ssssssssssss", "ssssssssssss", "ssssssssssss", "ssssssssssss",
                    "ssssssssssss", "ssssssssssss", "gssssbsssssy"}});
    Board::DoubleTap({0, 0});
    Play::WaitUntil("the flowers", [] { return Bombs().CraneFlyingNum > 0; });
    EXPECT_EQ(Bombs().CraneFlyingNum, 3);
    Finish();
    // These stones lie two rows from the four coloured pieces and out of reach of the Yurbel's own
    // blast. An empty one shows that a flower blew up nearby and did more than take its target;
    // adding up the negations counts the empty cells.
    const int blasted = !At({2, 7}) + !At({6, 0}) + !At({6, 5}) + !At({6, 11});
    EXPECT_EQ(blasted, 3);
}

TEST_F(Blasts, ALanternTakesItsNeighboursWithItsLastLife) {
    Lay({.pieces = {"s|sss", "s1sss", "sssss", "sssss"}, .targets = {{"LanternRed", 2}}});
    // With one life left, the hit from the column blast is the last. The lantern then clears the
    // ring around it, which takes columns 0 to 2 of the first three rows, while the column blast
    // also takes {3, 1}.
    At({1, 1})->LifeCount = 1;
    Board::DoubleTap({0, 1});
    Finish();
    EXPECT_EQ(Board::Pieces(), (CellPicture{"...ss", "...ss", "...ss", "s.sss"}));
    EXPECT_EQ(MatchProxy::Find()->CurrentCollectionDict().begin()->second, 1);
}

TEST_F(Blasts, WhatOutlivesABlastOrIsOnlyKnockedBackComesToRestAgain) {
    // The blast reaches two cells along the row, so the piece in column 3 is merely pushed. D
    // falls a row unharmed, A is hit, turns into a and falls, and the covered special loses one
    // layer and does not go off.
    Lay({.pieces = {"*DA~", "|ss~"}, .covers = {"", "V"}});
    const Piece outer = At({0, 3});
    Board::DoubleTap({0, 0});
    Play::WaitUntil("the outer ring", [&] { return outer->IsBePushed; });
    Finish();
    EXPECT_EQ(Board::Pieces(), (CellPicture{"...~", "|Da~"}));
    EXPECT_EQ(Board::Covers(), (CellPicture{"", "v"}));
}

TEST_F(Blasts, ASpecialThatIsHitAnywhereInItsFallGoesOffOnce) {
    // Hits the special at twelve moments, two frames apart, beginning before it has moved.
    for (int frames = 0; frames < 24; frames += 2) {
        SCOPED_TRACE(frames);
        Lay({.pieces = {"-s", "Cs", ".s", ".s"}});
        const Piece special = At({0, 0});
        At({1, 0})->DestroyElementByForce();
        // The vase was removed by the test and not by a move, so the flow is told to look at the
        // board; the special then falls towards row 3.
        Flow().OnCallCheckGameProgress();
        Play::Frames(frames);
        Bombs().Bomb(special);
        // The second call must do nothing. A special that went off twice on its way could clear
        // more than one row.
        Bombs().Bomb(special);
        // The row has to be read before the blast finishes, because the piece is gone afterwards.
        // It is the row the special had reached when hit, and the only one that may lose its
        // stone.
        const int row = special->SquareRow;
        Finish();
        CellPicture expected(4, ".s");
        expected[row] = "..";
        EXPECT_EQ(Board::Pieces(), expected);
    }
}

TEST_F(Blasts, TheLastMoveIsNotOverWhileASpecialSwingsBackOrASweepRuns) {
    // On the first board the big blast sets off the row special in column 2, whose sweep reaches
    // the vase at the far end. On the second the pair has two vases to take. The targets are met
    // late, after the last step has been spent.
    const CellPicture boards[] = {{"*s-ssssssssC"}, {"-+ssCssssssC"}};
    for (const CellPicture& pieces : boards) {
        Lay({.pieces = pieces,
             .targets = {{"China", static_cast<int>(std::ranges::count(pieces[0], 'C'))}},
             .steps = 1});
        // Counts the offers to buy more steps, which would show that the level was given up while
        // a blast was still on its way to the last vase.
        const int& failures = Count(GameEventType::Match_BuildMatchBuyStepsMediator);
        pieces[0][1] == '+' ? Board::Swipe({0, 1}, {0, 0}) : Board::DoubleTap({0, 0});
        Play::WaitUntil("the pass", [] { return Flow().HasPassedInstance; });
        EXPECT_EQ(failures, 0);
    }
}

TEST_F(Blasts, TwoPairsAtOnceKeepTheirOwnDirections) {
    // There is one vase, so both pairs fly to {2, 5}. One brings a row and the other a column: row
    // 2 and column 5 must both be emptied, which fails if the pairs share one direction.
    Lay({.pieces = {"+-sssss", "sssssss", "sssssCs", "sssssss", "+|sssss"}, .targets = {{"China", 99}}});
    Board::Swipe({0, 1}, {0, 0});
    Board::Swipe({4, 1}, {4, 0});
    Finish();
    EXPECT_EQ(Board::Pieces(), (CellPicture{"..sss.s", ".ssss.s", ".......", ".ssss.s", "..sss.s"}));
}

TEST_F(Blasts, ACraneGoesWhereItHelpsMost) {
    struct Case {
        const char* name;
        BoardPicture board;
        Cell target;
    };
    // In the first case green is named before red, so the crane flies to the g in column 4 past
    // the r in column 3. In the second the r in column 1 is taken by the cross itself, which
    // leaves the one in column 4.
    const Case cases[] = {
        {"the first open target", {.pieces = {"+s~rg~"}, .targets = {{"Green", 9}, {"Red", 9}}}, {0, 4}},
        {"not its own neighbour", {.pieces = {"+r~~r~"}, .targets = {{"Red", 9}}}, {0, 4}},
        {"a thicker stage", {.pieces = {"+s~W~~"}, .targets = {{"WoodBox1", 9}}}, {0, 3}},
        {"grass", {.pieces = {"+s~~~~"}, .grass = {"     C"}, .targets = {{"Ceramic1", 9}}}, {0, 5}},
        {"open before covered",
         {.pieces = {"+s~rg~"}, .covers = {"   2"}, .targets = {{"Red", 9}, {"Green", 9}}},
         {0, 4}},
        {"covered before others", {.pieces = {"+s~r~~"}, .covers = {"   2"}, .targets = {{"Red", 9}}}, {0, 3}},
        {"anything before a special", {.pieces = {"+s#Y#s#Y"}}, {0, 5}},
        {"a special at last", {.pieces = {"+s#|"}}, {0, 3}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Lay(c.board);
        Board::DoubleTap({0, 0});
        Vec3 landing;
        Play::WaitUntil("the crane's landing", [&] {
            // The flash of the hit exists only for a while, so its position is copied in the same
            // frame in which it is first seen.
            const auto burst = MatchContext::Instance().ElementNode->Child("ExplodeSingle");
            if (burst) landing = burst->Position();
            return static_cast<bool>(burst);
        });
        EXPECT_EQ(landing.XY(), MatchUtils::CentreOf(c.target).XY());
    }
}

TEST_F(Blasts, ACraneWhoseTargetIsTakenBeforeItSetsOffChoosesAgain) {
    // On the first board the crane turns to the r in column 5 once the vase has gone. On the
    // second nothing is left to fly to, and the blast must still come to an end.
    for (const auto& [before, after] : {std::pair{"+ssCsr", "..s.s."}, {"+#C", ".#."}}) {
        Lay({.pieces = {before}, .targets = {{"China", 9}, {"Red", 9}}});
        Board::DoubleTap({0, 0});
        // The vase goes right after the double tap, while the crane has yet to leave.
        At({0, static_cast<int>(std::string_view(before).find('C'))})->DestroyElementByForce();
        Finish();
        EXPECT_EQ(Board::Pieces(), CellPicture{after});
    }
}

TEST_F(Blasts, ACrossLeavesOthersTheirProtectionAndTheButterflyItsFlight) {
    Lay({.pieces = {"+ssC"}, .targets = {{"China", 99}}});
    const int& resets = Count(GameEventType::Match_ResetMagicPoint);
    At({0, 1})->IsInProtectedTime = true;
    Board::DoubleTap({0, 0});
    Play::Wait(3);
    // The stone next to the cross was protected before the blast, so it must survive it, and the
    // blast must not end a protection that it did not begin.
    EXPECT_TRUE(At({0, 1})->IsInProtectedTime);
    EXPECT_FALSE(At({0, 3}));
    // The crane shares the air with the butterfly but not its ending: a reset here would mean that
    // the cross had been taken for a butterfly's return.
    EXPECT_EQ(resets, 0);
}

TEST_F(Blasts, TheButterflyHitsATargetAndComesHomeEvenWithoutOne) {
    Lay({.pieces = {"C"}, .targets = {{"China", 99}}});
    const int& resets = Count(GameEventType::Match_ResetMagicPoint);
    for (const int flights : {1, 2}) {
        Flow().StopChessboardHinting();  // or the empty board is rebuilt, vase and all
        Raise(GameEventType::Match_AddInstanceMagicPoint, 100);
        Play::Wait(0.6);
        // The first flight has the vase as its target. For the second the board is empty, so no
        // butterfly is under way, yet the points must be reset all the same, or the next one could
        // not be earned.
        EXPECT_EQ(Bombs().ButterflyFlyingNum, flights == 1 ? 1 : 0);
        Finish();
        EXPECT_EQ(Board::Pieces(), CellPicture{"."});
        EXPECT_EQ(resets, flights);
    }
}

TEST(FlightPaths, EveryWayIsMadeOfNumbersAndEndsOnItsTarget) {
    for (const Cell cell : AllCells) {
        // Cells are 0.89 apart and counted from {4, 5}, which lies at zero. That cell makes the
        // target equal to the start, the case in which a direction of no length could spoil the
        // path.
        const Vec3 target{static_cast<float>(cell.col - 5) * 0.89f, static_cast<float>(4 - cell.row) * 0.89f};
        for (const auto& path :
             {Flights::GetHuangLiFlyArcPathList({}, target, true), Flights::GetHuangLiFlyArcPathList({}, target, false),
              Flights::ButterflyPath({}, target)}) {
            EXPECT_EQ(path.back(), target);
            // A comparison with a value that is not a number is false, so this catches such points
            // as well as stray ones.
            EXPECT_TRUE(std::ranges::all_of(path, [](Vec3 point) { return point.Length() < 7; }));
        }
    }
    // Far to the left, the loop is left at its bottom.
    const auto loop = Flights::GetHuangLiFlyArcPathList({}, {-50, 0}, true);
    // The last point is the target itself, so the one before it shows where the loop was left.
    EXPECT_NEAR(loop[loop.size() - 2].x, 0.9f, 0.05f);
    EXPECT_LT(loop[loop.size() - 2].y, 0);
}

TEST_F(Blasts, LeavingInMidBlastLeavesNothingForTheNextLevel) {
    const BoardPicture busy{.pieces = {"@*~~~~~~Y~~~", "~~~~~~~~~~~~", "+-~~~|~~~~@@"}, .refills = true};
    const auto leaveAfter = [&](double seconds) {
        Lay(busy);
        EXPECT_EQ(Board::Disorder(), "");
        EXPECT_FALSE(Flow().IsLockPlayerInput());
        Raise(GameEventType::Match_AddInstanceMagicPoint, 100);
        Board::DoubleTap({0, 8});
        Board::DoubleTap({2, 5});
        Board::Swipe({2, 0}, {2, 1});
        Board::Swipe({0, 0}, {0, 1});
        Board::Swipe({2, 10}, {2, 11});
        Play::Wait(seconds);
        // Proves that the level is left while blasts are still waiting; without it a short blast
        // would let the test pass for nothing.
        EXPECT_GT(Bombs().BombExplodesWaitingTaskNum, 0);
        Travel::ToMain();
        // Gives whatever the level may have left running time to go off after its board has gone.
        Play::Wait(3);
    };
    const auto leaveAtEachStage = [&] {
        for (const double seconds : {0.1, 0.8, 1.6, 2.4}) leaveAfter(seconds);
        return Census::TakeWithoutCaches();
    };
    // The first round sets the measure, so that things loaded once and kept are not taken for
    // growth. The second runs the same four stages and may add nothing.
    const Census before = leaveAtEachStage();
    EXPECT_EQ(leaveAtEachStage().GrowthSince(before), "");
}

}  // namespace
}  // namespace Game
