#include "core/events/EventCenter.h"
#include "core/ui/PopupManager.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/CameraController.h"
#include "world/SceneEffectController.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int GateTask = 3020113;

void Enter() {
    Play::StartGame();
    Travel::ToMain();
    Play::Wait(2);
}

const Place unlock("area-unlock", "the celebration of the lake", [] {
    Enter();
    const EventCenter& events = EventCenter::Instance();
    events.TriggerEvent(Event::AreaUnlock_InitAreaUnlockData);
    PlayerTaskInfo::AddFinishedTaskId(GateTask);
    events.TriggerEvent(Event::Task_TaskMainComplete, GateTask);
    Play::Wait(1.5);
    events.TriggerEvent(Event::AreaUnlock_NewAreaUnlockByTaskFinish, GateTask);
    Play::Wait(2.2);
});

const Place effects("world-effects", "the fireflies and the burst of petals that stories can show", [] {
    Enter();
    SceneEffectController::Instance().CreateSceneEffect({1, "Fireflies", true, false, {-40, -11, 0}}, true);
    Play::Wait(3);
    SceneEffectController::Instance().CreateSceneEffect({2, "PetalBurst", false, true, {-26, -11, 0}}, true);
    Play::Wait(0.35);
});

const Place picture("picture-window", "a story's picture over the whole screen", [] {
    Enter();
    PopupManager::Instance().ShowSceneSwitchWindow(true, "Gallery/landscape");
    Play::Wait(0.5);
});

}  // namespace
}  // namespace Game
