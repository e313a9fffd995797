#pragma once

#include "core/events/Subscriptions.h"
#include "core/scenes/BaseScene.h"

namespace Game {

class MatchInput;

/// One attempt at a level; a replay is a new scene. It has no data to wait for, and what it starts ends when it exits.
class MatchScene final : public BaseScene {
public:
    static constexpr const char* Name = "Match";

    explicit MatchScene(SceneController& sceneController);

    void SceneEnter(const std::string& lastSceneName) override;
    void SceneShow() override;
    void SceneExit() override;

private:
    void OnSwitchToMainScene();
    void OnSwitchToMatchScene();

    /// The board's input, whose tasks end with the scene; none until the scene is shown.
    Ref<MatchInput> MatchSceneBehaviour;
    Subscriptions subscriptions_;
};

}  // namespace Game
