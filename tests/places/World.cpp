/*
 * Shows the garden's land at different stages of its restoration, and the effects and pictures
 * that lie over it. Every place starts with Enter, which takes the last finished task and so
 * decides what is restored. RestoredArea and Landscape return functions that then move the camera;
 * the other places drag it, raise events or ask a controller directly.
 */
#include "core/events/EventCenter.h"
#include "core/ui/PopupManager.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/CameraController.h"
#include "world/CloseShotController.h"
#include "world/SceneEffectController.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int GateTask = 3020113;

void Enter(int lastFinishedTask) {
    Garden::Enter(lastFinishedTask);
    Play::Wait(2);  // until the login's tip has gone
}

// The controllers are asked inside the returned function and not here, since the places are built
// before a game has started.
std::function<void()> RestoredArea(int areaId) {
    return [=] {
        Enter(Garden::AllRestored);
        CameraController::Instance()->OnMoveCameraTeleport(CloseShotController::Instance().GetAreaPos(areaId));
    };
}

std::function<void()> Landscape(Vec3 centre, float size = 11) {
    return [=] {
        Enter(Garden::YardRestored);
        CameraController::Instance()->OnMoveCameraTeleport(centre);
        // A duration of zero sets the zoom at once, so that a few frames are enough and no wait is
        // needed. Larger sizes show more land: 45 takes in the whole map, 6 is close up.
        CameraController::Instance()->OnSetCameraSizeInTime(size, 0);
        Play::Frames(2);
    };
}

const Place start("world-start", "the neglected yard, and the clouds over lake and orchard", [] {
    Enter(0);
    Play::Drag({960, 400}, {960, 540});
    Play::Wait(1);
});
const Place yard("world-yard", "the restored yard with its people", [] { Enter(GateTask); });
const Place lake("world-lake", "the restored lake with its people", RestoredArea(2));
const Place orchard("world-orchard", "the restored orchard with its people", RestoredArea(3));

const Place edge("world-edge", "as far up and to the right as the camera goes", [] {
    Enter(0);
    // Each drag covers 1100 across and 700 down, so four of them ask for 4400 by 2800 and the
    // camera comes to rest at its own limit.
    for (int i = 0; i < 4; ++i) {
        Play::Drag({1500, 200}, {400, 900});
        Play::Wait(1);
    }
});

const Place wholeMap("world-map", "all the land in one picture", Landscape({-12.5f, 6.5f, 0}, 45));
const Place closest("world-close", "the yard at the closest zoom", Landscape({-38, -15, 0}, 6));
const Place farm("world-farm", "the fields south of the yard", Landscape({-42, -20.7f, 0}));
const Place woods("world-woods", "the woods in the west", Landscape({-74, -8, 0}));
const Place hills("world-hills", "the waterfall and the hills behind it", Landscape({-29, 26, 0}));
const Place village("world-village", "the village beyond the lake", Landscape({26, 11, 0}));
const Place coast("world-coast", "the bay with its lighthouse", Landscape({39, -15, 0}));

const Place unlock("area-unlock", "the celebration of the lake", [] {
    Enter(Garden::YardRestored);
    const EventCenter& events = EventCenter::Instance();
    // The unlock data is set up first, then the task is put among the finished ones, and only then
    // come the events that carry its id. Whoever hears those already finds the task finished.
    events.TriggerEvent(Event::AreaUnlock_InitAreaUnlockData);
    PlayerTaskInfo::AddFinishedTaskId(GateTask);
    events.TriggerEvent(Event::Task_TaskMainComplete, GateTask);
    Play::Wait(1.5);
    events.TriggerEvent(Event::AreaUnlock_NewAreaUnlockByTaskFinish, GateTask);
    Play::Wait(2.2);
});

const Place effects("world-effects", "the fireflies and the burst of petals that stories can show", [] {
    Enter(Garden::YardRestored);
    SceneEffectController::Instance().CreateSceneEffect({1, "Fireflies", true, false, {-40, -11, 0}}, true);
    // The fireflies get 3 seconds to spread before the petals start. The burst is brief, so it is
    // made last and seen after 0.35 seconds.
    Play::Wait(3);
    SceneEffectController::Instance().CreateSceneEffect({2, "PetalBurst", false, true, {-26, -11, 0}}, true);
    Play::Wait(0.35);
});

const Place picture("picture-window", "a story's picture over the whole screen", [] {
    Enter(0);
    PopupManager::Instance().ShowSceneSwitchWindow(true, "memory_arrival");
    Play::Wait(0.5);
});

}  // namespace
}  // namespace Game
