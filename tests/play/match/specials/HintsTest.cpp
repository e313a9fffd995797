/*
 * Checks which move the search prefers, when it is shown as a hint, and what happens to a board
 * that has none. FindBestMove is asked directly for the order of preference; the other tests let
 * time pass and read the hint from the controller. A hint is followed by swiping its first piece
 * one step in its direction, or by a double tap if it is a lone special. A board without a move is
 * reshuffled, and rebuilt where that cannot help.
 */
#include "core/ui/CommonMethods.h"
#include "match/specials/hints/Hinters.h"
#include "match/specials/hints/MatchHintController.h"
#include "play/match/specials/SpecialsFixture.h"

namespace Game {
namespace {

class Hints : public SpecialsTest {
protected:
    static const std::optional<MatchGroup>& Shown() { return MatchHintController::Instance().ShownHint(); }
    // Returns a copy, because the shown hint is cleared when the player moves while the test still
    // needs its piece and direction.
    static MatchGroup WaitForHint(double limit = 6) {
        Play::WaitUntil("a hint", [] { return Shown().has_value(); }, limit);
        return *Shown();
    }
    // The first piece in the list is the one that moves. This fits only hints that are swaps: a
    // lone special has no direction and has to be tapped.
    static void Follow(const MatchGroup& hint) {
        const Cell from = hint.MatchedElementList[0]->GetCell();
        Board::Swipe(from, from + hint.ElementMoveDirection);
    }
};

TEST_F(Hints, TheBestMoveIsFound) {
    using enum MatchGroupType;
    struct Case {
        const char* name;
        BoardPicture board;
        MatchGroupType kind;
        Cell from = {}, step = {};
    };
    // In the case of five before four, the r in {1, 1} could move up for a line of four, but the b
    // in {1, 7} makes five, so its cell and the step up are expected. Lone specials keep the
    // default step of zero.
    const Case cases[] = {
        {"a pair before all else", {{"rrgrr+@", "ssrssss"}}, DoubleCombine, {0, 5}, {0, 1}},
        {"the best special, then its best partner", {{"-*s+@|"}}, DoubleCombine, {0, 5}, {0, -1}},
        {"no pair with a Yurbel", {{"+Y"}}, SingleBomb, {0, 1}},
        {"nor with a special in ice", {.pieces = {"@-"}, .covers = {"1"}}, SingleBomb, {0, 1}},
        {"a special to make before a three", {{"bbgbsrgrr", "ssssssrss"}}, MatchBomb, {1, 6}, {-1, 0}},
        {"a five before a four", {{"rgrrsbbgbb", "srsssssbss"}}, MatchBomb, {1, 7}, {-1, 0}},
        {"a square", {{"rrs", "rgr"}}, MatchBomb, {1, 2}, {0, -1}},
        {"a three before a special to tap", {{"*srrgr"}}, MatchNormal, {0, 5}, {0, -1}},
        {"a three round a covered piece", {.pieces = {"rgr", "srs"}, .covers = {"R"}}, MatchNormal, {1, 1}, {-1, 0}},
        {"up into an empty cell", {{"rr.", "ssr"}}, MatchNormal, {1, 2}, {-1, 0}},
        {"a column from the side", {{"rs", "gr", "rs"}}, MatchNormal, {1, 1}, {0, -1}},
        {"a column from its end", {{"r", "g", "r", "r"}}, MatchNormal, {0, 0}, {1, 0}},
        {"not with a roped piece", {.pieces = {"rrgr"}, .covers = {"   r"}}, None},
        {"nor through a stone", {{"rrsr"}}, None},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Board::Lay(c.board);
        // No move becomes an empty group, which lets the last two cases compare its kind like the
        // others.
        const MatchGroup move = FindBestMove().value_or(MatchGroup());
        EXPECT_EQ(move.MatchGroupType, c.kind);
        // An empty group has no first piece to look at.
        if (move.MatchedElementList.empty()) continue;
        EXPECT_EQ(move.MatchedElementList[0]->GetCell(), c.from);
        EXPECT_EQ(move.ElementMoveDirection, c.step);
    }
}

TEST_F(Hints, EveryHintIsAMoveThatWorksAndGoesWithIt) {
    Board::Lay({.pieces = CellPicture(7, ":::::::"), .refills = true, .fill = "bgryv", .steps = 99});
    Play::Wait(3);
    EXPECT_FALSE(Shown());
    // Plays 18 moves, from 98 steps left down to 81. Were a hint wrong, its swap would be refused,
    // the step not spent and the count would disagree.
    for (int left = 98; left > 80; --left) {
        // Refilled boards may go on matching for a while before they rest, hence the longer limit.
        const MatchGroup hint = WaitForHint(60);
        Play::Wait(0.3);
        EXPECT_EQ(Board::Disorder(), "");
        hint.MatchGroupType == MatchGroupType::SingleBomb ? Board::DoubleTap(hint.MatchedElementList[0]->GetCell())
                                                          : Follow(hint);
        Play::Wait(0.3);
        EXPECT_FALSE(Shown());
        ASSERT_EQ(MatchProxy::Find()->CurrentLeftSteps(), left);
    }
}

TEST_F(Hints, ASearchThatMeetsABusyBoardIsTriedAgain) {
    for (const double idle : {3.9, 4.4}) {  // at the search, and between it and the show
        Board::Lay({.pieces = {"rrgrsby"}});
        Play::Wait(idle);
        // Swaps b and y, which match nothing and go back, so the board is busy for a moment and
        // the move with the r remains to be found.
        Board::Swipe({0, 5}, {0, 6});
        Play::Wait(1);
        EXPECT_FALSE(Shown());
        WaitForHint();
    }
}

TEST_F(Hints, ABoardWithoutAMoveIsReshuffledUntilItHasOne) {
    Board::Lay({.pieces = {"~~~~~", "~~~~~", "~~s~~", "~~~~~"}, .covers = {"v", "    1", "r"}});
    const std::vector<Piece> pieces = MatchContext::Instance().Pieces();
    // The handles are kept to tell afterwards which pieces stayed. Ice, rope and stone hold theirs
    // in place; a piece in a vine may be moved, but it must take the vine along.
    const Piece inVine = At({0, 0}), inIce = At({1, 4}), inRope = At({2, 0}), stone = At({2, 2});
    Play::Wait(4.1);
    EXPECT_THAT(Play::Texts(), testing::Contains(CommonMethods::ClientString(7010273)));
    Finish();

    EXPECT_THAT(MatchContext::Instance().Pieces(), testing::UnorderedElementsAreArray(pieces));
    EXPECT_EQ((std::vector{At({1, 4}), At({2, 0}), At({2, 2})}), (std::vector{inIce, inRope, stone}));
    EXPECT_TRUE(inVine->IsCovered);
    // Spending a step proves that the reshuffled board really has a move.
    Follow(WaitForHint());
    Play::Wait(0.3);
    EXPECT_EQ(MatchProxy::Find()->CurrentLeftSteps(), 19);
}

TEST_F(Hints, ABoardThatHasRunDryIsRebuilt) {
    Board::Lay({.pieces = {"rr.r"}});
    Board::Swipe({0, 3}, {0, 2});
    Play::Wait(3);
    // Makes sure that the board was empty first; otherwise the picture below could be the old
    // pieces.
    ASSERT_EQ(Board::Pieces(), CellPicture{"...."});
    Play::Wait(3);
    EXPECT_EQ(Board::Pieces(), CellPicture{"rr.r"});
}

TEST_F(Hints, ABoardThatNoShuffleHelpsIsRebuiltAndSearchedAgain) {
    Board::Lay({.pieces = {"rgb"}});
    const int& tips = Count(GameEventType::UICommon_ShowMiddleAlertTip);
    const Piece first = At({0, 0});
    Play::Wait(9);
    // The rebuilt board looks the same as the old one, so only the dead handle shows that the
    // pieces are new.
    EXPECT_FALSE(first);
    EXPECT_EQ(Board::Pieces(), CellPicture{"rgb"});
    // The second tip comes from the rebuilt board, which was searched in its turn and has no move
    // either.
    EXPECT_EQ(tips, 2);
    EXPECT_EQ(Board::Disorder(), "");
}

TEST_F(Hints, ThereIsNoneOnceTheMovesHaveRunOut) {
    // The special takes only itself in a board of one row, so "srrgr" is left with a three to be
    // made. It is the lack of steps, and not of moves, that must keep the hint away.
    Lay({.pieces = {"|srrgr"}, .steps = 1});
    Board::DoubleTap({0, 0});
    Play::Wait(3);
    // Asks the flow to look at the board once more, which must not start a new search.
    Flow().OnCallCheckGameProgress();
    Play::Wait(8);
    EXPECT_FALSE(Shown());
}

}  // namespace
}  // namespace Game
