#include "support/driver/Travel.h"

#include "core/events/EventCenter.h"
#include "core/scenes/SceneController.h"
#include "support/driver/Play.h"

namespace Game::Travel {

void WaitForScene(const std::string& name) {
    Play::WaitUntil("the scene " + name, [&] {
        const Ref<SceneController> controller = SceneController::Instance();
        return controller && !controller->IsSwitching() && controller->Scene()->SceneName == name;
    });
}

void ThroughLogin() {
    Play::WaitFor("btn_startGame");
    Play::Wait(1);
    Play::Press("btn_startGame");
    Play::WaitUntil("the login panel to close", [] { return !Play::Find("btn_startGame"); });
}

void ToMain() {
    if (!SceneController::Instance()) WaitForScene("Login");
    EventCenter::Instance().TriggerEvent(GameEventType::LoginView_CloseLoginViewMediator);
    EventCenter::Instance().TriggerEvent(GameEventType::SwitchScene_SwitchToMainScene);
    WaitForScene("Main");
}

void ToMatch() {
    EventCenter::Instance().TriggerEvent(GameEventType::SwitchScene_SwitchToMatchScene);
    WaitForScene("Match");
}

}  // namespace Game::Travel
