/*
 * Connects the events for showing and closing the room store with its mediator, and registers the
 * proxy that holds the rules. OnRemove undoes both. The isMain of the event goes to a newly made
 * mediator.
 */
#include "economy/RoomStoreFaced.h"

#include "economy/RoomStoreProxy.h"
#include "economy/roomstore/RoomStoreMediator.h"

namespace Game::inline Module::inline SpecialShop {

void RoomStoreFaced::OnRegister() {
    subscriptions_.Add(GameEventType::UI_ShowRoomStoreView, Bind(this, &RoomStoreFaced::OnShowRoomStore));
    subscriptions_.Add(GameEventType::UI_CloseRoomStoreView, Bind(this, &RoomStoreFaced::Close<RoomStoreMediator>));
    RegisterProxy(MakeOwn<RoomStoreProxy>());
}

void RoomStoreFaced::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(RoomStoreProxy::NAME);
}

void RoomStoreFaced::OnShowRoomStore(bool isMain) {
    RegisterMediator(MakeOwn<RoomStoreMediator>(isMain));
}

}  // namespace Game::inline Module::inline SpecialShop
