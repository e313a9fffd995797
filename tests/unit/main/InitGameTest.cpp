#include "main/InitGame.h"

#include <algorithm>
#include <filesystem>

#include "core/GameLoopEvents.h"
#include "core/hotupdate/AssetsUpdateManager.h"
#include "core/module/ModuleManager.h"
#include "core/time/TimeHelper.h"
#include "engine/app/App.h"
#include "engine/app/Lifecycle.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/services/PlatformServices.h"
#include "engine/services/Reporting.h"
#include "support/EngineTest.h"
#include "support/ServerStub.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

class GameRun : public EngineTest {
protected:
    static void Quit() {
        App::Quit();
        RunFrames();
    }
    /// Without a quit before it, this is a process that was killed.
    void StartAgain() {
        NewRun();
        Play::StartGame();
    }
    std::string LogText() const {
        return Files::Read(std::filesystem::directory_iterator(DataFolder() + "/logs")->path()).value();
    }
};

struct BrokenNotifications : Notifications {
    void AskPermission() override { throw std::runtime_error("broken on purpose"); }
};

struct UsableAnalytics : Analytics {
    Operation<int> Start(bool) override { return Operation<int>::Answering(Usable); }
};

TEST_F(GameRun, AFailingStepOfStartUpDoesNotKeepTheSaveFromLoading) {
    Play::StartGame();
    PlayerMatchInfo::SetCurrentLevelIDByGM(7);
    Quit();

    NewRun();
    InstallService<Notifications, BrokenNotifications>();
    Play::StartGame();
    EXPECT_EQ(TakeMessages("broken on purpose"), 1);
    EXPECT_TRUE(InitGame::IsLoadAllFinished());
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 7);
    Travel::ToMain();
}

TEST_F(GameRun, AFailingStepOfTheQuitIsLoggedAndTheModulesStillGo) {
    Play::StartGame();
    ASSERT_TRUE(ModuleManager::RetriveModule("TaskFacde"));

    InitGame::QuitGameApp();  // before the first frame there is no scene controller to release
    ASSERT_FALSE(Messages().empty());
    const std::string failure = Messages().back().text;
    EXPECT_EQ(TakeMessages(failure), 1);
    EXPECT_NE(LogText().find(failure), std::string::npos);
    EXPECT_FALSE(ModuleManager::RetriveModule("TaskFacde"));
}

TEST_F(GameRun, StartUpWaitsNeitherForAnalyticsNorForAnUpdate) {
    ServerStub server;
    server.Use();
    Settings::Set("update.address", server.Address() + "/");
    InstallService<Analytics, UsableAnalytics>();
    Play::StartGame();
    EXPECT_TRUE(AssetsUpdateManager::Instance().IsUpdating());
    EXPECT_FALSE(InitGame::FirebaseApp());
    RunFrames();
    EXPECT_TRUE(InitGame::FirebaseApp());
    TakeMessages("update");  // the server has none, and may have said so already
}

TEST_F(GameRun, APauseSavesWhatItsListenersChangedAndWritesTheLog) {
    Play::StartGame();
    RunFrames();
    GameLoopEvents::OnAppPause().Add(Bind(scope_, [](bool) {
        PlayerMatchInfo::SetCurrentLevelIDByGM(7);
        Console::Write(MessageType::Log, "last words");
    }));
    Lifecycle::Pause();
    EXPECT_NE(LogText().find("last words"), std::string::npos);

    StartAgain();
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 7);
}

TEST_F(GameRun, TimersCatchUpBeforeAModuleHearsTheResume) {
    Play::StartGame();
    RunFrames();
    int ticks = 0, ticksAtResume = 0;
    TimeHelper::AddTimer(Bind(scope_, [&] { ++ticks; }), 1, TimeUnit::Second, -1);
    GameLoopEvents::OnAppPause().Add(Bind(scope_, [&](bool) { ticksAtResume = ticks; }));
    RunFrames();

    Lifecycle::Pause();
    Clock::Skip(5.5);
    Lifecycle::Resume();
    RunFrames();
    EXPECT_EQ(ticksAtResume, 4) << "the fifth is the frame's own";
}

TEST_F(GameRun, AQuitInALevelSavesEverythingThoughTheWorldsTablesAreEmpty) {
    Play::StartGame();
    const auto facilities = PlayerFacilityInfo::FacilityModelDict();
    const auto shown = std::ranges::count_if(facilities, [](const auto& entry) { return !entry.second->IsHide; });
    Travel::ToMain();
    Travel::ToMatch();
    PlayerMatchInfo::SetCurrentLevelIDByGM(7);
    Quit();

    StartAgain();
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 7);
    EXPECT_EQ(std::ssize(PlayerFacilityInfo::FacilityModelDict()), shown);
}

}  // namespace
}  // namespace Game
