/*
 * Loads the home world, shows it and leaves it again for a level or the login. The handlers are
 * subscribed on construction; SceneEnter then starts a task that sets up the map, facilities,
 * characters, clouds and effects in turn, with short pauses between. SceneShow opens the main view
 * and, after a level, lets CheckOpenBeginnerTutorial start a tutorial or store its id. A stored id
 * waits until OnWindowClose hears that a prize window has closed. SceneExit drops the scene
 * handlers before the main view closes and the reward handlers after it.
 */
#include "main/scenes/MainScene.h"

#include "config/SystemTables.h"
#include "config/WardrobeTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysConfigDefine.h"
#include "core/scenes/SceneController.h"
#include "core/services/FirebasePoint.h"
#include "core/types/TutorialSource.h"
#include "core/ui/LevelTutorial.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/Scenes.h"
#include "main/scenes/LoginScene.h"
#include "main/scenes/MatchScene.h"
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "world/CloseShotController.h"
#include "world/MapController.h"
#include "world/RoleAndNPCController.h"
#include "world/SceneEffectController.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

/// The Guide table names level n as n + 100000, and the current level is the one after that which was passed.
constexpr int PassedLevelOffset = SysConfigDefine::MATCH_INSTANCE_ID_BASE - 1;

// A listener that fails to draw the progress must not break off the loading task, which still has
// steps to run.
void ReportProgress(int percent) {
    Guard([=] { Raise(GameEventType::LoginView_UpdateLoadingProgress, percent); });
}

// The id is noted as opened before the event goes out, so a tutorial counts as shown even if its
// view then fails to build.
void OpenTutorial(int id) {
    BeginnerTutorialDataInfo::AddIdToHadOpenList(id);
    Raise(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, id);
}

}  // namespace

// The switch methods construct the new scene before they call SetScene, so these handlers already
// listen while the old scene is being left.
MainScene::MainScene(SceneController& sceneController) : BaseScene(sceneController, Name) {
    sceneEvents_.Add(GameEventType::SwitchScene_SwitchToMatchScene,
                     AsSwitchRequest(Bind(this, &MainScene::OnSwitchToMatchScene)));
    sceneEvents_.Add(GameEventType::SwitchScene_SwitchToLoginScene,
                     AsSwitchRequest(Bind(this, &MainScene::OnSwitchToLoginScene)));
    sceneEvents_.Add(GameEventType::SwitchScene_LoadClouldComplete, Bind(this, &MainScene::OnLoadClouldComplete));
    sceneEvents_.Add(GameEventType::SwitchScene_LoadFacilityComplete, Bind(this, &MainScene::OnLoadFacilityComplete));
    sceneEvents_.Add(GameEventType::SwitchScene_LoadMapBlockComplete, Bind(this, &MainScene::OnLoadMapBlockComplete));
    rewardEvents_.Add(GameEventType::UICommon_CloseWindowPanel, Bind(this, &MainScene::OnWindowClose));
    rewardEvents_.Add(GameEventType::ClothesChange_AddClotheWithFrom, Bind(this, &MainScene::OnShowMatchReward));
}

void MainScene::SceneEnter(const std::string& lastSceneName) {
    LastSceneName = lastSceneName;
    IsScenenLoadFinished = false;
    CameraStack::PutLast(CameraStack::UICamera());
    LoadMainSceneData();
}

// Every step is guarded: the doors must open whatever came before.
void MainScene::SceneShow() {
    Guard([] { Raise(GameEventType::MainView_BuildMainViewMediator); });
    if (LastSceneName == LoginScene::Name) {
        Raise(GameEventType::SwitchScene_SwitchSceneComplete, SceneName);
    } else if (LastSceneName == MatchScene::Name) {
        Guard([] { AudioManager::Instance().Play(AudioRes::MainBGM, /*loop=*/true); });
        // Stays false if the check breaks off halfway. The held id is therefore tested as well
        // below, since it may have been stored by then.
        bool hasTutorial = false;
        Guard([&] { hasTutorial = CheckOpenBeginnerTutorial(PlayerMatchInfo::CurrentLevelId()); });
        Guard([] { Raise(GameEventType::MatchLoading_ShowDoorOpenAnimation); });
        // A piece that the level has given is shown only once the doors are half open.
        const bool hasPiece =
            _beShowingMatchReward || ClothesCfgManager::Instance().GetConfigByID(PlayerMatchInfo::ClothRewardID());
        Raise(GameEventType::MainView_Back2MainView, hasTutorial || _toExecutedTutorialId != 0 || hasPiece);
    }
}

void MainScene::SceneExit() {
    // The controller is told which assets to keep before anything here is closed.
    _sceneController.KeepAssetsOf(Name);
    sceneEvents_.RemoveAll();
    Raise(GameEventType::MainView_CloseMainViewMediator);
    rewardEvents_.RemoveAll();
    _isLoadCloudComplete = _isLoadFacilityComplete = _isLoadMapBlockComplete = false;
}

void MainScene::LoadMainSceneData() {
    StartTask(_sceneController.GameLauncherHost, LoadMainSceneDataAsync());
}

// Every step is guarded: the switch waits for the last line, and a world that lacks a part is better than none.
Task MainScene::LoadMainSceneDataAsync() {
    // The percentages are fixed marks set before each stage, not measurements. 40 stands while the
    // map is set up, 78 while the facilities load and 89 during the last three steps.
    ReportProgress(40);
    Guard(InitWorldMap);
    co_await Seconds{0.2};

    ReportProgress(78);
    co_await InitWorldFacility();

    ReportProgress(89);
    Guard(LoadRoleAndNPC);
    Guard(LoadCloseShot);
    Guard(LoadSceneEffect);
    co_await Seconds{0.1};

    ReportProgress(100);
    // Tells that this task has run to its end. IsScenenLoadFinished is separate: it waits for the
    // three completion events, which may come earlier or later.
    Raise(GameEventType::SwitchScene_LoadSceneDataFinished);
}

Task MainScene::InitWorldFacility() {
    // The look-ups run inside the guard too, so a failure there costs the setup alone and the
    // areas are still tried.
    Guard([] {
        WorldFacilityController::Instance().InitWorldFacilityController(
            Scenes::Find("Map/MediumShot")->Child("FacilityNode2D"), Scenes::Find("IsometricLand"));
    });
    // The upper bound is included: an AREA_MAX_INDEX of 5 would give six areas and about 0.6
    // seconds of pauses. The pause after each area spreads the work over several frames.
    for (int area = 0; area <= WorldFacilityController::AREA_MAX_INDEX; ++area) {
        Guard([=] { WorldFacilityController::Instance().LoadWorldFacilityBySceneIndex(area); });
        co_await Seconds{0.1};
    }
}

void MainScene::InitWorldMap() {
    MapController::Instacne().Init(MapType::Main);
}

void MainScene::LoadRoleAndNPC() {
    RoleAndNPCController::Instance().InitController(CharacterSceneType::World);
}

void MainScene::LoadCloseShot() {
    CloseShotController::Instance().InitCloud();
}

void MainScene::LoadSceneEffect() {
    SceneEffectController::Instance().InitSceneEffect();
}

// Takes the flag by reference so that the three handlers share one test. The events may come in
// any order, and a repeated one changes nothing.
void MainScene::MarkLoaded(bool& flag) {
    flag = true;
    if (_isLoadCloudComplete && _isLoadFacilityComplete && _isLoadMapBlockComplete) IsScenenLoadFinished = true;
}

// A nonzero id announces that a tutorial is waiting; zero clears the hold silently.
void MainScene::SetToEexcutedTutorialld(int id) {
    _toExecutedTutorialId = id;
    if (id != 0) Raise(GameEventType::BeginnerTutroial_ReadyToShow);
}

bool MainScene::CheckOpenBeginnerTutorial(int instanceID) {
    // The current level is one past the level just passed. With level 13 current, 13 + 99999 =
    // 100012, which is the row of level 12.
    const auto id = TutorialOfLevel(BeginnerTutorialType::BackMainSceneType, instanceID + PassedLevelOffset);
    if (!id || BeginnerTutorialDataInfo::HadShowBeginnerTutorialId(*id)) return false;
    if (_beShowingMatchReward || PlayerMatchInfo::ClothRewardID() > 0) {
        // A held tutorial is not yet noted as opened. If the scene ends before the prize window
        // closes, it can still be offered another time.
        SetToEexcutedTutorialld(*id);
    } else {
        OpenTutorial(*id);
    }
    return true;
}

void MainScene::OnWindowClose(const std::string& windowName) {
    const bool isPrize = windowName == ClosedWindows::ClothesGet || windowName == ClosedWindows::Reward;
    // Other windows may close while a tutorial is held, and they leave it waiting.
    if (_toExecutedTutorialId == 0 || !isPrize) return;
    // Opened before the hold is cleared, so listeners to the opening event still read the id from
    // ToEexcutedTutorialld.
    OpenTutorial(_toExecutedTutorialId);
    SetToEexcutedTutorialld(0);
}

void MainScene::OnShowMatchReward(AddClothesWinodwFrom from, int id) {
    // Clothes from other sources neither hold back a tutorial nor count as a level's reward. Once
    // set, the flag lasts for the rest of this visit.
    if (from != AddClothesWinodwFrom::Match) return;
    _beShowingMatchReward = true;
    FirebasePoint::ReceiveRewardClothes("match3", id, 1);
}

void MainScene::OnSwitchToMatchScene() {
    _sceneController.SetScene(MakeOwn<MatchScene>(_sceneController), MatchScene::Name, /*bGameFirstLoading=*/false);
}

void MainScene::OnSwitchToLoginScene() {
    _sceneController.SetScene(MakeOwn<LoginScene>(_sceneController), LoginScene::Name, /*bGameFirstLoading=*/true);
    // A level clears this cache as it is entered; on the way to the login it is cleared here.
    // Nothing after SetScene touches a member of this scene.
    WorldFacilityController::Instance().ClearWorldFacilityCache();
}

}  // namespace Game
