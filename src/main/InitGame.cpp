/*
 * Runs the start-up and the quit sequence as lists of guarded steps. `Start` stores the host
 * component, then goes through the services, the engine's settings, the tables and managers, and
 * at last the save and the modules that build on them. `QuitGameApp` settles what levels owe and
 * writes the save before it takes the managers and the world apart. Both sequences depend on their
 * order, and the state they share is small: the host, a finished flag and the analytics service.
 */
#include "main/InitGame.h"

#include "config/ConfigManager.h"
#include "core/AsyncUtils.h"
#include "core/ScreenAdapt.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/hotupdate/AssetsUpdateManager.h"
#include "core/log/LogHelper.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/SpriteHelp.h"
#include "core/scenes/SceneController.h"
#include "core/services/AndroidPush.h"
#include "core/services/ReportingStartup.h"
#include "core/time/TimeHelper.h"
#include "core/ui/UIManager.h"
#include "core/ui/reddot/RedDotManager.h"
#include "economy/IAPayManager.h"
#include "engine/app/App.h"
#include "engine/scene/Component.h"
#include "engine/services/Reporting.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Root.h"
#include "main/AppRoot.h"
#include "match/LevelStage.h"
#include "match/MatchProxy.h"
#include "net/DeviceID.h"
#include "net/WebNetManager.h"
#include "services/ApplovinAds.h"
#include "services/HelpShiftTools.h"
#include "userdata/UserDataManager.h"
#include "world/CloseShotController.h"
#include "world/MapController.h"
#include "world/RoleAndNPCController.h"
#include "world/WorldFacilityController.h"

namespace Game::inline Init {
namespace {

struct State {
    Ref<Component> _gameLoopHost;
    bool IsLoadAllFinished = false;
    Ref<Analytics> FirebaseApp;
};

// Empty until `Start` has stored the host. Some steps dereference it, so none of them may run
// before that.
Ref<Component> Host() {
    return PerRun<State>()._gameLoopHost;
}

// Runs at both ends of the game: at start-up for what an earlier run left unpaid, and at quit for
// this one. Without a match proxy no rewards are paid, but the pieces are still reported.
void PayWhatLevelsOwe() {
    if (const Ref<MatchProxy> match = MatchProxy::Find()) match->Rewards().PayAllOwed();
    LevelStage::ReportPieces();
}

}  // namespace

void InitGame::Start(Component& gameLoopHost) {
    // This has to come first, because the steps in `InitGameAll` fetch the host through `Host()`.
    PerRun<State>()._gameLoopHost = &gameLoopHost;
    InitGameAll();
    // The update manager starts after all the groups, when `IsLoadAllFinished` already returns
    // true.
    Guard([] { AssetsUpdateManager::Instance().InitAssetsUpdateManager(); });
}

bool InitGame::IsLoadAllFinished() {
    return PerRun<State>().IsLoadAllFinished;
}

Ref<Analytics> InitGame::FirebaseApp() {
    return PerRun<State>().FirebaseApp;
}

void InitGame::InitGameAll() {
    InitGameSDK();
    InitEnvironment();
    InitThirdPartPlugin();
    InitGameMiddleware();
    InitGameAssistant();
    InitGameModule();
    // The flag says that every group has been run through, not that each step succeeded, since a
    // guarded failure doesn't stop the sequence.
    PerRun<State>().IsLoadAllFinished = true;
}

void InitGame::InitGameSDK() {
    Guard([] { IAPayManager::Instance().Init(*Host()); });
    Guard([] { ApplovinAds::Instance().Init(); });
    Guard(InitFirebaseSDK);
    Guard(InitFaceBookSDK);
    Guard(InitAdjustSDK);
    Guard(DeviceIdfa::IOSIdfaInit);
    Guard(InitAndroidPush);
    Guard([] { HelpShiftTools::Instance().Init(); });
}

void InitGame::InitFirebaseSDK() {
    // The state is filled from the callback, and no later step of the start-up reads it, so a
    // missing answer holds nothing up.
    ReportingStartup::StartAnalytics(Bind(Host(), [] { PerRun<State>().FirebaseApp = &Service<Analytics>(); }));
}

void InitGame::InitFaceBookSDK() {
    ReportingStartup::ActivateSocial();
}

void InitGame::InitAdjustSDK() {
    ReportingStartup::StartAttribution();
}

void InitGame::InitAndroidPush() {
    AndroidPush::Instance().AccessToNotification();
}

// The 60 frames a second and the design size, to which the UI root scales itself, are the engine's own.
void InitGame::InitEnvironment() {
    Guard([] { App::SetScreenStaysOn(true); });
    // Only the call counts here: it brings up the UI root, and the result is dropped.
    Guard(UI::Root::Instance);
}

// JSON knows the engine's value types without being told.
void InitGame::InitThirdPartPlugin() {
    Guard([] { Tweens::SetCapacity(2500, 500); });
}

void InitGame::InitGameMiddleware() {
    Guard([] { AsyncUtils::InitAsyncUtils(Host()); });
    Guard([] { ConfigManager::LoadAllConfig(SysPathDefine::TableConfigPath); });
    Guard([] {
        // Bundles need their manager only when resources are loaded from them; with another load
        // type this step does nothing.
        if (ResourceManager::Instance().CurrentLoadType() != LoadType::AssetBundle) return;
        AssetBundleManager::Instance().InitAssetBundleManager();
    });
    Guard([] { AudioManager::Instance().Init(); });
    Guard([] { WebNetManager::Instance().InitManager(Host()); });
    Guard([] { UIManager::Instance().InitUIManager(); });
}

void InitGame::InitGameAssistant() {
    Guard(LogHelper::Init);
    Guard(TimeHelper::TimerInit);
    Guard([] { ResourceManager::Instance().InitLoadResourceAsync(Host()); });
    Guard([] { SpriteHelp::Instance().AddAtlasRequestListener(); });
}

void InitGame::InitGameModule() {
    // The save is read before the modules start, so that they find the player's data in place.
    Guard([] { UserDataManager::Instance().DeserializeAllUserDatas(); });
    Guard([] { AppRoot::Instance().Start(); });
    Guard([] { ScreenAdapt::Instance().Init(); });
    Guard([] { RedDotManager::Instance().Init(); });
    // This comes last because it needs both the save and the match module's proxy.
    Guard(PayWhatLevelsOwe);
}

void InitGame::QuitGameApp() {
    Guard([] { SpriteHelp::Instance().RemoverAtlasRequestListener(); });
    // Paying has to precede `SaveForQuit`; the other way round, these rewards would be missing
    // from the save it writes.
    Guard(PayWhatLevelsOwe);
    Guard([] { UserDataManager::Instance().SaveForQuit(); });
    // The teardown begins only now that the save has been dealt with, so a failure from here on
    // can't keep it from being written.
    Guard([] { UIManager::Instance().DestroyUIManager(); });
    Guard([] { WorldFacilityController::Instance().DestoryAllModelObjects(); });
    Guard([] { RoleAndNPCController::Instance().DestroyController(); });
    Guard([] { CloseShotController::Instance().OnDestroy(); });
    Guard([] { MapController::Instacne().OnDestroy(); });
    Guard([] { SceneController::Instance()->ReleaseSceneController(); });
    // Timers and waiting tasks end before the modules are removed, so that none comes due for a
    // module that is gone.
    Guard(TimeHelper::TimerDestroy);
    Guard(AsyncUtils::StopAllWaitingTasks);
    // The modules outlast the steps above and can still hear the events these raise.
    Guard([] { AppRoot::Instance().Quit(); });
    // No fixed step follows that would write what these steps have reported.
    Guard(LogHelper::Refrensh);
}

}  // namespace Game::inline Init
