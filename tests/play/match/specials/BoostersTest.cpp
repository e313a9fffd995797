/*
 * Uses the boosters on laid boards and checks what they take, what they cost, when they lock the
 * input and which sounds and tips they give. BoosterBar::Use picks a booster and aims it at a
 * cell; an accepted one takes an item from the player's stock and no step from the level, while a
 * refused one stays aimed. The fan rearranges the pieces in place of removing them, so its tests
 * compare the pieces themselves and not a picture.
 */
#include <map>

#include "core/ui/CommonMethods.h"
#include "engine/audio/Mixer.h"
#include "match/specials/boosters/MatchPropController.h"
#include "match/specials/hints/Hinters.h"
#include "play/match/specials/SpecialsFixture.h"
#include "support/driver/Travel.h"
#include "support/robot/BoosterBar.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

using BoosterBar::Booster;
using enum Booster;

class Boosters : public SpecialsTest {
protected:
    // What the player is expected to own before the first use; tests compare with it to see
    // whether an item was spent.
    static constexpr int Stock = 50;
    Boosters() { BoosterBar::StartGameWith(Stock); }
    static int Owned(Booster booster) { return PlayerPackageInfo::GetItemCount(BoosterBar::ItemIdOf(booster)); }
};

TEST_F(Boosters, EachDoesItsWorkForOneItemAndNoMove) {
    struct Case {
        const char* name;
        Booster booster;
        BoardPicture board;
        CellPicture after;
    };
    // The hammer takes one layer or sets a special off, so "-ss" loses its whole row. The pearl
    // clears the row and the column of its cell, and the thunder reaches two cells away along them
    // but not into the far corner.
    const Case cases[] = {
        {"hammer on a colour", Hammer, {{"rs"}}, {".s"}},
        {"hammer on a thick stone", Hammer, {{"Ss"}}, {"ss"}},
        {"hammer on a cover", Hammer, {.pieces = {"rs"}, .covers = {"1"}}, {"rs"}},
        {"hammer on a special", Hammer, {{"-ss", "sss"}}, {"...", "sss"}},
        {"pearl", Pearl, {.pieces = {"rsss", "ssss", "ssss"}, .grass = {"C"}}, {"....", ".sss", ".sss"}},
        {"thunder", Thunder, {{"rsss", "ssss", "ssss", "ssss"}}, {"...s", "...s", "..ss", "ssss"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Lay(c.board);
        const int owned = Owned(c.booster);
        BoosterBar::Use(c.booster, {0, 0});
        // The booster is no longer aimed once it has been accepted, even though its work is still
        // to come.
        EXPECT_FALSE(MatchPropController::CheckIsUseMatchProp());
        // The hammer leaves the player free to go on; the pearl and the thunder hold the input
        // until they are done.
        EXPECT_EQ(Flow().IsLockPlayerInput(), c.booster != Hammer);
        Finish();
        EXPECT_EQ(Board::Pieces(), c.after);
        EXPECT_THAT(Board::Grass(), testing::Each(""));
        EXPECT_THAT(Board::Covers(), testing::Each(""));
        EXPECT_FALSE(Flow().IsLockPlayerInput());
        EXPECT_EQ(Owned(c.booster), owned - 1);
        EXPECT_EQ(MatchProxy::Find()->CurrentLeftSteps(), 20);
    }
}

TEST_F(Boosters, APieceThatRefusesOneSaysSoAndLeavesItAimed) {
    Lay({.pieces = {"*rCDAg."}, .covers = {" 1"}});
    const std::pair<Booster, std::vector<int>> refused[] = {
        {Hammer, {3, 4}}, {Pearl, {0, 1, 2, 3, 4}}, {Thunder, {0, 1, 2, 3, 4}}};
    const int& tips = Count(GameEventType::UICommon_ShowMiddleAlertTip);
    // The count runs on over the boosters: two tips for the hammer and five each for the others
    // make twelve. Exactly one more is due for each refusal.
    for (int expected = 0; const auto& [booster, columns] : refused) {
        BoosterBar::Use(booster, {0, columns[0]});
        for (const int col : columns) {
            // Use has already touched the first column, and a second tap there would give a tip
            // too many.
            if (col != columns[0]) Board::Tap({0, col});
            EXPECT_EQ(tips, ++expected) << col;
            EXPECT_TRUE(MatchPropController::CheckIsUseMatchProp());
        }
        EXPECT_THAT(Play::Texts(), testing::Contains(CommonMethods::ClientString(7010204)));
        // Column 6 is empty. A touch there ends the aiming, so the next booster starts afresh, and
        // the item is kept.
        Board::Tap({0, 6});
        EXPECT_FALSE(MatchPropController::CheckIsUseMatchProp()) << "no piece was touched";
        EXPECT_EQ(Owned(booster), Stock);
    }
    EXPECT_EQ(Board::Pieces(), CellPicture{"*rCDAg."});
}

TEST_F(Boosters, TheThunderFollowsItsSpecial) {
    Lay({.pieces = {"gs", "rs", "Cs", ".s", ".s", "ss", "ss", "ss"}});
    BoosterBar::Use(Thunder, {1, 0});
    // With the vase gone, the r drops from row 1 to row 4. The thunder must strike there: {6, 0}
    // is two rows below and goes, while {1, 1}, next to where it was aimed, stays.
    At({2, 0})->DestroyElementByForce();
    Flow().OnCallCheckGameProgress();
    Finish();
    EXPECT_FALSE(At({6, 0}));
    EXPECT_TRUE(At({1, 1}));
}

TEST_F(Boosters, TheFanKeepsThePiecesEvenOfAFullBoardWithFewColours) {
    Lay({.pieces = CellPicture(9, std::string(12, ':')), .fill = "bgry"});
    const std::vector<Piece> pieces = MatchContext::Instance().Pieces();
    for (int round = 0; round < 10; ++round) {
        BoosterBar::Use(Fan, {0, 0});
        Finish();
    }
    // The order by cell must have changed, yet the handles must be the same ones, so that no piece
    // was destroyed, added or listed twice.
    EXPECT_NE(MatchContext::Instance().Pieces(), pieces);
    EXPECT_TRUE(std::ranges::is_permutation(MatchContext::Instance().Pieces(), pieces));
}

TEST_F(Boosters, TheSearchForAMoveGoesOnAfterAFanThatRebuiltTheBoard) {
    // Three single colours in a row have no move in any order, so the fan can only end in a
    // rebuilt board.
    Lay({.pieces = {"rgb"}});
    BoosterBar::Use(Fan, {0, 1});
    // Fetched after the fan was used, to count the tip of the later search.
    const int& tips = Count(GameEventType::UICommon_ShowMiddleAlertTip);
    Play::Wait(5);
    EXPECT_EQ(tips, 1);
}

TEST_F(Boosters, AReshuffleForWantOfAMoveSoundsOnceAndTheFanHasASoundOfItsOwn) {
    std::map<std::string, int> heard;
    // Counts sounds by the name of their clip as they begin; the binding to scope_ is there
    // because the handler refers to a local map.
    Mixer::Instance().OnBegin().Add(
        Bind(scope_, [&](const Ref<SoundSource>& source) { ++heard[std::string(source->Clip()->Name())]; }));
    Lay({.pieces = {"~~~~~", "~~~~~", "~~~~~"}});
    // The board has no move, so it is reshuffled without a touch. The fan that follows must add
    // its own sound and leave the first count at one.
    Play::Wait(4);
    EXPECT_EQ(heard["match_reorganize"], 1);
    EXPECT_EQ(heard["match_fan"], 0);
    BoosterBar::Use(Fan, {0, 0});
    Finish();
    EXPECT_EQ(heard["match_reorganize"], 1);
    EXPECT_EQ(heard["match_fan"], 1);
}

TEST_F(Boosters, TheFanWaitsForARunningBlastWithTheInputLocked) {
    CellPicture pieces(7, "~~~~~~~~~~~");
    pieces[0][0] = 'Y';
    Lay({.pieces = pieces, .refills = true});
    Board::DoubleTap({0, 0});
    BoosterBar::Use(Fan, {6, 10});
    // The item is paid for as soon as the fan is accepted, not when it starts to work.
    EXPECT_EQ(Owned(Fan), Stock - 1);
    Play::WaitUntil("the blast's end", [] {
        EXPECT_TRUE(Flow().IsLockPlayerInput());
        // The wait also ends when the lock is lost, so that a failure is reported once and not in
        // every frame until the blast is over.
        return Bombs().BombExplodesWaitingTaskNum + Bombs().CraneFlyingNum == 0 || !Flow().IsLockPlayerInput();
    });
    Play::WaitUntil("the reshuffle", [] { return MatchContext::Instance().CheckIfElementsSwapping(); });
    Finish();
    EXPECT_FALSE(Flow().IsLockPlayerInput());
    EXPECT_TRUE(MatchesHinter::GetMatchedGroup());
}

TEST_F(Boosters, OneThatPassesTheLevelLeavesItLocked) {
    for (const Booster booster : {Hammer, Pearl, Thunder}) {
        Lay({.pieces = {"r~~"}, .targets = {{"Red", 1}}});
        BoosterBar::Use(booster, {0, 0});
        Play::WaitUntil("the pass", [] { return Flow().HasPassedInstance; });
        // Whatever lock the booster held ends with its work, but the passed level must stay locked
        // against further moves.
        EXPECT_TRUE(Flow().IsLockPlayerInput());
        Travel::ToMain();
    }
}

TEST_F(Boosters, OneWhoseAnimationIsMissingWorksAllTheSame) {
    const std::pair<Booster, const char*> tools[] = {{Hammer, "HelpfulPropTiangongchuiSkeleton"},
                                                     {Pearl, "helpfulPropBishuizhu"},
                                                     {Thunder, "HelpfulPropJingtianleiSkeleton"}};
    for (const auto& [booster, name] : tools) {
        SCOPED_TRACE(name);
        Lay({.pieces = {"r"}});
        const Ref<SceneObject> blank = SceneObject::Create(name);
        MatchObjectPoolManager::Instance().ReturnMatchParticle(blank);  // the pool hands it out in place of the tool
        BoosterBar::Use(booster, {0, 0});
        Finish();
        // One message names the missing animation; the item still does its work and the lock is
        // still lifted.
        EXPECT_EQ(TakeMessages(name), 1);
        EXPECT_EQ(Board::Pieces(), CellPicture{"."});
        EXPECT_FALSE(Flow().IsLockPlayerInput());
        blank->DestroyNow();
    }
}

TEST_F(Boosters, CoinsArePaidOnArrivalAndNotAfterTheSkip) {
    Lay({.pieces = {"s"}});
    const int& payments = Count(GameEventType::Match_AddInstanceCoin);
    MatchPropController& props = MatchPropController::Instance();
    props.CreateCoinFlying({});
    // The gap leaves the second coin in the air when the first arrives, so the cancel has one coin
    // to stop.
    Play::Wait(0.4);
    props.CreateCoinFlying({});
    EXPECT_EQ(props.FlyingCoinNum, 2);
    EXPECT_EQ(MatchContext::Instance().EffectNode->Child("MatchCoin")->EngineLayer(), Layer::Effect);  // over the card
    Play::WaitUntil("the first coin", [&] { return payments > 0; });
    props.CancelCoinFlyToCollectionBall();
    Play::Wait(2);
    // Only the coin that arrived was paid; the cancelled one must neither pay later nor stay on
    // the screen.
    EXPECT_EQ(payments, 1);
    EXPECT_FALSE(MatchContext::Instance().EffectNode->Child("MatchCoin"));
}

}  // namespace
}  // namespace Game
