/*
 * Ties the backpack's proxy and panel to events. OnRegister puts up the proxy and subscribes the
 * handlers; a build event then opens, shows and fills the panel, and a close event removes it. The
 * task panel's build event takes the backpack away through that same close event.
 */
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
    subscriptions_.Add(GameEventType::Task_BuildTaskMediator, Bind(this, &BackpackFacade::MakeWayForTasks));
    SupplyEconomyPopups();
}

void BackpackFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(BackpackProxy::NAME);
}

void BackpackFacade::OnBuildBackpackMediator() {
    const auto panel = Open<BackpackMediator>();
    panel->ChangeVisible(true);
    panel->SetData();
}

// Its resource bar leads there, and a task goes on in the garden or in a room.
void BackpackFacade::MakeWayForTasks() {
    // Goes through the event, so other listeners of the close hear it too; without an open panel
    // nothing is raised.
    if (HasMediator(BackpackMediator::NAME)) Raise(GameEventType::Backpack_CloseBackpackMediator);
}

void BackpackFacade::OnCloseBackpackMediator() {
    RemoveMediator(BackpackMediator::NAME);
}

}  // namespace Game
