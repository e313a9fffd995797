/*
 * Brings up the login view on entering, and replaces itself with the main scene when the switch
 * event arrives.
 */
#include "main/scenes/LoginScene.h"

#include "core/scenes/SceneController.h"
#include "main/scenes/MainScene.h"

namespace Game {

LoginScene::LoginScene(SceneController& sceneController) : BaseScene(sceneController, Name) {
    subscriptions_.Add(GameEventType::SwitchScene_SwitchToMainScene,
                       AsSwitchRequest(Bind(this, &LoginScene::OnSwitchToMainScene)));
}

void LoginScene::SceneEnter(const std::string& /*lastSceneName*/) {
    // The flag is down while the view is built and up again before the event, so its listeners
    // find the scene loaded.
    IsScenenLoadFinished = false;
    Raise(GameEventType::LoginView_BuildLoginViewMediator);
    IsScenenLoadFinished = true;
    Raise(GameEventType::SwitchScene_LoadSceneDataFinished);
}

void LoginScene::OnSwitchToMainScene() {
    _sceneController.SetScene(MakeOwn<MainScene>(_sceneController), MainScene::Name, /*bGameFirstLoading=*/false);
}

}  // namespace Game
