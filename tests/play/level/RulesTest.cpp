
/*
 * Drives the level logic directly through events and collected items, without playing moves, and
 * checks what it reports, books and pays. LevelRules covers a level from entering to its end:
 * steps, targets, rewards, the streak and the drawn gold factor. LevelPayout starts from a passed
 * level whose gold is still owed and checks that flights, pauses, restarts, leaving and ads pay it
 * once. NoteAll starts the listening, and Heard hands over the notes and empties them, so each
 * comparison covers what happened since the one before.
 */
#include "LevelFixture.h"
#include "config/MatchTables.h"
#include "engine/base/Random.h"
#include "match/MatchOperationController.h"
#include "support/EditRow.h"
#include "support/driver/StandIns.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int Blue = SampleLevel::Blue, Red = SampleLevel::Red;
constexpr int PassGold = 50, Diamonds = 30, DiamondReward = 1040016, SunPearl = 1020006;

class LevelRules : public LevelFixture {
protected:
    static void Spend(int steps) {
        while (steps-- > 0) Raise(Event::Match_DeleteStepsLimit);
    }
    /// The diamonds that the first-pass reward brings.
    static int PassAndCollect(int levelId) {
        // The result is a difference, so diamonds from earlier levels in the same test don't
        // count.
        const int before = Balance(ResourceType::Diamond);
        Enter(levelId);
        CollectAllTargets();
        Raise(Event::Match_GetFirstPassReward);
        return Balance(ResourceType::Diamond) - before;
    }
};

TEST_F(LevelRules, AnUnreadableLevelLeavesTheLoadedOne) {
    EXPECT_TRUE(Level().LoadCurrentLevel());
    // The number becomes part of the file name, 999 giving Level100999.json, and the failed load
    // has to leave level 1 in place.
    PlayerMatchInfo::SetCurrentLevelIDByGM(999);
    EXPECT_FALSE(Level().LoadCurrentLevel());
    EXPECT_EQ(TakeMessages("Level100999.json"), 1);
    EXPECT_EQ(Level().CurrentLevelId(), 1);
}

TEST_F(LevelRules, StepsWarnFromFiveAndPauseAtNone) {
    Enter(1, SampleLevel{.steps = 7});
    NoteAll(Event::Match_UpdateNewLeftSteps, "left");
    NoteAll(Event::Match_ShowStepLimitParticle, "warn");
    NoteAll(Event::Match_PlayYurbelImmortalAnim, "mood");
    Spend(2);
    EXPECT_EQ(Heard(), (Lines{"left 6", "left 5", "warn 1", "mood 6"}));
    // Goes from 5 to 1, so the level must still be running.
    Spend(4);
    EXPECT_FALSE(MatchOperationController::Instance().HasInstanceCompleted);
    Heard();
    // The first of these takes the last step. The second finds none left and reports 0 again
    // instead of going below.
    Spend(2);
    EXPECT_EQ(Heard(), (Lines{"left 0", "left 0"}));
    EXPECT_TRUE(MatchOperationController::Instance().HasInstanceCompleted);

    // Bought steps bring the count from 0 to 5, still within the warning, and then to 6, where the
    // warning is called off. Hence "warn 0" is heard between "left 5" and "left 6".
    Raise(Event::Match_AddInstanceStepAmount, 5, false);
    Raise(Event::Match_AddInstanceStepAmount, 1, false);
    EXPECT_EQ(Heard(), (Lines{"mood 6", "left 5", "warn 0", "mood 7", "left 6"}));

    CollectAllTargets();
    Spend(1);
    EXPECT_EQ(Heard(), Lines{"left 5"}) << "no warning after the pass";

    // A limit of 0 means that steps are not counted, so spending one reports nothing and doesn't
    // pause the level.
    Enter(2, SampleLevel{.steps = 0});
    Spend(1);
    EXPECT_EQ(Heard(), Lines{});
}

TEST_F(LevelRules, APassIsBookedOnce) {
    LevelData data = SampleLevel{.targets = {{Red, 2}, {Blue, 12}}};
    // Three kinds of entries: gold, which must not be added to the 50 of the pass, a key that is
    // not a number, which is skipped, and an item, which is given.
    data.MatchRewardDict = {{"1010002", 500}, {"x", 1}, {std::to_string(SampleLevel::Wand), 2}};
    Enter(3, data);
    NoteAll(Event::Match_UpdateTargetLeft, "left");
    NoteAll(Event::User_AddPackageItem, "item");
    NoteAll(Event::Task_RoomTaskProgressUpdate, "task");
    NoteAll(Event::Match_CloseMatchExitMediator, "no exit");
    NoteAll(Event::Match_CloseMatchBuyStepsMediator, "no offer");

    // One more than the target asks for, and the count still stops at 0.
    Level().OnAddCollectionItem(Red, 3);
    Level().OnAddCollectionItem(Blue, 11);
    EXPECT_THAT(Level().GetUncollectedTargetElements(), ElementsAre(Blue));
    Level().OnAddCollectionItem(Blue, 1);
    // The level is passed by now, so this must not repeat the count, the item or the task
    // progress.
    Level().OnAddCollectionItem(Blue, 1);
    EXPECT_EQ(Heard(), (Lines{"left 6010004 0", "left 6010001 1", "left 6010001 0", "item 1020003 2", "task 1",
                              "no exit", "no offer"}));
    EXPECT_EQ(Level().GetTotalGoldReward(), PassGold);
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 4);
    EXPECT_EQ(PlayerMatchInfo::ClothRewardID(), DiamondReward);
    EXPECT_EQ(Play::RecordedEvents("match_win").size(), 1u);
    EXPECT_THAT(Play::Recorded("social.event", "level_reached"), ElementsAre(HasSubstr("Level=4")));
}

TEST_F(LevelRules, NothingCountsAfterGivingUpOrLeaving) {
    // Both ways out must close the books: later items, steps and coins change neither the level
    // nor the player's progress.
    const std::function<void()> endings[] = {[] { Raise(Event::Match_FailedToPassTheInstance); },
                                             [] { Raise(Event::Match_ExitCurrentInstance, true); }};
    for (const auto& end : endings) {
        Enter(1);
        end();
        CollectAllTargets();
        Spend(1);
        Raise(Event::Match_AddInstanceCoin, 10);
        EXPECT_FALSE(Level().IsPassCurrentInstance());
        EXPECT_EQ(Level().CurrentLeftSteps(), SampleLevel().steps);
        EXPECT_EQ(Level().GetTotalGoldReward(), 0);
        EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 1);
    }
}

TEST_F(LevelRules, AQuitReportsTheAttemptAsItStood) {
    Enter(1, SampleLevel{.targets = {{Blue, 12}, {Red, 4}}});
    // Entering the same level a second time is what turns the reported start type into "retry".
    Enter(1, SampleLevel{.targets = {{Blue, 12}, {Red, 4}}});
    Raise(Event::Match_SaveSelectedBombProp, {SunPearl}, false);
    Raise(Event::Match_UseHelpfulPropItem, SampleLevel::WateringCan);
    Raise(Event::Match_UseHelpfulPropItem, SampleLevel::WateringCan);
    Spend(3);
    Raise(Event::Match_AddInstanceStepAmount, 5, false);
    Level().OnAddCollectionItem(Blue, 10);
    // The duration is reported in whole seconds, so 3.2 becomes 3.
    Play::Wait(3.2);
    MatchOperationController::Instance().GameExit(true);
    // The moves left are 18 - 3 + 5 = 20. The goals left are 12 - 10 = 2 for Blue and an untouched
    // 4 for Red. The used items are counts by slot, so two uses of the second booster read
    // 0_2_0_0.
    EXPECT_EQ(Play::RecordedEvents("match_quit"),
              Lines{"match_quit match_start_type=retry match_moves_target=18 match_moves_left=20 match_moves_add=5 "
                    "match_moves_add_times=1 match_used_items_1=0_1_0 match_used_items_2=0_2_0_0 "
                    "match_goals_target=12_4_0 match_goals_left=2_4_0 match_duration=3"});
}

TEST_F(LevelRules, AStreakMultipliesTheDiamondsUntilALevelIsTriedAgain) {
    std::vector<int> paid;
    // Dividing by the plain reward leaves the multiplier. Level 7 is left out because it gives
    // clothes instead of diamonds.
    for (const int level : {1, 2, 3, 5, 6, 8, 9}) paid.push_back(PassAndCollect(level) / Diamonds);
    // The multiplier follows the wins before the pass: none gives 1, one or two give 2, three or
    // more give 3. That is why seven passes end with 6 win times.
    EXPECT_THAT(paid, ElementsAre(1, 2, 2, 3, 3, 3, 3));
    EXPECT_EQ(PlayerMatchInfo::WinTimes(), 6);
    EXPECT_EQ(Level().Rewards().GetCurWinStage(), 3);

    // Leaving level 10 and entering it again makes it a retry, which brings no diamonds and ends
    // the streak.
    Enter(10);
    Travel::ToMain();
    EXPECT_EQ(PassAndCollect(10), 0);
    EXPECT_EQ(PlayerMatchInfo::WinTimes(), 0);
}

TEST_F(LevelRules, AHardLevelGivesClothesAndAnUnknownRewardIsDropped) {
    NoteAll(Event::ClothesChange_AddClotheWithFrom, "clothes");
    Enter(7);
    EXPECT_TRUE(Level().Rewards().IsShowClothReward());
    CollectAllTargets();
    Raise(Event::Match_GetFirstPassReward);
    // The first request uses up the reward, so the second one must not hand out the clothes again.
    Raise(Event::Match_GetFirstPassReward);
    EXPECT_THAT(Heard(), ElementsAre(testing::EndsWith(" 10005")));

    // No reward has the number 77. It is reported and cleared to -1, so it can't come up again at
    // the next request.
    PlayerMatchInfo::SetClothRewardID(77);
    Raise(Event::Match_GetFirstPassReward);
    EXPECT_EQ(TakeMessages("reward 77"), 1);
    EXPECT_EQ(PlayerMatchInfo::ClothRewardID(), -1);
}

TEST_F(LevelRules, AHardLevelThatNamesAStuffRowGivesDiamonds) {
    // The reward's number decides what is given: with a stuff row in place of clothes, the same
    // hard level pays diamonds.
    EditRow<LevelTypeCfgManager>(6020002, [](LevelTypeConfig& row) { row.rewardId = DiamondReward; });
    const int before = Balance(ResourceType::Diamond);
    Enter(7);
    EXPECT_FALSE(Level().Rewards().IsShowClothReward());
    CollectAllTargets();
    Raise(Event::Match_GetFirstPassReward);
    EXPECT_EQ(Balance(ResourceType::Diamond), before + Diamonds);
}

TEST_F(LevelRules, TheFactorIsDrawnFromTheRowThatFitsThePass) {
    // Each failure is followed by a new entry, so the level is running again when the pass is
    // made.
    const auto fail = [](int times) {
        while (times-- > 0) Raise(Event::Match_FailedToPassTheInstance);
        Raise(Event::Match_EnterCurrentInstance);
    };
    const auto bombs = [] { Raise(Event::Match_SaveSelectedBombProp, {SunPearl}, false); };
    const auto booster = [] { Raise(Event::Match_UseHelpfulPropItem, SampleLevel::Trowel); };
    const auto buy = [] { Raise(Event::Match_AddInstanceStepAmount, 5, false); };
    // Several cases combine two causes to show which one counts: bombs with a booster lead to row
    // 8020004, not to the bombs' row 8020003. Two failures still use the first row, five and six
    // have rows of their own, and a level without a step limit uses 8020008 whatever else
    // happened.
    const struct {
        int row, steps;
        std::function<void()> play;
    } cases[] = {
        {8020001, 3, [] {}},
        {8020002, 3, [] { Spend(3); }},
        {8020003, 3, [&] { Spend(3), bombs(); }},
        {8020004, 3, [&] { bombs(), booster(); }},
        {8020005, 3, [&] { booster(), buy(); }},
        {8020006, 3, [&] { buy(), fail(5); }},
        {8020007, 3, [&] { fail(6); }},
        {8020001, 3, [&] { fail(2); }},
        {8020008, 0, [&] { booster(), fail(6); }},
    };
    // Most rows differ only in their weights, so each is told by what the same draws make of it.
    for (const auto& [rowId, steps, play] : cases) {
        const auto row = GoldDoubleCfgManager::Instance().GetConfigByID(rowId);
        // Each factor is repeated as often as its weight says, so an even pick follows the
        // weights. Weights 1 and 2 for factors 1.5 and 3 give the list 1.5, 3, 3.
        std::vector<float> byDraw;
        for (size_t i = 0; i < row->doubleRate.size(); ++i) {
            byDraw.insert(byDraw.end(), row->doubleRate[i], row->doubleTimes[i]);
        }
        Enter(1, SampleLevel{.steps = steps});
        for (int seed = 0; seed < 20; ++seed) {
            // Leaving and entering clears what the last seed's play has counted. Without it, five
            // failures would add up over the seeds and reach another row.
            Raise(Event::Match_ExitCurrentInstance, false);
            Raise(Event::Match_EnterCurrentInstance);
            play();
            // The factor is drawn when the last target is collected. Seeding after play() and
            // right before that makes it the first draw, the same one that a fresh Random(seed)
            // makes below.
            Random::Rules() = Random(seed);
            for (const int id : Level().GetUncollectedTargetElements()) Level().OnAddCollectionItem(id, 99);
            ASSERT_EQ(Level().Rewards().ResultCoinDoubleTimes(), *Random(seed).Pick(byDraw)) << rowId;
            ASSERT_EQ(Level().Rewards().ResultCoinDoubleArry(), row->doubleTimes);
        }
    }
}

/// A level has been passed, and 30 more gold have been earned since.
class LevelPayout : public LevelFixture {
protected:
    LevelPayout() {
        Enter(1);
        CollectAllTargets();
        Raise(Event::Match_AddInstanceCoin, 30);
    }
    int Gold() const { return Balance(ResourceType::Gold) - gold_; }
    int Yurbels() const { return Balance(ResourceType::Yurbel) - yurbels_; }

    // These balances are read before the constructor's body runs, so they hold what the player had
    // before the pass. The pass and the coins then owe 50 + 30 = 80 gold and one Yurbel.
    const int gold_ = Balance(ResourceType::Gold), yurbels_ = Balance(ResourceType::Yurbel);
    const int power_ = Balance(ResourceType::Power);
};

TEST_F(LevelPayout, FlightsPayOnlyWhatAPauseHasLeft) {
    Level().Rewards().PayOwed(ResourceType::Gold, 1);
    EXPECT_EQ(Gold(), 1);
    // A pause pays the rest at once: 79 gold on top of the 1 that has landed, and the Yurbel.
    Play::Pause(1);
    EXPECT_EQ(Gold(), 80);
    Raise(Event::Match_AddInstanceCoin, 10);
    Level().Rewards().PayOwed(ResourceType::Yurbel, 1);
    // Asks for 89 while 10 are owed, so 10 are paid. The Yurbel above was paid by the pause and
    // isn't paid twice.
    Level().Rewards().PayOwed(ResourceType::Gold, 89);
    EXPECT_EQ(Gold(), 90);
    EXPECT_EQ(Yurbels(), 1);
}

TEST_F(LevelPayout, AQuitAndAKillLoseNothingAndCostNoPower) {
    // The second round finds nothing owed and must show the same balances, so a restart can't pay
    // again.
    for (const auto ending : {Play::Ending::Kill, Play::Ending::Quit}) {
        Play::Frames();
        Play::Restart(ending);
        Travel::ThroughLogin();
        EXPECT_EQ(Gold(), 80);
        EXPECT_EQ(Yurbels(), 1);
        EXPECT_EQ(Balance(ResourceType::Power), power_);
        EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 2);
    }
}

TEST_F(LevelPayout, AnAdMultipliesOnce) {
    Raise(Event::Match_MultipleCoinAfterAD, 1.5f);
    // Ignored, as the gold has been multiplied already: 80 * 1.5 = 120, where a second time would
    // make 240.
    Raise(Event::Match_MultipleCoinAfterAD, 2.0f);
    EXPECT_EQ(Level().GetTotalGoldReward(), 120);
    Raise(Event::Match_ExitCurrentInstance, false);
    EXPECT_EQ(Gold(), 120);
    EXPECT_EQ(Level().Rewards().GoldOfLastPass(), 120);
}

TEST_F(LevelPayout, AnAdThatEndsAfterLeavingIsStillPaid) {
    Raise(Event::Match_ExitCurrentInstance, false);
    // Leaving has paid 80, so an ad that doubles it owes the other 80.
    Raise(Event::Match_MultipleCoinAfterAD, 2.0f);
    EXPECT_EQ(Gold(), 160);
    EXPECT_EQ(Level().GetTotalGoldReward(), 0) << "the next level begins without gold";
}

TEST_F(LevelPayout, AFactorOfNothingLeavesTheGold) {
    // A factor of 0 is not applied, or the player would lose the 80 gold already earned.
    Raise(Event::Match_MultipleCoinAfterAD, 0.0f);
    Level().Rewards().PayAllOwed();
    EXPECT_EQ(Gold(), 80);
}

TEST_F(LevelRules, ClosingTheGameCostsAPowerInsideALevelButNotAfterGivingUp) {
    const int power = Balance(ResourceType::Power);
    // The order matters: giving up costs nothing, so the second round still starts from the
    // balance read above.
    for (const bool gaveUp : {true, false}) {
        Enter(1);
        if (gaveUp) Raise(Event::Match_FailedToPassTheInstance);
        Play::Restart();
        Travel::ThroughLogin();
        EXPECT_EQ(Balance(ResourceType::Power), gaveUp ? power : power - 1);
    }
}

}  // namespace
}  // namespace Game
