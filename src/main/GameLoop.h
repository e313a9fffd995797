#pragma once

#include "core/GameLoopEvents.h"
#include "core/scenes/SceneController.h"
#include "engine/scene/Component.h"

namespace Game {

/// The game's one entry: it turns the engine's notices into start-up, frames, pause and quit, and hosts the tasks that
/// last for the run. It stands in the first scene and survives all others.
class GameLoop final : public Component, public GameLoopEvents {
private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnFixedStep() override;
    void OnPause(bool pause) override;
    void OnQuit() override;

    Own<SceneController> _sceneController = MakeOwn<SceneController>();
};

}  // namespace Game
