/*
 * Plays short levels through their moves, endings and extras: what a move costs, when more moves
 * are offered, how a pass turns spare moves into specials and coins, and how brought specials and
 * a tutorial start a level. NoteAll turns chosen events into text lines, and Heard hands over
 * those gathered since it was last read, so listening has to begin before the event is raised.
 * PassWith brings a level to the start of its finale, from where tests wait, interfere or skip
 * with KillPassInstanceAnimation.
 */
#include "BoardFixture.h"
#include "config/SystemTables.h"
#include "support/EditRow.h"
#include "support/driver/Tutorial.h"

namespace Game {
namespace {

class BoardFlow : public BoardFixture {
protected:
    // The item id handed to PreInitGameController; the "spent" line reports the same number.
    static constexpr int TwinPearls = 1020005;

    void NoteEndings() {
        NoteAll(Event::Match_BuildMatchBuyStepsMediator, "offer");
        NoteAll(Event::Match_PlayPassMatchAnimFinish, "result");
        NoteAll(Event::Match_AddInstanceCoin, "coins");
    }

    /// Passes a level with `left` moves to spare, and waits for the cheer to end. Nothing on it can fall.
    void PassWith(int left, const std::string& otherPieces) {
        // The row of holes keeps the two rows apart. The w is the one target, and otherPieces is
        // what the finale will have to work with.
        Board::Lay({.pieces = {"rrwr", "####", otherPieces}, .targets = {{"WoodBox1", 1}}, .steps = left});
        NoteEndings();
        Hit(At({0, 2}));
        // Clears the rest of the top row, so that spare moves can turn only the pieces in
        // otherPieces into specials.
        for (const int col : {0, 1, 3}) Hit(At({0, col}));
        WaitUntil([] { return Flow().PassInstanceAnimationState == PassAnimationState::PlayingAnimation; });
    }
};

// The swipe puts a third r into column 1. When the reds go, the upper b drops onto the two lower
// ones and matches by itself, and the y left at row 3 slides down to the bottom.
TEST_F(BoardFlow, ACascadeCostsNoMoveAndEarnsMagicAndABanner) {
    // The blue pieces meet once the red ones between them have gone.
    Board::Lay({.pieces = {"#b#ggyg", "#r", "#r", "ry", "#b", "#b"}});
    NoteAll(Event::Match_AddInstanceMagicPoint, "magic");
    NoteAll(Event::Match_PlayComboAnimation, "banner");
    Board::Swipe({3, 0}, {3, 1});
    Play::Wait(0.7);
    Board::Swipe({0, 6}, {0, 5});
    Settle();
    EXPECT_EQ(Board::Pieces(), (CellPicture{"#.#...y", "#.#####", "#.#####", "..#####", "#.#####", "#y#####"}));
    // A level laid without a step count starts at 20. Two swipes were made, and the blue match
    // cost nothing although it earned magic like the others.
    EXPECT_EQ(Steps(), 18);
    EXPECT_EQ(Heard(), (Lines{"magic 2", "magic 2", "magic 2", "banner 1"}));
}

TEST_F(BoardFlow, TheLastMoveLeadsToOneOfferAndBoughtMovesToTheNext) {
    Board::Lay({.pieces = {"rrbr#ggyg"}, .steps = 1});
    NoteEndings();
    Board::Swipe({0, 3}, {0, 2});
    // The move has been spent but its match is still being played out, so no offer may show yet.
    Play::Wait(0.3);
    EXPECT_EQ(Heard(), Lines{});
    Settle();
    // A further check of the same state must not bring a second offer.
    Flow().OnCallCheckGameProgress();
    EXPECT_EQ(Heard(), Lines{"offer"});
    EXPECT_TRUE(Flow().IsLockPlayerInput());

    // Plays the purchase by hand: the offer closes, one move is added, then the game resumes and
    // takes input again.
    Raise(Event::Match_CloseMatchBuyStepsMediator);
    Raise(Event::Match_AddInstanceStepAmount, 1, false);
    Flow().GameResume();
    Play::Wait(2);
    Board::Swipe({0, 8}, {0, 7});
    Settle();
    // The first offer was already read from Heard, so this line is a new one, caused by spending
    // the bought move.
    EXPECT_EQ(Heard(), Lines{"offer"});
}

// The tap uses the last move. The blast of '*' reaches '-', whose own blast then clears the target
// w at column 7, so the level ends as passed and "offer" is never heard.
TEST_F(BoardFlow, NoOfferComesWhileAKnockedSpecialHasYetToGoOff) {
    Board::Lay({.pieces = {"*#-####w"}, .targets = {{"WoodBox1", 1}}, .steps = 1});
    NoteEndings();
    Play::Wait(0.5);
    Board::DoubleTap({0, 0});
    Play::WaitUntil("the end",
                    [] { return Flow().PassInstanceAnimationState == PassAnimationState::FinishedAnimation; });
    EXPECT_EQ(Heard(), Lines{"result"});
}

TEST_F(BoardFlow, APassWithTheLastMoveIsSavedAtOnce) {
    Board::Lay({.pieces = {"rrbr"}, .targets = {{"Red", 3}}, .steps = 1});
    Board::Swipe({0, 3}, {0, 2});
    WaitUntil([] { return Level().IsPassCurrentInstance(); });
    // Two frames and then a kill leave no time for a later save or an orderly exit to do the work.
    Play::Frames(2);
    Play::Restart(Play::Ending::Kill);
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 2);
}

// The 2.5 seconds before the swipe and the move itself come to 3. Counting the 20 seconds after it
// would give far more, and so would adding the period again in GameExit after GameOver.
TEST_F(BoardFlow, EachPeriodOfPlayCountsOnce) {
    Board::Lay({.pieces = {"rrbr"}, .steps = 1});
    Play::Wait(2.5);
    Board::Swipe({0, 3}, {0, 2});
    Play::Wait(20);
    Flow().GameOver();
    Flow().GameExit(false);
    EXPECT_EQ(Flow().MatchCostTime, 3);
}

TEST_F(BoardFlow, MovesLeftOverBecomeSpecialsThatPayACoinEach) {
    PassWith(3, "b#g#y#b#g");
    // Taking and ending a lock of its own must not open the input that the finale still holds
    // locked.
    Flow().LockPlayerInput().End();
    EXPECT_TRUE(Flow().IsLockPlayerInput());
    Play::WaitUntil("the end",
                    [] { return Flow().PassInstanceAnimationState == PassAnimationState::FinishedAnimation; });
    // A skip after the end changes nothing: the lines below hold one "result" and no further
    // coins.
    Flow().KillPassInstanceAnimation();
    EXPECT_EQ(Steps(), 0);
    EXPECT_EQ(Heard(), (Lines{"coins 10", "coins 10", "coins 10", "result"}));
}

TEST_F(BoardFlow, AStarWhosePieceHasGoneTakesAnother) {
    PassWith(1, "b#g");
    Play::Wait(0.5);
    // Whichever it has chosen, that one is busy when it arrives.
    const auto star = MatchContext::Instance().EffectNode->Child("StepLight");
    Play::Wait(0.55);
    // The star may aim at either piece, so its sideways position decides which one the test
    // removes.
    const bool aimsAtFirst = std::abs(star->Position().x - At({2, 0})->Position().x) < 0.4f;
    Hit(At({2, aimsAtFirst ? 0 : 2}));
    Play::Wait(0.3);
    ASSERT_TRUE(At({2, aimsAtFirst ? 2 : 0}));
    EXPECT_TRUE(At({2, aimsAtFirst ? 2 : 0})->IsCombineElement);
    EXPECT_FALSE(At({2, aimsAtFirst ? 0 : 2}));
}

// Of six moves, two turn b and g into specials and four find no piece. With the '*' already there
// that makes three specials, and 4 + 3 at 10 coins each is 70.
TEST_F(BoardFlow, WithMoreMovesThanPiecesTheRoadWaitsForTheSkip) {
    PassWith(6, "b#g#*");
    Play::Wait(20);
    EXPECT_EQ(Heard(), Lines{});
    Flow().KillPassInstanceAnimation();
    EXPECT_EQ(Heard(), (Lines{"coins 70", "result"}));  // four moves and three specials
}

// The wait is the whole check. With specials among the refills, a finale that went on for each new
// one might not finish.
TEST_F(BoardFlow, TheFinaleEndsAlsoWhereTheFillBringsSpecials) {
    Board::Lay({.pieces = CellPicture(3, "~~*~~"), .refills = true, .fill = "bgry****", .steps = 1});
    CollectAllTargets();
    Play::WaitUntil("the finale's end",
                    [] { return Flow().PassInstanceAnimationState == PassAnimationState::FinishedAnimation; });
}

TEST_F(BoardFlow, NothingIsMadeOrPaidAfterTheSkip) {
    PassWith(4, "b#g#y#b#g");
    // Stops halfway, with two of the four moves given out. The skip pays 40 for the four together,
    // and the counter stays at 2.
    WaitUntil([] { return Steps() == 2; });
    Flow().KillPassInstanceAnimation();
    Flow().KillPassInstanceAnimation();
    // Leaves time for anything still on its way to land and wrongly make a special or pay again.
    Play::Wait(3);
    EXPECT_EQ(Heard(), (Lines{"coins 40", "result"}));
    EXPECT_EQ(Steps(), 2);
    EXPECT_EQ(Flow().GetInstanceBombAmount(), 0);
}

TEST_F(BoardFlow, TheFinalePaysTheSameWheneverItIsSkipped) {
    // Two moves and the laid '*' and '|' are four payments of 10.
    constexpr int ForThePass = 50, ForTwoMovesAndTwoSpecials = 40;
    bool hasEnded = false;
    // Each round skips four frames later, until a finale has run to its end before the skip. The
    // sum must be the same at each point.
    for (int frames = 0; !hasEnded; frames += 4) {
        PassWith(2, "b*|g#y");
        Play::Frames(frames);
        hasEnded = Flow().PassInstanceAnimationState == PassAnimationState::FinishedAnimation;
        Flow().KillPassInstanceAnimation();
        EXPECT_EQ(Level().Rewards().GoldOfLastPass(), ForThePass + ForTwoMovesAndTwoSpecials) << frames;
    }
}

TEST_F(BoardFlow, SpecialsBroughtAlongSpareTargetsAndCovers) {
    NoteAll(Event::User_ReducePackageItem, "spent");
    // Comes before Lay, because the choice is used up by the next level that is built.
    MatchOperationController::PreInitGameController({TwinPearls}, false);
    Board::Lay({.pieces = {"rbgr"}, .covers = {" 1"}, .targets = {{"Red", 9}}});
    EXPECT_TRUE(Flow().IsLockPlayerInput());
    Play::Wait(2.6);
    EXPECT_FALSE(Flow().IsLockPlayerInput());
    // Both r are targets and b is covered, which leaves g as the one piece that may become a
    // special.
    EXPECT_EQ(Board::Pieces(), CellPicture{"rb-r"});
    EXPECT_EQ(Heard(), Lines{"spent 1020005 1"});

    // No choice was made for this level, so nothing is placed and the input is open from the
    // start.
    Board::Lay({.pieces = {"rbgr"}});
    EXPECT_FALSE(Flow().IsLockPlayerInput());
}

TEST_F(BoardFlow, ATutorialAllowsOnlyItsMoveAndKeepsTheSpecialsWaiting) {
    Board::Lay({.pieces = {"rb"}});
    Tutorial::SwitchOn();
    EditRow<GuideCfgManager>(9010401, [](GuideConfig& step) {
        // Row and column of the start, then of the end: the swipe from {0, 3} to {0, 2} is the one
        // allowed.
        step.gesturePos = {"0", "3", "0", "2"};
        step.highlightPos = {"0", "1"};
        step.nextId = 0;
        step.waitTime = 30;
    });
    MatchOperationController::PreInitGameController({TwinPearls}, true);
    Board::Lay({.pieces = {"rrbr#g"}});
    Board::Swipe({0, 1}, {0, 2});
    Settle();
    EXPECT_EQ(Steps(), 20);
    Board::Swipe({0, 3}, {0, 2});
    Settle();
    EXPECT_EQ(Board::Pieces(), CellPicture{"...b#g"});

    // With nextId 0 no step follows, so the tutorial closes and the two waiting specials take the
    // b and g that are left.
    Raise(Event::BeginnerTutorial_PlayNextBeginnerTutorial);
    Play::Wait(2.6);
    EXPECT_EQ(Flow().GetInstanceBombAmount(), 2);
    EXPECT_FALSE(Flow().IsOpenBeginnerTutorial);
}

}  // namespace
}  // namespace Game
