#include "main/scenes/MainScene.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/module/ModuleManager.h"
#include "core/scenes/SceneController.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/base/Clock.h"
#include "engine/scene/Scenes.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

using Lines = std::vector<std::string>;

class HomeScene : public EngineTest {
protected:
    HomeScene() { Play::StartGame(); }

    /// Notes the event as its word and its arguments.
    template <class... Args>
    void Note(GameEvent<Args...> event, std::string word) {
        events_.AddEventListener(event, Bind(scope_, [this, word](const Args&... args) {
                                     heard_.push_back((word + ... + fmt::format(" {}", args)));
                                 }));
    }
    Lines TakeHeard() { return std::exchange(heard_, {}); }

    EventCenter& events_ = EventCenter::Instance();
    Lines heard_;
};

TEST_F(HomeScene, ReportsItsProgressAndIsShownAfterTheLogin) {
    Travel::WaitForScene("Login");
    Note(GameEventType::LoginView_UpdateLoadingProgress, "progress");
    Note(GameEventType::MainView_BuildMainViewMediator, "view");
    Note(GameEventType::SwitchScene_SwitchSceneComplete, "complete");
    Note(GameEventType::MainView_Back2MainView, "back");
    const double start = Clock::GameTime();
    Travel::ToMain();

    EXPECT_EQ(heard_, (Lines{"progress 40", "progress 78", "progress 89", "progress 100", "view", "complete Main"}));
    EXPECT_NEAR(Clock::GameTime() - start, 0.2 + 8 * 0.1 + 0.1 + 0.1, 0.07);
}

TEST_F(HomeScene, ItsLoaderGoesOnAfterFailedSteps) {
    events_.AddEventListener(GameEventType::LoginView_UpdateLoadingProgress, Bind(scope_, [](int percent) {
                                 if (percent == 40) Scenes::Find("Map")->DestroyNow();
                                 throw std::runtime_error("broken on purpose");
                             }));
    Note(GameEventType::MainView_BuildMainViewMediator, "view");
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
        level_ = guide->levelId - 100000;

        Travel::ToMain();
        Travel::ToMatch(SampleLevel());
        Note(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, "tutorial");
        Note(GameEventType::BeginnerTutroial_ReadyToShow, "held");
        Note(GameEventType::MatchLoading_ShowDoorOpenAnimation, "doors");
        Note(GameEventType::MainView_Back2MainView, "back");
    }

    void Pass() const { PlayerMatchInfo::SetCurrentLevelIDByGM(level_ + 1); }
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
        const Lines heard = TakeHeard();
        Travel::ToMatch(SampleLevel());
        heard_.clear();
        return heard;
    };
    PlayerMatchInfo::SetCurrentLevelIDByGM(level_);
    EXPECT_EQ(returnAndLeave(), (Lines{"doors", "back false"}));
    Pass();
    EXPECT_EQ(returnAndLeave(), (Lines{Tutorial(), "doors", "back true"}));
    EXPECT_EQ(returnAndLeave(), (Lines{"doors", "back false"}));
}

TEST_F(BackFromALevel, APieceThatIsStillToBeShownKeepsTheWishPanelAway) {
    PlayerMatchInfo::SetClothRewardID(10005);
    Travel::ToMain();
    EXPECT_EQ(TakeHeard(), (Lines{"doors", "back true"}));
}

TEST_F(BackFromALevel, APendingRewardHoldsTheTutorialUntilItsWindowCloses) {
    Pass();
    PlayerMatchInfo::SetClothRewardID(1);
    Travel::ToMain();
    Close("SettingsWindow");
    EXPECT_EQ(TakeHeard(), (Lines{"held", "doors", "back true"}));
    EXPECT_EQ(SceneController::Instance()->Scene().As<MainScene>()->ToEexcutedTutorialld(), step_);
    EXPECT_FALSE(BeginnerTutorialDataInfo::HadShowBeginnerTutorialId(step_));

    Close(ClosedWindows::Reward);
    Close(ClosedWindows::Reward);
    EXPECT_EQ(heard_, Lines{Tutorial()});
    EXPECT_TRUE(BeginnerTutorialDataInfo::HadShowBeginnerTutorialId(step_));
}

TEST_F(BackFromALevel, ClothesWonInTheLevelHoldItToo) {
    Pass();
    ReturnWithClothesFrom(AddClothesWinodwFrom::Match);
    Close(ClosedWindows::ClothesGet);
    EXPECT_EQ(heard_, (Lines{"held", "doors", "back true", Tutorial()}));
}

TEST_F(BackFromALevel, ClothesFromElsewhereDoNot) {
    Pass();
    ReturnWithClothesFrom(AddClothesWinodwFrom::Raffle);
    EXPECT_EQ(heard_, (Lines{Tutorial(), "doors", "back true"}));
}

TEST_F(HomeScene, TheDoorsOpenWhateverFailedBefore) {
    Travel::ToMain();
    for (const auto event : {GameEventType::Match_BuildMatchMediator, GameEventType::MainView_BuildMainViewMediator}) {
        events_.AddEventListener(event, Bind(scope_, [] { throw std::runtime_error("broken on purpose"); }));
    }
    Note(GameEventType::MatchLoading_ShowDoorOpenAnimation, "open");
    Travel::ToMatch(SampleLevel());
    Travel::ToMain();
    EXPECT_EQ(TakeMessages("broken on purpose"), 2);
    EXPECT_EQ(heard_, (Lines{"open", "open"}));
}

}  // namespace
}  // namespace Game
