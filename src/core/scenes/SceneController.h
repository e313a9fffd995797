#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/scenes/BaseScene.h"
#include "engine/base/Task.h"

namespace Game {

/// Owns the current scene and switches to the next: exit, load the engine scene, enter, wait for the data, tidy the
/// UI's caches, show. `GameLoop` owns it for the run. A step that fails is reported and never leaves it switching.
class SceneController : public Object {
public:
    /// None before `InitSceneController`.
    static Ref<SceneController> Instance();

    void InitSceneController(Ref<Object> gameLauncherHost);
    /// Forgets the current scene without exiting it.
    void ReleaseSceneController();

    /// Runs a handler that makes the next scene and calls `SetScene`: at once, or when the running switch has shown its
    /// scene. Of the requests that wait, the latest wins.
    void RequestSwitch(Delegate<> handler);
    /// A first load enters the scene inside the call, on top of whatever engine scene is there.
    void SetScene(Own<BaseScene> scene, std::string loadSceneName, bool bGameFirstLoading);
    void UpdateScene();

    /// For a scene that the player will come back to, as it exits: what it has loaded stays so, in place of what its
    /// last exit has kept. Loading it all again would be most of the time behind the doors.
    void KeepAssetsOf(const std::string& sceneName);
    void DropKeptAssets();

    Ref<BaseScene> Scene() const { return _scene; }
    /// From the start of a switch until `SceneShow` has returned.
    bool IsSwitching() const { return switchesRunning_ > 0; }
    void SetUserLoginFinished() { IsUserLoginFinished = true; }

    Ref<Object> GameLauncherHost;
    /// The scene that was current before the last switch to another engine scene.
    std::string LastSceneName;
    /// The engine scene that was loaded last.
    std::string CurrentSceneName;
    bool IsUserLoginFinished = false;
    bool IsLoadingSceneAndDataFinished = true;

private:
    void LoadScene(std::string sceneName);
    Task LoadSceneAsync(std::string sceneName);
    void OnLoadSceneDataFinished() { IsLoadingSceneAndDataFinished = true; }
    void EndSwitch();

    Own<BaseScene> _scene;
    bool _isLoadingScene = false;
    int switchesRunning_ = 0;  ///< the handler, `SetScene` and the load task each count while they run
    Delegate<> heldRequest_;
    std::map<std::string, std::shared_ptr<void>> keptAssets_;
};

}  // namespace Game
