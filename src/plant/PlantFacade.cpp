/*
 * Ties the nursery's model, panel and windows to the game's events. Registering subscribes the
 * handlers and adds the PlantProxy; the build event then refreshes the model and opens the panel
 * on it, and the close event saves and takes the panel down. Removal undoes the registration.
 */
#include "plant/PlantFacade.h"

#include "core/ui/MakeWindow.h"
#include "plant/PlantProxy.h"
#include "plant/panel/PlantMediator.h"
#include "plant/windows/FieldIntroWindow.h"
#include "plant/windows/FrenzyIntroWindow.h"
#include "userdata/UserDataManager.h"

namespace Game {

void PlantFacade::OnRegister() {
    using Event = GameEventType;
    subscriptions_.Add(Event::Plant_BuildPlantMediator, Bind(this, &PlantFacade::BuildPlantMediator));
    subscriptions_.Add(Event::Plant_ClosePlantMediator, Bind(this, &PlantFacade::ClosePlantMediator));
    subscriptions_.Add(Event::Plant_ShowFrenzyIntroWindow, Bind(this, &PlantFacade::ShowFrenzyIntroWindow));
    subscriptions_.Add(Event::Plant_ShowFieldLvIntroWindow, Bind(this, &PlantFacade::ShowFieldLvIntroWindow));
    RegisterProxy(MakeOwn<PlantProxy>());
}

void PlantFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(PlantProxy::NAME);
}

void PlantFacade::BuildPlantMediator() {
    // Fields earned since the last visit are opened first, so that the panel is filled from the
    // current state.
    PlantProxy::Find()->OnEnterPlantScene();
    const Ref<PlantMediator> panel = Open<PlantMediator>();
    panel->ChangeVisible(true);
    panel->SetData();
}

// A harvest changes both files.
void PlantFacade::ClosePlantMediator() {
    UserDataManager::Instance().SerializePlantData();
    UserDataManager::Instance().SerializeResourceUserData();
    const auto panel = RetrieveMediator(PlantMediator::NAME).As<PlantMediator>();
    // Asked before Close, while the panel is still there to answer; without a panel the main view
    // is not raised again.
    const bool tookMainViewsPlace = panel && panel->HasClosedMainView();
    Close<PlantMediator>();
    if (!tookMainViewsPlace) return;
    Raise(GameEventType::MainView_BuildMainViewMediator);
    Raise(GameEventType::MainView_MainViewMediatorTheTop);
}

void PlantFacade::ShowFrenzyIntroWindow() {
    if (PopUpOnce(_frenzyIntroWindow)) _frenzyIntroWindow->SetData();
}

void PlantFacade::ShowFieldLvIntroWindow(PlantTipsType type) {
    if (PopUpOnce(_fieldIntroWindow)) _fieldIntroWindow->SetData(type);
}

}  // namespace Game
