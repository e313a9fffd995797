/*
 * Passes the entry object's name and the callback name ApplePayBack to ApplePay, then gives that
 * object its receiver.
 */
#include "economy/IAPayManager.h"

#include "economy/ApplePayReceiver.h"
#include "engine/scene/SceneObject.h"

namespace Game {

void IAPayManager::Init(Component& gameLoop) {
    SceneObject& object = gameLoop.Owner();
    ApplePay::AppleStoreInit(object.Name(), "ApplePayBack");
    if (!object.Find<ApplePayReceiver>()) object.Add<ApplePayReceiver>();
}

}  // namespace Game
