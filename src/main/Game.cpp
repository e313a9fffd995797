/*
 * Prepares the run and loads its first scene. The component kinds are registered ahead of the
 * load, because the scene's components, `GameLoop` among them, are created from them by name.
 */
#include "main/Game.h"

#include <stdexcept>

#include "core/hotupdate/UpdateFolder.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/Scenes.h"
#include "main/GameLoop.h"
#include "match/MatchComponents.h"
#include "services/StandIns.h"
#include "world/Ambience.h"
#include "world/CameraController.h"
#include "world/CloudSort.h"
#include "world/Drift.h"
#include "world/RoleAndNPCController.h"
#include "world/Understudy.h"

namespace Game {

void StartGame() {
    ComponentKinds::Register<GameLoop>("GameLoop");
    ComponentKinds::Register<Ambience>("Ambience");
    ComponentKinds::Register<CameraController>("CameraController");
    ComponentKinds::Register<CloudSort>("CloudSort");
    ComponentKinds::Register<Drift>("Drift");
    ComponentKinds::Register<Understudy>("Understudy");
    RoleAndNPCController::RegisterKinds();
    RegisterMatchComponents();
    InstallStandIns();

    // The first scene is the first bundle to be opened, so a finished update has to take over before it.
    Guard([] { UpdateFolder().Activate(); });
    // If the scene doesn't load, the update is dropped and the load tried once more. When `Drop`
    // returns false there is no second attempt, and the start fails.
    if (Scenes::LoadNow("Launch") || (UpdateFolder().Drop() && Scenes::LoadNow("Launch"))) return;
    throw std::runtime_error("The game cannot start without its first scene");
}

}  // namespace Game
