/*
 * Opens and closes the memories panel on events, and keeps the proxy registered for as long as the
 * module is. Opening makes the panel visible before its data is set.
 */
#include "story/MemoriesFacade.h"

#include "story/memories/MemoriesMediator.h"
#include "story/memories/MemoriesProxy.h"

namespace Game {

void MemoriesFacade::OnRegister() {
    subscriptions_.Add(GameEventType::Memories_BuildMemoriesMediator,
                       Bind(this, &MemoriesFacade::BuildMemoriesMediator));
    subscriptions_.Add(GameEventType::Memories_CloseMemoriesMediator,
                       Bind(this, &MemoriesFacade::Close<MemoriesMediator>));
    RegisterProxy(MakeOwn<MemoriesProxy>());
}

void MemoriesFacade::OnRemove() {
    // The events go before the proxy, so a late build event finds no listener.
    subscriptions_.RemoveAll();
    RemoveProxy(MemoriesProxy::NAME);
}

void MemoriesFacade::BuildMemoriesMediator() {
    const auto mediator = Open<MemoriesMediator>();
    mediator->ChangeVisible(true);
    mediator->SetData();
}

}  // namespace Game
