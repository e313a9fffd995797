/*
 * Starts the whole game in a test process, ends it and starts it again on the same data folder, to
 * see what start-up, pause and quit do to the save, the log, the modules and the assets. The usual
 * path is a start, a change to the player data, one of two endings, and a second start whose state
 * must show the change. GameRun holds the endings and the reading of the log. Messages a test
 * expects on the console are taken with TakeMessages, which gives back how many matched.
 */
#include "main/InitGame.h"

#include <algorithm>
#include <filesystem>

#include "core/GameLoopEvents.h"
#include "core/audio/AudioManager.h"
#include "core/events/EventCenter.h"
#include "core/hotupdate/AssetsUpdateManager.h"
#include "core/hotupdate/MD5Helper.h"
#include "core/hotupdate/UpdateFolder.h"
#include "core/module/ModuleManager.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/FairyBase.h"
#include "core/ui/UIManager.h"
#include "engine/app/App.h"
#include "engine/app/Lifecycle.h"
#include "engine/assets/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/services/PlatformServices.h"
#include "engine/services/Reporting.h"
#include "engine/ui/Packages.h"
#include "support/EngineTest.h"
#include "support/FullDisk.h"
#include "support/ServerStub.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "userdata/BrandData.h"
#include "userdata/ClotheData.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerSettingInfo.h"
#include "userdata/UserDataManager.h"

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
        // Takes the first entry the folder lists, so a log file must exist by now: an empty folder
        // gives an end iterator, which has no path.
        return Files::Read(std::filesystem::directory_iterator(DataFolder() + "/logs")->path()).value();
    }
};

struct BrokenNotifications : Notifications {
    void AskPermission() override { throw std::runtime_error("broken on purpose"); }
};

struct UsableAnalytics : Analytics {
    Operation<int> Start(bool) override { return Operation<int>::Answering(Usable); }
};

// A clean first run puts level 7 on disk. In the second the permission request throws; the one
// message shows that the exception was caught and reported, and the 7 that start-up still went on
// to load the save.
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
    // The text is read from the last message instead of being written out here, so the test holds
    // whatever words the failure uses.
    const std::string failure = Messages().back().text;
    EXPECT_EQ(TakeMessages(failure), 1);
    EXPECT_NE(LogText().find(failure), std::string::npos);
    EXPECT_FALSE(ModuleManager::RetriveModule("TaskFacde"));
}

// Straight after the start the update is still running and there is no Firebase app yet; the
// frames that follow bring the app. A start-up that waited for either would fail the first two
// checks.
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
    TakeMessages("HOT UPDATE");  // the server has none, and may have said so already
}

// Both changes are made inside the pause listener, so they last only if the save and the log are
// written after the listeners have run. The restart comes without a quit, which rules out that the
// 7 was saved there.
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

// Skipping 5.5 seconds makes a one-second timer due five times. Four of these ticks are made up
// before the listener hears of the resume, and the fifth comes with the frame.
TEST_F(GameRun, TimersCatchUpBeforeAModuleHearsTheResume) {
    Play::StartGame();
    RunFrames();
    int ticks = 0, ticksAtResume = 0;
    TimeHelper::AddRealTimer(Bind(scope_, [&] { ++ticks; }), 1, TimeUnit::Second, -1);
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
    // Hidden facilities do not come back with the save, so they are left out of the expected
    // number.
    const auto shown = std::ranges::count_if(facilities, [](const auto& entry) { return !entry.second->IsHide; });
    Travel::ToMain();
    Travel::ToMatch();
    PlayerMatchInfo::SetCurrentLevelIDByGM(7);
    Quit();

    StartAgain();
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 7);
    EXPECT_EQ(std::ssize(PlayerFacilityInfo::FacilityModelDict()), shown);
}

TEST_F(GameRun, ModulesFindTheSaveLoadedAndCannotSpoilItAsTheyGo) {
    // Takes the place of the module of its name.
    struct Spoiler : ModuleFacade {
        Spoiler() : ModuleFacade("TaskFacde") {}
        void OnRegister() override {}
        // If the modules went before the save was written at the quit, this 1 would be on disk in
        // place of the 7.
        void OnRemove() override { PlayerMatchInfo::SetCurrentLevelIDByGM(1); }
    };
    ModuleManager::RegisterModule(MakeOwn<Spoiler>());
    Play::StartGame();
    RunFrames();
    PlayerMatchInfo::SetCurrentLevelIDByGM(7);
    Quit();

    // A damaged file lets us look in while the save is loading.
    Files::Write(DataFolder() + "/user/adData.json", "{");
    // Stays empty if the message does not come, and then differs from false, so the check below
    // also proves that the listener ran.
    std::optional<bool> hadModules;
    const ConsoleListener listener([&](const ConsoleMessage& message) {
        if (message.text.find("is damaged") != std::string::npos)
            hadModules = !!ModuleManager::RetriveModule("TaskFacde");
    });
    StartAgain();
    EXPECT_EQ(TakeMessages("is damaged"), 1);
    EXPECT_EQ(hadModules, false);
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 7);
}

TEST_F(GameRun, TroubleWithTheSaveIsToldOnce) {
    std::vector<std::string> tips;
    const auto startListening = [&] {
        EventCenter::Instance().AddEventListener(GameEventType::UICommon_ShowMiddleAlertTip,
                                                 Bind(scope_, [&](const std::string& tip) { tips.push_back(tip); }));
    };
    Play::StartGame();
    Play::Restart(Play::Ending::Quit, 0, [&] {
        for (const char* name : {"/user/adData.json", "/user/shopData.json"}) Files::Write(DataFolder() + name, "{");
        startListening();
    });
    RunSeconds(1);
    for (int attempt = 0; attempt < 2; ++attempt) {
        // The full disk lasts for one round, so the second failed save is a fresh failure and
        // still adds no tip. Two damaged files and two failed saves make two tips in all.
        const FullDisk full(0);
        UserDataManager::Instance().SaveNow();
        RunSeconds(1);
    }
    EXPECT_EQ(tips, (std::vector{CommonMethods::ClientString(7010403), CommonMethods::ClientString(7010402)}));
    TakeMessages(DataFolder());
}

TEST_F(GameRun, AnUpdateTakesOverAtTheStartUnlessItsFirstSceneIsBroken) {
    for (const std::string name : {"something", "scene_launch"}) {
        NewRun();
        const UpdateFolder folder;
        ASSERT_TRUE(folder.Unseal() && Files::Write(folder.NextFiles() + "/" + name, "new") &&
                    folder.Seal({{{name, MD5Helper::OfBytes("new")}}}));
        Play::StartGame();
        EXPECT_TRUE(InitGame::IsLoadAllFinished());
        // For "something" the new file must be the one in use. For "scene_launch" the bytes are no
        // scene, so the lookup must lead to another file and both sides are false.
        EXPECT_EQ(Files::Read(Bundle::FileOf(name)) == "new", name == "something");
    }
    EXPECT_GT(TakeMessages("scene_launch") + TakeMessages("Launch"), 0);
    StartAgain();
}

TEST_F(GameRun, TheLogAndTheMuteSwitchesReachTheDiskWhileTheGameRuns) {
    Play::StartGame();
    Travel::ThroughLogin();
    for (const bool isMusic : {true, false}) {
        AudioManager& audio = AudioManager::Instance();
        isMusic ? audio.SetMusicMute(true) : audio.SetSoundMute(true);
        Console::Log("still running");
        RunFrames(2);
        EXPECT_NE(LogText().find("still running"), std::string::npos);
        // A kill gives no chance to save on the way out, so the mute must have been written within
        // the two frames before it.
        Play::Restart(Play::Ending::Kill);
        EXPECT_TRUE(isMusic ? PlayerSettingInfo::MusicMute() : PlayerSettingInfo::SoundMute());
        Travel::ThroughLogin();
    }
}

TEST_F(GameRun, ASceneSwitchFreesUnusedPackagesAndParkedViews) {
    Play::StartGame();
    Travel::ToMain();
    UIManager::Instance().LoadPackageAsset("Panel_Mail");
    UIManager::Instance().RemovePackageAssets("Panel_Mail");
    EXPECT_TRUE(UI::Packages::Has("Panel_Mail"));
    // A Ref does not own its object and turns false once that is destroyed, which lets the last
    // check see the view go.
    const Ref<UI::Component> parked = UIManager::Instance().GetUIPanelByName("MainViewMediator")->PanelView;
    Travel::ToMatch();
    EXPECT_FALSE(UI::Packages::Has("Panel_Mail"));
    EXPECT_FALSE(parked);
}

TEST_F(GameRun, TheWardrobesRowsFollowAChangeOfLanguage) {
    Play::StartGame();
    const auto speak = [](LanguageType language) {
        PlayerSettingInfo::SetLanguageType(language);
        ConfigManager::ReloadLanguageTables();
    };
    speak(LanguageType::Chinese);
    // Both objects are made once, under Chinese, and must show the English rows later. A row
    // pointer kept from their construction would not follow the reload.
    const BrandData brand(30001);
    const ClotheData piece(ClothesCfgManager::Instance().GetConfigByID(10001), true);
    const std::string before = piece.Cfg->name;
    speak(LanguageType::English);
    EXPECT_EQ(brand.Cfg->name, "Morning Dew");
    EXPECT_EQ(brand.AllSuit[0]->Cfg->name, "Little Gardener");
    EXPECT_NE(piece.Cfg->name, before);
}

}  // namespace
}  // namespace Game
