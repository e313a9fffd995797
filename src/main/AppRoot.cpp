/*
 * Lists the game's 22 modules twice, once to register them and once to remove them.
 * `ModuleManager` calls the two lists through the hooks in the header. A new module needs a line
 * in both, and its place in each list matters, because the order of removal is not simply that of
 * registration.
 */
#include "main/AppRoot.h"

#include "economy/BackpackFacade.h"
#include "economy/MailFacade.h"
#include "economy/RaffleFacade.h"
#include "economy/RoomStoreFaced.h"
#include "economy/ScenePackageFacade.h"
#include "economy/ShopFacade.h"
#include "furnish/FurnishFacade.h"
#include "mainview/MainViewFacade.h"
#include "match/MatchFacade.h"
#include "match/MatchLoadingFacade.h"
#include "net/login/LoginViewFacade.h"
#include "plant/PlantFacade.h"
#include "services/ADFacade.h"
#include "story/CharacterFileFacade.h"
#include "story/MemoriesFacade.h"
#include "story/StoryFacade.h"
#include "task/TaskFacade.h"
#include "tutorial/BeginnerTutorialFacade.h"
#include "wardrobe/ClothesCollectionFaced.h"
#include "wardrobe/UserFacade.h"
#include "world/AreaUnlockFacade.h"
#include "world/BuildingFacade.h"

namespace Game {

AppRoot& AppRoot::Instance() {
    return PerRun<AppRoot>();
}

// This is also the order in which the modules hear an event that several of them listen for.
void AppRoot::RegisterAllModule() {
    // The manager takes ownership of each module made here, and `RemoveAllModule` names them by
    // their `NAME` alone. Being first, the main view hears a shared event ahead of all the others.
    RegisterModule(MakeOwn<MainViewFacade>());
    RegisterModule(MakeOwn<LoginViewFacade>());
    RegisterModule(MakeOwn<TaskFacade>());
    RegisterModule(MakeOwn<BuildingFacade>());
    RegisterModule(MakeOwn<StoryFacade>());
    RegisterModule(MakeOwn<MatchFacade>());
    RegisterModule(MakeOwn<MatchLoadingFacade>());
    RegisterModule(MakeOwn<UserFacade>());
    RegisterModule(MakeOwn<ShopFacade>());
    RegisterModule(MakeOwn<BeginnerTutorialFacade>());
    RegisterModule(MakeOwn<PlantFacade>());
    RegisterModule(MakeOwn<ADFacade>());
    RegisterModule(MakeOwn<ScenePackageFacade>());
    RegisterModule(MakeOwn<RoomStoreFaced>());
    // Here the furnish module comes after the scene packages and the room store, so it hears a
    // shared event later than they do, although it is removed before them.
    RegisterModule(MakeOwn<FurnishFacade>());
    RegisterModule(MakeOwn<BackpackFacade>());
    RegisterModule(MakeOwn<CharacterFileFacade>());
    RegisterModule(MakeOwn<MemoriesFacade>());
    RegisterModule(MakeOwn<MailFacade>());
    RegisterModule(MakeOwn<AreaUnlockFacade>());
    RegisterModule(MakeOwn<ClothesCollectionFaced>());
    // The last place means that this module acts on a shared event when the others have already
    // done so.
    RegisterModule(MakeOwn<RaffleFacade>());
}

// Modules go in the order of registration, not in reverse, with the furnish module as the one
// exception. The main view is therefore gone first, and no later module can count on it while it
// is being removed itself.
void AppRoot::RemoveAllModule() {
    RemoveModule(MainViewFacade::NAME);
    RemoveModule(LoginViewFacade::NAME);
    RemoveModule(TaskFacade::NAME);
    RemoveModule(BuildingFacade::NAME);
    RemoveModule(StoryFacade::NAME);
    RemoveModule(MatchFacade::NAME);
    RemoveModule(MatchLoadingFacade::NAME);
    RemoveModule(UserFacade::NAME);
    RemoveModule(ShopFacade::NAME);
    RemoveModule(BeginnerTutorialFacade::NAME);
    RemoveModule(PlantFacade::NAME);
    RemoveModule(ADFacade::NAME);
    RemoveModule(FurnishFacade::NAME);  // ahead of two that were registered before it
    RemoveModule(ScenePackageFacade::NAME);
    RemoveModule(RoomStoreFaced::NAME);
    RemoveModule(BackpackFacade::NAME);
    RemoveModule(CharacterFileFacade::NAME);
    RemoveModule(MemoriesFacade::NAME);
    RemoveModule(MailFacade::NAME);
    RemoveModule(AreaUnlockFacade::NAME);
    RemoveModule(ClothesCollectionFaced::NAME);
    RemoveModule(RaffleFacade::NAME);
}

}  // namespace Game
