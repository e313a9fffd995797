/*
 * Runs scene switches one at a time. A request runs its handler, which hands the next scene to
 * `SetScene`; that exits the old scene and either enters the new one directly or starts
 * `LoadSceneAsync`. The load then waits until the data event sets `IsLoadingSceneAndDataFinished`.
 * `switchesRunning_` spans all these steps, and when it falls to zero `EndSwitch` starts the
 * request that was held.
 */
#include "core/scenes/SceneController.h"

#include "core/events/EventCenter.h"
#include "core/resources/ObjectManager.h"
#include "core/ui/UIManager.h"
#include "engine/assets/Bundle.h"
#include "engine/scene/Scenes.h"

namespace Game {
namespace {

struct Current {
    Ref<SceneController> _instance;
};

}  // namespace

Ref<SceneController> SceneController::Instance() {
    return PerRun<Current>()._instance;
}

void SceneController::InitSceneController(Ref<Object> gameLauncherHost) {
    GameLauncherHost = std::move(gameLauncherHost);
    PerRun<Current>()._instance = this;
    EventCenter::Instance().AddEventListener(GameEventType::SwitchScene_LoadSceneDataFinished,
                                             Bind(this, &SceneController::OnLoadSceneDataFinished));
}

void SceneController::ReleaseSceneController() {
    GameLauncherHost = nullptr;
    _scene.Reset();
    LastSceneName.clear();
    DropKeptAssets();
    EventCenter::Instance().RemoveEventListener(GameEventType::SwitchScene_LoadSceneDataFinished,
                                                Bind(this, &SceneController::OnLoadSceneDataFinished));
}

void SceneController::RequestSwitch(Delegate<> handler) {
    if (IsSwitching()) {
        heldRequest_ = std::move(handler);
        return;
    }
    // Handler, `SetScene` and load nest: the count rises 1, 2, 3, falls to 1 as the calls return,
    // and to 0 when the load ends. The load must therefore take its count before `SetScene` drops
    // its own.
    ++switchesRunning_;
    Guard(handler);
    EndSwitch();
}

void SceneController::EndSwitch() {
    // The slot is emptied before the handler runs, so a request made during that switch can be
    // held in turn.
    if (--switchesRunning_ == 0 && heldRequest_) RequestSwitch(std::exchange(heldRequest_, nullptr));
}

void SceneController::SetScene(Own<BaseScene> scene, std::string loadSceneName, bool bGameFirstLoading) {
    ++switchesRunning_;
    if (_scene) {
        // Reloading the same engine scene, as from one level to the next, leaves `LastSceneName`
        // at the scene before them.
        if (CurrentSceneName != loadSceneName) LastSceneName = _scene->SceneName;
        Guard([this] { _scene->SceneExit(); });
    }
    _scene = std::move(scene);

    Guard([&] {
        // A first load leaves `CurrentSceneName` and the loading flags untouched.
        if (!bGameFirstLoading) return LoadScene(std::move(loadSceneName));
        _scene->SceneEnter("");
        if (loadSceneName == "Login") {
            Raise(GameEventType::SwitchScene_SwitchSceneComplete, loadSceneName);
        }
    });
    EndSwitch();
}

void SceneController::UpdateScene() {
    if (IsLoadingSceneAndDataFinished && _scene) _scene->SceneUpdate();
}

void SceneController::KeepAssetsOf(const std::string& sceneName) {
    // The new hold is taken before the assignment lets go of the old one, so what both cover is
    // not released in between.
    keptAssets_[sceneName] = Bundle::KeepWhatIsInUse();
}

void SceneController::DropKeptAssets() {
    keptAssets_.clear();
    Bundle::ReleaseUnused();
}

void SceneController::LoadScene(std::string sceneName) {
    if (!_isLoadingScene) StartTask(GameLauncherHost, LoadSceneAsync(std::move(sceneName)));
}

Task SceneController::LoadSceneAsync(std::string sceneName) {
    ++switchesRunning_;
    _isLoadingScene = true;
    // Must come before `SceneEnter`, which may raise the finished event at once; a later reset
    // would lose it and the wait would not end.
    IsLoadingSceneAndDataFinished = false;

    const bool loaded = (co_await Scenes::Load(sceneName)).value_or(false);
    if (loaded) CurrentSceneName = sceneName;
    if (loaded && Guard([this] { _scene->SceneEnter(LastSceneName); })) {
        while (!IsLoadingSceneAndDataFinished) co_await NextFrame();
        Guard([] { Raise(GameEventType::SwitchScene_LoadSceneAndDataCompleted); });
        Guard([] { UIManager::Instance().RemoverUnusedPackage(); });
        Guard([] { UIManager::Instance().RemoverAllPaneViewCache(); });
        Guard([] { ObjectManager::Instance().ForgetLostInstances(); });
        _isLoadingScene = false;
        // `switchesRunning_` still counts this load, so a request made during the pause waits
        // until after `SceneShow`.
        co_await Seconds{0.1};
        Guard([this] { _scene->SceneShow(); });
    } else {
        // The engine or the guard has reported why.
        _isLoadingScene = false;
        // Lets `UpdateScene` run again after a failure, as no data event may follow.
        IsLoadingSceneAndDataFinished = true;
    }
    EndSwitch();
}

}  // namespace Game
