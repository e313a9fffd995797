#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/Object.h"

namespace Game {

class SceneController;

/// One visit to the login, the home world or a level. The controller owns it from the switch that makes it current to
/// the next one. It listens for its switch events from its constructor to `SceneExit`, and answers them through
/// `AsSwitchRequest`.
class BaseScene : public Object {
public:
    /// Begins the scene's loading, which must sooner or later raise `SwitchScene_LoadSceneDataFinished`.
    virtual void SceneEnter(const std::string& /*lastSceneName*/) {}
    /// Once, shortly after the data has loaded; not for a scene that is entered as a first load.
    virtual void SceneShow() {}
    /// Every frame, except while data is loading.
    virtual void SceneUpdate() {}
    virtual void SceneExit() {}

    /// The tutorial step that waits for a reward window to close; 0 for none. Only the home world holds one.
    virtual int ToEexcutedTutorialld() const { return 0; }

    const std::string SceneName;
    std::string LastSceneName;
    bool IsScenenLoadFinished = false;

protected:
    BaseScene(SceneController& sceneController, std::string sceneName)
        : SceneName(std::move(sceneName)), _sceneController(sceneController) {}

    /// The listener for a switch event: it passes the handler to `SceneController::RequestSwitch`.
    Delegate<> AsSwitchRequest(Delegate<> handler);

    SceneController& _sceneController;
};

}  // namespace Game
