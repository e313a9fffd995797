/*
 * Tests the doors that close over the screen between the garden and a level. The tests go through
 * them both ways with EnterByDoors and GoHome, and compare the events heard on the way with the
 * expected order. They also check which textures are ready when the doors open, what is taken from
 * the package or offered at home, and that windows and objects of the side that was left don't
 * stay behind.
 */
#include <set>

#include "LevelFixture.h"
#include "core/module/Facade.h"
#include "core/ui/PopupManager.h"
#include "engine/app/Snapshot.h"
#include "engine/app/Upcoming.h"
#include "engine/base/Random.h"
#include "engine/ui/Root.h"
#include "match/MatchOperationController.h"
#include "match/level/MatchLoadingMediator.h"
#include "support/driver/Census.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

class Doors : public LevelFixture {
protected:
    // Asks what a touch in the middle of the screen would hit. It is false when the doors are gone
    // as well as when something else lies above them.
    static bool TakeTouches() {
        const auto hit = UI::Root::Instance().ObjectAt({960, 540}), doors = Play::Find(MatchLoadingMediator::NAME);
        return hit && doors && hit->IsWithin(*doors);
    }
    static void EnterByDoors(int levelId) {
        PlayerMatchInfo::SetCurrentLevelIDByGM(levelId);
        // Puts the sample board under the given id before the doors close, so the tests don't
        // depend on the real level.
        Level().SetLevel(levelId, SampleLevel());
        Travel::CloseDoorsToMatch();
        Travel::WaitForDoors();
    }
    static void GoHome() {
        MatchOperationController::Instance().GameExit(false);
        Travel::WaitForDoors();
    }
};

TEST_F(Doors, CoverEachPassageAndHandOverInOrder) {
    NoteAll(Event::SwitchScene_SwitchToMatchScene, "to match");
    NoteAll(Event::SwitchScene_SwitchToMainScene, "to main");
    NoteAll(Event::Match_BuildMatchMediator, "screen");
    NoteAll(Event::Match_CloseMatchMediator, "no screen");
    NoteAll(Event::Match_CloseMatchResultMediator, "no result");
    NoteAll(Event::Match_DoorAnimationOpenCompleted, "open");
    NoteAll(Event::Match_CloseMatchLoadingMediator, "gone");

    Travel::CloseDoorsToMatch();
    EXPECT_TRUE(TakeTouches());
    // The doors are already closing towards the match, so this request for the way back must
    // change nothing; the list below has no "to main".
    Raise(Event::Match_BuildMatchLoadingMediator, LoadingPanelType::FromMatchToMain);  // too late
    Travel::WaitForScene("Match");
    // The scene is there, but the game must not start before the doors have finished.
    EXPECT_FALSE(MatchOperationController::Instance().IsGameStart);
    Travel::WaitForDoors();
    EXPECT_TRUE(MatchOperationController::Instance().IsGameStart);
    EXPECT_FALSE(TakeTouches());
    EXPECT_EQ(Heard(), (Lines{"to match", "screen", "open"}));

    Travel::CloseDoorsToMatch();
    Travel::WaitForDoors();
    // Heard gives what has come since it was last asked. From match to match the old screen closes
    // before the new one is built.
    EXPECT_EQ(Heard(), (Lines{"no screen", "to match", "screen", "open"}));

    GoHome();
    EXPECT_EQ(Heard(), (Lines{"to main", "no screen", "no result", "open", "gone"}));
    EXPECT_FALSE(Play::Find(MatchLoadingMediator::NAME));
}

TEST_F(Doors, TheDriverHasTheTexturesOfTheNextSceneBeforeTheyOpen) {
    // Counts the texels of textures that come into sight only after the doors begin to open, which
    // means that they were not ready in time.
    const auto countLateTexels = [&] {
        bool areOpening = false;
        const Scope passage;
        EventCenter::Instance().AddEventListener(Event::MatchLoading_ShowDoorOpenAnimation,
                                                 Bind(passage, [&] { areOpening = true; }));
        Play::Wait(0.5);
        // Taken before the wait, so that the doors' own pictures are not counted as late.
        Snapshot::Take();  // the doors themselves
        Play::WaitUntil("the doors to open", [&] { return areOpening; });
        const auto inSight = [] {
            std::set<std::shared_ptr<Texture>> textures;
            // The sets hold the textures themselves, so none can be freed and its address used
            // again between the two looks.
            for (const auto& texture : Upcoming::InSight()) textures.insert(texture.lock());
            return textures;
        };
        const auto early = inSight();
        Snapshot::Take();
        int texels = 0;
        for (const auto& texture : inSight()) {
            if (!early.contains(texture)) texels += texture->Width() * texture->Height();
        }
        return texels;
    };
    // Allows 4,096 late texels: one picture of 64 by 64 passes, one of 128 by 64 fails.
    constexpr int Speck = 64 * 64;
    Snapshot::Take();
    Travel::CloseDoorsToMatch();
    EXPECT_LE(countLateTexels(), Speck);
    Play::Wait(3);
    Batch crowd;  // drives out all that the garden showed
    crowd.Begin({1, 1});
    for (int i = 0; i < 3; ++i) {
        // Reports success without writing any pixels, as only the size matters. Each of the three
        // has 4096 by 4096 texels.
        const auto anyPixels = [] { return [](std::span<std::uint8_t>) { return true; }; };
        crowd.Add(Texture::CreateDeferred(4096, 4096, anyPixels), Affine(), {0, 0, 1, 1}, Batch::WholeTexture);
    }
    Snapshot::Take(crowd);
    MatchOperationController::Instance().GameExit(false);
    EXPECT_LE(countLateTexels(), Speck);
}

TEST_F(Doors, EachChosenHelperIsTakenOnceUnlessTheTutorialGaveIt) {
    constexpr int SunPearl = 1020006;
    PlayerPackageInfo::AddPackageItem(SunPearl, 3);
    for (const bool fromTutorial : {false, true}) {
        // The helper is named twice but taken once: 3 become 2 in the first round. In the second
        // the tutorial gives it, so 2 remain, yet the level again has one bomb.
        Raise(Event::Match_SaveSelectedBombProp, {SunPearl, SunPearl}, fromTutorial);
        EnterByDoors(1);
        EXPECT_EQ(PlayerPackageInfo::GetItemCount(SunPearl), 2);
        Play::Wait(3);
        EXPECT_EQ(MatchOperationController::Instance().GetInstanceBombAmount(), 1);
        GoHome();
    }
}

TEST_F(Doors, HomeBringsTheRewardOrElseFromLevelFourTheRatingPrompt) {
    NoteAll(Event::Match_GetFirstPassReward, "reward");
    NoteAll(Event::MainView_BuildEvaluateWindow, "rating");
    const struct {
        int level;
        bool passed, hasRated;
        Lines heard;
    } cases[] = {
        {3, false, false, {}}, {4, false, false, {"rating"}}, {5, true, false, {"reward"}}, {6, false, true, {}}};
    for (const auto& [level, passed, hasRated, heard] : cases) {
        PlayerBaseInfo::SetUserEvaluated(hasRated);
        EnterByDoors(level);
        if (passed) CollectAllTargets();
        GoHome();
        EXPECT_EQ(Heard(), heard) << level;
    }
}

TEST_F(Doors, WhatWasLeftOpenOnEitherSideIsClosed) {
    Raise(Event::Backpack_BuildBackpackMediator);
    ASSERT_TRUE(Facade::Instance().HasMediator("BackpackMediator"));
    EnterByDoors(1);
    EXPECT_FALSE(Facade::Instance().HasMediator("BackpackMediator"));

    Raise(Event::Backpack_BuildBackpackMediator);
    Raise(Event::UICommon_ShowQuickBuyWindow, SampleLevel::Trowel, 1);
    ASSERT_TRUE(PopupManager::Instance().WindowOf(Popups::BuyProp));
    GoHome();
    EXPECT_FALSE(Facade::Instance().HasMediator("BackpackMediator"));
    EXPECT_FALSE(PopupManager::Instance().WindowOf(Popups::BuyProp));
}

TEST_F(Doors, LeavingAtAnyMomentOfAPassLeavesNothingBehind) {
    std::vector<Census> rounds;
    // The first round may fill caches that stay, so the third is compared with the second, when
    // nothing more should grow.
    for (int round = 0; round < 3; ++round) {
        Random::SeedRun(1);  // the same sounds in every round, as each is kept once it has played
        for (const double seconds : {0.2, 1.0, 3.0, 5.0}) {
            EnterByDoors(1);
            Raise(Event::Match_AddInstanceMagicPoint, 100);
            CollectAllTargets();
            Play::Wait(seconds);
            PlayerMatchInfo::SetClothRewardID(-1);   // its window would stay open
            PlayerFurnishInfo::SetRaffleEndTime(1);  // and so would the wishing well
            GoHome();
        }
        // Gives whatever still runs after the last exit time to end before the count.
        Play::Wait(60);
        rounds.push_back(Census::Take());
    }
    EXPECT_EQ(rounds[2].GrowthSince(rounds[1]), "");
}

}  // namespace
}  // namespace Game
