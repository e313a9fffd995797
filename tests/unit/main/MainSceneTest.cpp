/*
 * Follows the main scene from the login or from a level and checks which events it raises and in
 * which order. EventNotes turns the noted events into lines in heard_, and whole lists are
 * compared, so a missing, extra or misplaced event fails. HomeScene starts the game;
 * BackFromALevel goes on into a level after which a tutorial is due, so that a test has only to
 * set the outcome and return. Heard() hands out the lines and empties the list, while reading
 * heard_ leaves them.
 */
#include "main/scenes/MainScene.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/module/ModuleManager.h"
#include "core/scenes/SceneController.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/base/Clock.h"
#include "engine/scene/Scenes.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

class HomeScene : public EngineTest, protected EventNotes {
protected:
    HomeScene() { Play::StartGame(); }

    EventCenter& events_ = EventCenter::Instance();
};

// Loading takes 0.2 + 0.8 + 0.1 + 0.1 = 1.2 seconds of game time, give or take 0.07. The back
// event is noted as well, and its absence from the list shows that coming from the login does not
// count as a return.
TEST_F(HomeScene, ReportsItsProgressAndIsShownAfterTheLogin) {
    Travel::WaitForScene("Login");
    NoteAll(GameEventType::LoginView_UpdateLoadingProgress, "progress");
    NoteAll(GameEventType::MainView_BuildMainViewMediator, "view");
    NoteAll(GameEventType::SwitchScene_SwitchSceneComplete, "complete");
    NoteAll(GameEventType::MainView_Back2MainView, "back");
    const double start = Clock::GameTime();
    Travel::ToMain();

    EXPECT_EQ(heard_, (Lines{"progress 40", "progress 78", "progress 89", "progress 100", "view", "complete Main"}));
    EXPECT_NEAR(Clock::GameTime() - start, 0.2 + 8 * 0.1 + 0.1 + 0.1, 0.07);
}

// The listener throws at 40, 78, 89 and 100 percent, hence four messages, and at 40 it first
// destroys the map that the loader still looks for. The view is built all the same.
TEST_F(HomeScene, ItsLoaderGoesOnAfterFailedSteps) {
    events_.AddEventListener(GameEventType::LoginView_UpdateLoadingProgress, Bind(scope_, [](int percent) {
                                 if (percent == 40) Scenes::Find("Map")->DestroyNow();
                                 throw std::runtime_error("broken on purpose");
                             }));
    NoteAll(GameEventType::MainView_BuildMainViewMediator, "view");
    Travel::ToMain();

    EXPECT_EQ(heard_, Lines{"view"});
    EXPECT_EQ(TakeMessages("broken on purpose"), 4);
    EXPECT_EQ(TakeMessages("SceneObject"), 1) << "the missing map";
}

/// The player is in the level after which the first such tutorial is due.
class BackFromALevel : public HomeScene {
protected:
    BackFromALevel() {
        Game::Tutorial::SwitchOn();
        ModuleManager::RemoveModule("BeginnerTutorialFacade");  // only the trigger counts here
        Facade::Instance().RemoveProxy("ClothesChangeProxy");
        const auto& rows = GuideCfgManager::Instance().TableDataDict();
        const auto guide = std::ranges::find_if(rows, [](const auto& row) { return row.second->premise == 4; })->second;
        step_ = guide->id;
        // The table's level ids lie 100000 above those of the player data: a row with levelId
        // 100012 gives level 12.
        level_ = guide->levelId - 100000;

        Travel::ToMain();
        Travel::ToMatch(SampleLevel());
        NoteAll(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, "tutorial");
        NoteAll(GameEventType::BeginnerTutroial_ReadyToShow, "held");
        NoteAll(GameEventType::MatchLoading_ShowDoorOpenAnimation, "doors");
        NoteAll(GameEventType::MainView_Back2MainView, "back");
    }

    void Pass() const { PlayerMatchInfo::SetCurrentLevelIDByGM(level_ + 1); }
    // The clothes are added while the switch is already under way, which Travel::ToMain would
    // leave no room for.
    void ReturnWithClothesFrom(AddClothesWinodwFrom from) {
        events_.TriggerEvent(GameEventType::SwitchScene_SwitchToMainScene);
        events_.TriggerEvent(GameEventType::ClothesChange_AddClotheWithFrom, from, 1);
        Travel::WaitForScene("Main");
    }
    void Close(const std::string& window) { events_.TriggerEvent(GameEventType::UICommon_CloseWindowPanel, window); }
    std::string Tutorial() const { return fmt::format("tutorial {}", step_); }

    int step_ = 0;
    int level_ = 0;
};

TEST_F(BackFromALevel, TheTutorialOpensOnceAndOnlyAfterAPass) {
    const auto returnAndLeave = [this] {
        Travel::ToMain();
        const Lines heard = Heard();
        Travel::ToMatch(SampleLevel());
        // Entering the level opens doors too; those lines belong to no return and are dropped.
        heard_.clear();
        return heard;
    };
    PlayerMatchInfo::SetCurrentLevelIDByGM(level_);
    EXPECT_EQ(returnAndLeave(), (Lines{"doors", "back 0"}));
    Pass();
    EXPECT_EQ(returnAndLeave(), (Lines{Tutorial(), "doors", "back 1"}));
    EXPECT_EQ(returnAndLeave(), (Lines{"doors", "back 0"}));
}

// The level is not passed here, and yet the return says 1 where an unpassed one without a reward
// says 0.
TEST_F(BackFromALevel, APieceThatIsStillToBeShownKeepsTheWishPanelAway) {
    PlayerMatchInfo::SetClothRewardID(10005);
    Travel::ToMain();
    EXPECT_EQ(Heard(), (Lines{"doors", "back 1"}));
}

TEST_F(BackFromALevel, APendingRewardHoldsTheTutorialUntilItsWindowCloses) {
    Pass();
    PlayerMatchInfo::SetClothRewardID(1);
    Travel::ToMain();
    // Closing some other window must not release the tutorial.
    Close("SettingsWindow");
    EXPECT_EQ(Heard(), (Lines{"held", "doors", "back 1"}));
    EXPECT_EQ(SceneController::Instance()->Scene().As<MainScene>()->ToEexcutedTutorialld(), step_);
    EXPECT_FALSE(BeginnerTutorialDataInfo::HadShowBeginnerTutorialId(step_));

    // The first close opens the held tutorial and marks it as shown; the second must not open it
    // again.
    Close(ClosedWindows::Reward);
    Close(ClosedWindows::Reward);
    EXPECT_EQ(heard_, Lines{Tutorial()});
    EXPECT_TRUE(BeginnerTutorialDataInfo::HadShowBeginnerTutorialId(step_));
}

TEST_F(BackFromALevel, ClothesWonInTheLevelHoldItToo) {
    Pass();
    ReturnWithClothesFrom(AddClothesWinodwFrom::Match);
    Close(ClosedWindows::ClothesGet);
    EXPECT_EQ(heard_, (Lines{"held", "doors", "back 1", Tutorial()}));
}

TEST_F(BackFromALevel, ClothesFromElsewhereDoNot) {
    Pass();
    ReturnWithClothesFrom(AddClothesWinodwFrom::Raffle);
    EXPECT_EQ(heard_, (Lines{Tutorial(), "doors", "back 1"}));
}

// The listeners are added after the first trip, so each throws once, one on the way into the level
// and one on the way home. The doors must open on both trips.
TEST_F(HomeScene, TheDoorsOpenWhateverFailedBefore) {
    Travel::ToMain();
    for (const auto event : {GameEventType::Match_BuildMatchMediator, GameEventType::MainView_BuildMainViewMediator}) {
        events_.AddEventListener(event, Bind(scope_, [] { throw std::runtime_error("broken on purpose"); }));
    }
    NoteAll(GameEventType::MatchLoading_ShowDoorOpenAnimation, "open");
    Travel::ToMatch(SampleLevel());
    Travel::ToMain();
    EXPECT_EQ(TakeMessages("broken on purpose"), 2);
    EXPECT_EQ(heard_, (Lines{"open", "open"}));
}

}  // namespace
}  // namespace Game
