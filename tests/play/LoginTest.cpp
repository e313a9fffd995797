/*
 * Tests the way from the start of the game through the login panel into the garden, with and
 * without a server. Start installs services that write what they are told into heard_, where the
 * noted game events go too, so one list shows the order of both. PressStart empties that list and
 * answers what the press caused. A further run in the same test begins with NewRun, either after a
 * proper quit or as if the game had been killed, and finds the files that the run before has left.
 */
#include <algorithm>
#include <filesystem>

#include "core/audio/AudioManager.h"
#include "core/module/ModuleManager.h"
#include "core/resources/ObjectManager.h"
#include "core/resources/ResourceManager.h"
#include "core/scenes/SceneController.h"
#include "core/types/ResourceType.h"
#include "core/types/WorldEntry.h"
#include "core/ui/CommonMethods.h"
#include "engine/app/App.h"
#include "engine/app/Lifecycle.h"
#include "engine/app/Screen.h"
#include "engine/app/Snapshot.h"
#include "engine/assets/BundleFormat.h"
#include "engine/http/Http.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/json/Json.h"
#include "engine/render/Batch.h"
#include "engine/scene/Scenes.h"
#include "engine/services/PlatformServices.h"
#include "engine/services/Reporting.h"
#include "engine/ui/Ui.h"
#include "net/DeviceID.h"
#include "net/SynServerTime.h"
#include "net/login/LoginViewMediator.h"
#include "net/protocol/UserMessages.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/ServerStub.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/UserDataManager.h"
#include "world/CameraController.h"
#include "world/RoleAndNPCController.h"

namespace Game {
namespace {

using Lines = std::vector<std::string>;
using Manner = ServerStub::Manner;

/// The outside services note what they are told in the test's list, among the events.
template <class Interface>
struct Noting : Interface {
    // Holds a reference to the test's list and no copy, so the list must outlive the service.
    explicit Noting(Lines& lines) : heard(lines) {}
    Lines& heard;
};
// Only the name is noted and the parameters are dropped, so a login appears as "analytics login".
// The prefix tells it from the same name sent to the social service.
struct NotingAnalytics : Noting<Analytics> {
    using Noting::Noting;
    void LogEvent(const std::string& name, const EventParameters&) override { heard.push_back("analytics " + name); }
};
struct NotingSocial : Noting<Social> {
    using Noting::Noting;
    void LogEvent(const std::string& name, std::optional<double>, const EventParameters&) override {
        heard.push_back("social " + name);
    }
};
struct NotingReferrer : Noting<InstallReferrer> {
    using Noting::Noting;
    void Ask() override { heard.push_back("referrer"); }
};
struct NotingNotifications : Noting<Notifications> {
    using Noting::Noting;
    void Schedule(const Notification&) override { heard.push_back("reminder"); }
};
struct NotingStore : Noting<StorePage> {
    using Noting::Noting;
    void Open() override { heard.push_back("store"); }
};

class Login : public EngineTest, protected EventNotes {
protected:
    /// Up to the first frame, in which the panel comes up and the requests go out.
    void Start(const ServerStub* server = nullptr) {
        // The list is emptied and the server and services are put in place before the game starts,
        // so nothing that the start reports is missed. Without a server none is set, and the run
        // is offline.
        heard_.clear();
        if (server) server->Use();
        InstallService<Analytics, NotingAnalytics>(heard_);
        InstallService<Social, NotingSocial>(heard_);
        InstallService<InstallReferrer, NotingReferrer>(heard_);
        InstallService<Notifications, NotingNotifications>(heard_);
        InstallService<StorePage, NotingStore>(heard_);
        Play::StartGame();
        Play::WaitFor("m_loadingbar");
        // Chapter 0 means that there is no task data yet, as on a first run. A run that finds a
        // save keeps its own tasks.
        if (PlayerTaskInfo::ChapterID() == 0) Garden::PrepareTasks(0);  // past the opening story

        using E = GameEventType;
        // The parameters are generic because the events differ in the arguments they carry. They
        // are noted only from here on, so heard_ has no events from before the loading bar was up,
        // while the services are heard from the start.
        const auto note = [this](auto... events) { (Note(events), ...); };
        note(E::Shop_InitShopData, E::Task_InitTaskChapterData, E::Raffle_InitRaffleData, E::Ad_InitAdData,
             E::LoginView_CloseLoginViewMediator, E::Raffle_BuildRaffleMediator, E::User_InitUserBaseData,
             E::Furnish_InitFurnishRoomData, E::Plant_InitPlantData, E::MainView_ReduceUserResource,
             E::Match_ResetInstanceEnterSign, E::MainView_ClearMouseClickTime, E::Match_GetFirstPassReward);
    }
    // Ends the run with a quit and gives it frames to finish before the next begins. Tests that
    // call NewRun alone leave this out on purpose.
    void QuitAndStart(const ServerStub* server = nullptr) {
        App::Quit();
        RunFrames();
        NewRun();
        Start(server);
    }
    /// Answers what came of the press.
    Lines PressStart() {
        // The list is emptied only when the button is there, so nothing from the loading gets into
        // the answer. It is read straight after the press; what comes later is found in heard_.
        Play::WaitFor("btn_startGame");
        heard_.clear();
        Play::Press("btn_startGame");
        return heard_;
    }
    /// Answers its folder.
    std::string UseCopyOfContent() const {
        // A test can spoil the copy without harming the real content. It has to be made before the
        // game starts, as the bundles are read from the folder set here.
        const std::string content = DataFolder() + "/content";
        std::filesystem::copy(Folders::Content(), content, std::filesystem::copy_options::recursive);
        Folders::SetContent(content);
        return content;
    }
    static void BackToLogin() { Raise(GameEventType::SwitchScene_SwitchToLoginScene); }

    static bool IsOpen() { return Facade::Instance().HasMediator(LoginViewMediator::NAME); }
    static bool Plays(const char* music) { return AudioManager::Instance().GetPlayer(music).isPlaying(); }
    static bool Has(const Lines& lines, const char* line) { return std::ranges::count(lines, line) > 0; }
    static std::string TextOf(const char* name) {
        // A widget that is absent, or is not a text, gives an empty string, so this can be asked
        // in every frame of a wait.
        const auto text = Play::Find(name).As<UI::Text>();
        return text ? text->GetText() : "";
    }
    // Compares with the client's own string for the id, so the tests do not repeat the wording.
    static bool ShowsTip(int textId) { return TextOf("m_content") == CommonMethods::ClientString(textId); }
    // Reads the body of the latest login request. At least one must have arrived, so tests let the
    // server settle first.
    static UserClient LastLogin(const ServerStub& server) {
        return *Json::Read<UserClient>(server.Requests(ServerStub::LoginRoute).back().body, Json::Dialect::Server)
                    .value;
    }
};

TEST_F(Login, AFirstRunOfflineGoesThroughTheFiveStagesIntoTheGarden) {
    Start();
    EXPECT_EQ(TextOf("tipsDecs"), "Version 1.0.0");
    Lines stages;
    bool toldOffline = false;
    // The condition is asked again and again during the wait, so it also gathers what is shown
    // meanwhile. Each stage is noted once, in order of its first appearance, and the offline tip
    // counts even if it is gone by the end.
    Play::WaitUntil("the start button", [&] {
        const std::string stage = TextOf("m_describTxt");
        if (!stage.empty() && !Has(stages, stage.c_str())) stages.push_back(stage);
        toldOffline |= ShowsTip(7010181);
        return static_cast<bool>(Play::Find("btn_startGame"));
    });
    EXPECT_EQ(stages, (Lines{"Waking the garden…", "Sweeping the paths…", "Watering the flowers…",
                             "Clearing the morning mist…", "Almost there…"}));
    EXPECT_FALSE(toldOffline) << "no server is set";
    EXPECT_EQ(Http::Unanswered(), 0u);
    EXPECT_TRUE(Plays(AudioRes::LoginBGM));
    EXPECT_EQ(heard_, Lines{"analytics game_init"});

    // The whole list is compared, so order matters and so does absence: Raffle_BuildRaffleMediator
    // is noted too and must not come on a first entry.
    EXPECT_EQ(PressStart(),
              (Lines{"Shop_InitShopData", "Task_InitTaskChapterData", "Raffle_InitRaffleData", "Ad_InitAdData",
                     "LoginView_CloseLoginViewMediator", "User_InitUserBaseData", "Furnish_InitFurnishRoomData",
                     "Plant_InitPlantData", "analytics login", "MainView_ClearMouseClickTime", "reminder"}));
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(SceneController::Instance()->Scene()->SceneName, "Main");
    EXPECT_FALSE(CameraController::Instance()->IsLockCamera());
    EXPECT_TRUE(RoleAndNPCController::Instance().IsInCharacterScene);
    EXPECT_TRUE(Plays(AudioRes::MainBGM));
}

TEST_F(Login, TheSecondRunFindsEverythingAsItWasLeft) {
    Start();
    PressStart();
    // These are changed after the entry and before the quit, so the next run can know them only
    // from what was saved.
    AudioManager::Instance().SetMusicMute(true);
    PlayerMatchInfo::SetInstanceEnteredState(true);
    PlayerMatchInfo::SetClothRewardID(10004);

    QuitAndStart();
    EXPECT_TRUE(AudioManager::Instance().musicMuted());
    const Lines second = PressStart();
    EXPECT_EQ(PlayerBaseInfo::NumberOfGameEntered(), 2);
    // These come only now that there is something to build on: an earlier entry, a visited
    // instance and a piece of clothing still to be given.
    for (const char* due : {"Raffle_BuildRaffleMediator", "MainView_ReduceUserResource", "Match_ResetInstanceEnterSign",
                            "Match_GetFirstPassReward"}) {
        EXPECT_TRUE(Has(second, due)) << due;
    }

    // An end time of 1 lies far in the past, so the raffle must no longer come up by itself.
    PlayerFurnishInfo::SetRaffleEndTime(1);
    QuitAndStart();
    EXPECT_FALSE(Has(PressStart(), "Raffle_BuildRaffleMediator")) << "its period is over";
}

TEST_F(Login, ANewUserSignsUpOnceAndKeepsTheIdsButNotTheToken) {
    ServerStub server;
    Start(&server);
    ServerStub::Settle();
    // The client makes its device id before it has an account, so the first request carries this
    // id and an empty user id.
    const std::string device = LastLogin(server).credential.device_id;
    EXPECT_EQ(LastLogin(server).user_id, "");
    EXPECT_FALSE(device.empty());
    EXPECT_EQ(SynServerTime::Instance().ServerTime(), ServerStub::TimeMilli);
    // This one belongs to the start and not to the sign-up, so it is taken out before the rest is
    // compared in order.
    std::erase(heard_, "analytics game_init");
    EXPECT_EQ(heard_, (Lines{"analytics sign_up", "referrer", "social sign_up", "social first_launch"}));

    // A second kind of request shows that the token from the login reply is sent along afterwards.
    SynServerTime::Instance().SynchronousServerTime();
    ServerStub::Settle();
    EXPECT_EQ(server.Requests(ServerStub::TimeRoute).back().headers["Authorization"],
              std::string("Bearer ") + ServerStub::AccessToken);

    // Killed without a quit, and then once more with the save gone.
    for (const bool saveIsLost : {false, true}) {
        NewRun();
        // With the user folder gone the ids must still be known, so they have to be kept outside
        // it as well. Otherwise the player would sign up again and get another account.
        if (saveIsLost) Files::Remove(DataFolder() + "/user");
        Start(&server);
        ServerStub::Settle();
        EXPECT_EQ(LastLogin(server).user_id, ServerStub::UserId);
        EXPECT_EQ(LastLogin(server).credential.device_id, device);
        EXPECT_FALSE(Has(heard_, "analytics sign_up"));
    }

    PressStart();
    App::Quit();
    RunFrames();
    // Looks through every file left on disk after the quit. The token may be in none of them; the
    // device id is rightly stored, so only the logs must be without it.
    for (const auto& file : std::filesystem::recursive_directory_iterator(DataFolder())) {
        if (!file.is_regular_file()) continue;
        const std::string text = Files::Read(file.path()).value();
        EXPECT_EQ(text.find(ServerStub::AccessToken), text.npos) << file.path();
        if (file.path().extension() == ".log") EXPECT_EQ(text.find(device), text.npos);
    }
}

TEST_F(Login, WithoutAnAccountInTheReplyNobodySignsUpAndThePlayerStillEnters) {
    // Each kind of reply is paired with the tip it should bring; 0 stands for no tip at all.
    for (const auto [manner, tip] :
         {std::pair(Manner::ErrorCode, 7010182), std::pair(Manner::Rubbish, 7010181), std::pair(Manner::NoData, 0)}) {
        SCOPED_TRACE(static_cast<int>(manner));
        ServerStub server;
        server.SetManner(ServerStub::LoginRoute, manner);
        NewRun();
        Start(&server);
        // Waits for the flag that ends the login, which must be set after a failure too, or the
        // player would be kept waiting.
        ServerStub::RunUntil([] { return SceneController::Instance()->IsUserLoginFinished; });
        // Without a tip even its text widget must be absent, so an empty tip would fail here.
        EXPECT_TRUE(tip ? ShowsTip(tip) : !Play::Find("m_content"));
        EXPECT_FALSE(Has(heard_, "analytics sign_up"));
        // The two ids are joined so that one comparison shows both to be empty, the one in the
        // player's data and the one saved on the device.
        EXPECT_EQ(PlayerBaseInfo::UserID() + DeviceUserID::GetWindowsLocalSavedUserID(), "");
        PressStart();
        EXPECT_FALSE(IsOpen());
    }
}

TEST_F(Login, ALateReplySignsUpAndLeavesTheGardensMusicAlone) {
    ServerStub server;
    server.SetManner(ServerStub::LoginRoute, Manner::Late);
    Start(&server);
    // The reply is held back while the player enters, returns to the login and enters again. The
    // second visit must not send another request, and the reply arrives when the panel is long
    // closed.
    PressStart();
    BackToLogin();
    PressStart();
    server.Release();
    ServerStub::Settle();

    // Handling the reply must not start the login music over the garden's.
    EXPECT_TRUE(Plays(AudioRes::MainBGM));
    EXPECT_FALSE(Plays(AudioRes::LoginBGM));
    EXPECT_EQ(PlayerBaseInfo::UserID(), ServerStub::UserId);
    ASSERT_EQ(server.Requests(ServerStub::LoginRoute).size(), 1u) << "a second one would make a second account";
    // The id in the player's data, the one that was sent and the one saved on the device must
    // agree, or later runs would log in as another device.
    EXPECT_EQ(PlayerBaseInfo::DeviceID(), LastLogin(server).credential.device_id);
    EXPECT_EQ(DeviceID::GetWindowsLocalSavedDeviceID(), PlayerBaseInfo::DeviceID());
}

TEST_F(Login, AClientOlderThanItsSaveNeitherLogsInNorEnters) {
    ServerStub server;
    Start(&server);
    ServerStub::Settle();
    const std::string device = PlayerBaseInfo::DeviceID();
    NewRun();
    // The save claims version 9.0, which is newer than this client. It is written between the
    // runs, so that the start is the first to read it.
    Files::Write(DataFolder() + "/user/userBaseData.json", R"({"FileVersion":"9.0"})");

    Start(&server);
    TakeMessages("userBaseData.json");
    // On a normal entry a reward still to be given leads to Match_GetFirstPassReward. Its absence
    // from the lists below shows that the entry was really refused.
    PlayerMatchInfo::SetClothRewardID(10004);
    // The second press shows that the button still answers after a refusal and gives the same tip
    // again.
    for (int press = 0; press < 2; ++press) {
        EXPECT_EQ(PressStart(), (Lines{"MainView_ClearMouseClickTime", "reminder"}));
        EXPECT_TRUE(ShowsTip(7010177));
    }
    ServerStub::Settle();
    // The server is the same in both runs, so its single login request is the one from the first
    // run.
    EXPECT_EQ(server.Requests(ServerStub::LoginRoute).size(), 1u);
    EXPECT_EQ(DeviceID::GetWindowsLocalSavedDeviceID(), device);
}

TEST_F(Login, ForTheOpeningStoryThePanelStaysAndASecondPressDoesNothing) {
    Start();
    ModuleManager::RemoveModule("StoryFacade");  // which would close the panel
    // Takes back what Start prepared: without tasks and with the chapter's story unfinished, the
    // press leads to the opening story and not into the garden.
    PlayerTaskInfo::SetUserTaskInfo(0, nullptr);
    PlayerTaskInfo::SetIsChapterStoryFinished(false);
    EXPECT_TRUE(Has(PressStart(), "Plant_InitPlantData"));
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(PlayerBaseInfo::NumberOfGameEntered(), 0);
    // The list stays quite empty, without even MainView_ClearMouseClickTime, which a refused press
    // still causes. The button is therefore no longer listened to.
    EXPECT_EQ(PressStart(), Lines{});
}

TEST_F(Login, AModuleThatFailsToStartDoesNotKeepThePlayerOut) {
    Start();
    // The listener throws at Shop_InitShopData, the first of the events that the press raises. The
    // one after it must still come, the panel must close, and the error must be reported exactly
    // once.
    EventCenter::Instance().AddEventListener(GameEventType::Shop_InitShopData,
                                             Bind(scope_, [] { throw std::runtime_error("broken on purpose"); }));
    EXPECT_TRUE(Has(PressStart(), "Task_InitTaskChapterData"));
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(TakeMessages("broken on purpose"), 1);
}

TEST_F(Login, WithoutItsLogoTheGameStillGoesOn) {
    const std::string bundle = UseCopyOfContent() + "/res_prefabs_login_ui";
    // The bundle is decoded, loses the logo's entry and is written back, so it remains readable
    // and lacks just that one prefab.
    auto effects = BundleContents::Decode(Blob(Files::Read(bundle).value()));
    std::erase_if(effects.entries, [](const BundleEntry& entry) { return entry.path.ends_with("UI_Logo.prefab"); });
    Files::Write(bundle, effects.Encode());

    Start();
    // The missing logo has to be reported, although it stops nobody.
    EXPECT_GT(TakeMessages("UI_Logo"), 0);
    PressStart();
    EXPECT_FALSE(IsOpen());
}

TEST_F(Login, WithoutItsPackageThePlayerIsLetIntoTheGarden) {
    Files::Write(UseCopyOfContent() + "/loginview_desc", "rubbish");
    // Start cannot be used here: it waits for the loading bar, which belongs to the package that
    // has just been spoilt. The tasks are therefore prepared by hand.
    Play::StartGame();
    Play::Frames();
    Garden::PrepareTasks(0);
    // There is no button to press, so the game has to enter by itself, and the count of entries
    // tells when it has.
    Play::WaitUntil("the entry", [] { return PlayerBaseInfo::NumberOfGameEntered() == 1; });

    // The missing view must be reported once. The two messages below are expected as well, but
    // their number is not checked.
    EXPECT_EQ(TakeMessages("has no view"), 1);
    TakeMessages("loginview_desc");
    TakeMessages("Panel_LoginView");
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(SceneController::Instance()->IsSwitching());
    EXPECT_TRUE(Plays(AudioRes::MainBGM));
    EXPECT_GT(SynServerTime::Instance().ServerTime(), 0);
}

TEST_F(Login, TheGardenIsNeitherDrawnNorHeardBehindThePanel) {
    // Answers how many of the garden's four sounds are playing, so one test can ask both for
    // silence and for a single sound.
    const auto heard = [] {
        return std::ranges::count_if(std::array{"garden_birds", "lake", "frog", "dove"}, [](const char* name) {
            return Plays(fmt::format("Effect/scene_{}", name).c_str());
        });
    };
    // Builds the frame with and without the scenery and compares the quads. If the number is the
    // same, nothing of the land was drawn. The scenery is switched on again so that the test can
    // go on.
    const auto gardenIsDrawn = [] {
        const Ref<SceneObject> scenery = Scenes::Find("WorldMap");
        Batch with, without;
        Snapshot::Build(with);
        scenery->SetActive(false);
        Snapshot::Build(without);
        scenery->SetActive(true);
        return with.QuadCount() > without.QuadCount();
    };
    Screen::SetSize({1367, 769});
    Start();
    Play::WaitFor("btn_startGame");
    EXPECT_EQ(heard(), 0);
    EXPECT_FALSE(gardenIsDrawn());

    PressStart();
    Play::Wait(0.5);
    // The sounds take turns: one is heard soon after the entry, and the wait below needs the
    // lake's to follow.
    EXPECT_EQ(heard(), 1);
    EXPECT_TRUE(gardenIsDrawn());
    Play::WaitUntil("the next sound", [] { return Plays("Effect/scene_lake"); });
}

TEST_F(Login, EveryVisitGivesAllItsEffectsBack) {
    // Instances and cached resources are compared together, since an effect can be removed from
    // the scene while its resource stays behind.
    const auto inUse = [] {
        return std::pair(ObjectManager::Instance().InstanceCount(), ResourceManager::Instance().CachedCount());
    };
    Start();
    Play::WaitFor("btn_startGame");
    const int shown = ObjectManager::Instance().InstanceCount();
    PressStart();
    Play::Wait(10);  // until each of the garden's sounds has been loaded
    const auto inTheGarden = inUse();
    // The entry has to free 11 instances more than the garden adds: if 40 were there with the
    // panel, 29 are left.
    EXPECT_EQ(shown - inTheGarden.first, 11);

    BackToLogin();
    Play::WaitFor("btn_startGame");
    EXPECT_EQ(ObjectManager::Instance().InstanceCount(), shown);
    EXPECT_TRUE(Plays(AudioRes::LoginBGM));
    PressStart();
    // The second visit must end with the very numbers of the first; any growth would add up with
    // each return to the login.
    EXPECT_EQ(inUse(), inTheGarden);

    // Closed while its animations are still loading.
    BackToLogin();
    Travel::ToMain();
    EXPECT_EQ(ObjectManager::Instance().InstanceCount(), inTheGarden.first);
    // The resource may be unknown by now or known with no user left; value_or makes both count as
    // 0.
    EXPECT_EQ(
        ResourceManager::Instance().UsedCountOf("Assets/Res/Prefabs/Login/UI/LoginAnima_Nvzhu.prefab").value_or(0), 0);
}

TEST_F(Login, ProgressOutOfRangeKeepsTheStageAndTheSlideRunsOnce) {
    Start();
    const auto report = [](int progress, double seconds) {
        Raise(GameEventType::LoginView_UpdateLoadingProgress, progress);
        Play::Wait(seconds);
    };
    report(85, 0.05);
    // A value below the range must leave the bar where it was: 0.15 seconds after the report of 85
    // it stands at 85 and has not gone back.
    report(-1, 0.1);
    EXPECT_EQ(Play::Find("m_loadingbar").As<UI::ProgressBar>()->Value(), 85);
    // A value above 100 must not pass for the end of the loading, so the text stays at the fourth
    // of the five stages. Only the exact 100 below brings the start button.
    report(120, 0.2);
    EXPECT_EQ(TextOf("m_describTxt"), "Clearing the morning mist…");
    report(100, 0.45);
    EXPECT_TRUE(Play::Find("btn_startGame"));
}

TEST_F(Login, TheLandFollowsTheWindowBeforeAndAfterTheSlide) {
    Start();
    const Ref<UI::Widget> land = Play::Find("loadingBg"), boat = Play::Find("m_boat");
    // The gap between boat and land is kept and not their positions, since a new window size moves
    // both.
    const float onTheLake = boat->Y() - land->Y();
    Screen::SetSize({1440, 1080});
    Play::WaitFor("btn_startGame");
    EXPECT_NEAR(boat->Y() - land->Y(), onTheLake, 3.1);

    Screen::SetSize({2520, 1080});
    Play::Wait(1);
    // The land's right edge must meet the window's: its left one lies its full width before 2520.
    EXPECT_NEAR(land->X(), 2520 - LoginViewMediator::Total_Width, 0.01);
    EXPECT_NEAR(Play::Find("garden")->X(), 300, 0.01);
}

TEST_F(Login, TheUpdatePromptEndsTheGameAndOpensTheStoreOnlyForAWebAddress) {
    // Only the confirming button with a complete web address opens the store. The first two
    // addresses are good, the second being very long; the later ones are empty, have a host
    // without a dot or with an empty part, contain characters that are not allowed, or use another
    // scheme.
    const struct {
        const char* button;
        std::string address;
        bool opens;
    } cases[] = {
        {"btn_submit", "https://store.example/apps/details?id=a.b&x=%20", true},
        {"btn_submit", "http://a-b.example/" + std::string(200'000, 'x'), true},
        {"btn_cancel", "https://store.example", false},
        {"btn_submit", "", false},
        {"btn_submit", "https://store/a.b", false},
        {"btn_submit", "https://store..example", false},
        {"btn_submit", "https://store.example/$(x)", false},
        {"btn_submit", "file://store.example", false},
    };
    ServerStub server;
    for (const auto& [button, address, opens] : cases) {
        // Cut short, as one of the addresses has more than 200,000 characters.
        SCOPED_TRACE(address.substr(0, 50));
        // The address is put into the JSON text as it is, so a case must not contain quotes or
        // backslashes.
        server.SetData(ServerStub::VersionRoute,
                       R"({"latest_version":"2.0.0","is_need_update":true,"googleplay_url":")" + address + "\"}");
        NewRun();
        Start(&server);
        ServerStub::Settle();
        const Ref<UI::Window> first = UI::Root::Instance().TopModalWindow();
        ASSERT_TRUE(first);
        Raise(GameEventType::LoginView_ShowNewVersionTips, "2.0.1");
        // The reference turns false when its window has been disposed of, so this shows that the
        // prompts do not pile up.
        EXPECT_FALSE(first) << "a second prompt replaces it";
        // The start button never comes while an update is demanded, so the wait for it gives up
        // and throws.
        EXPECT_THROW(PressStart(), std::runtime_error);

        Play::Press(button);
        EXPECT_EQ(Has(heard_, "store"), opens);
        // Whether the store opens or not, both buttons end the game, which is why each case starts
        // a new run.
        EXPECT_TRUE(Lifecycle::HasQuit());
    }
}

}  // namespace
}  // namespace Game
