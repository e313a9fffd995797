#include "economy/BackpackFacade.h"

#include "economy/BackpackProxy.h"
#include "economy/EconomyPopups.h"
#include "economy/backpack/BackpackMediator.h"

namespace Game {

void BackpackFacade::OnRegister() {
    RegisterProxy(MakeOwn<BackpackProxy>());
    subscriptions_.Add(GameEventType::Backpack_BuildBackpackMediator,
                       Bind(this, &BackpackFacade::OnBuildBackpackMediator));
    subscriptions_.Add(GameEventType::Backpack_CloseBackpackMediator,
                       Bind(this, &BackpackFacade::OnCloseBackpackMediator));
    SupplyEconomyPopups();
}

void BackpackFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(BackpackProxy::NAME);
}

void BackpackFacade::OnBuildBackpackMediator() {
    if (!HasMediator(BackpackMediator::NAME)) RegisterMediator(MakeOwn<BackpackMediator>());
    const auto panel = RetrieveMediator(BackpackMediator::NAME).As<BackpackMediator>();
    panel->ChangeVisible(true);
    panel->SetData();
}

void BackpackFacade::OnCloseBackpackMediator() {
    RemoveMediator(BackpackMediator::NAME);
}

}  // namespace Game
