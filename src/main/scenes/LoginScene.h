#pragma once

#include "core/events/Subscriptions.h"
#include "core/scenes/BaseScene.h"

namespace Game {

/// The first scene of every run, to which the main scene can return. It has no engine scene: it asks for the login
/// panel, which covers whatever is loaded.
class LoginScene final : public BaseScene {
public:
    static constexpr const char* Name = "Login";

    explicit LoginScene(SceneController& sceneController);

    void SceneEnter(const std::string& lastSceneName) override;
    void SceneExit() override { subscriptions_.RemoveAll(); }

private:
    void OnSwitchToMainScene();

    Subscriptions subscriptions_;
};

}  // namespace Game
