/*
 * Wraps a scene's switch handler so that calling it only requests the switch.
 */
#include "core/scenes/BaseScene.h"

#include "core/scenes/SceneController.h"

namespace Game {

Delegate<> BaseScene::AsSwitchRequest(Delegate<> handler) {
    return Bind(this, [this, handler] { _sceneController.RequestSwitch(handler); });
}

}  // namespace Game
