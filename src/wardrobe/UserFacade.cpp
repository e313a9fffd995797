#include "wardrobe/UserFacade.h"

#include "wardrobe/profile/UserMediator.h"
#include "wardrobe/profile/UserProxy.h"

namespace Game {

void UserFacade::OnRegister() {
    RegisterProxy(MakeOwn<UserProxy>());
    subscriptions_.Add(GameEventType::User_BuildUserMediator, Bind(this, &UserFacade::OnBuildUserMediator));
    subscriptions_.Add(GameEventType::User_CloseUserMediator, Bind(this, &UserFacade::OnCloseUserMediator));
}

void UserFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(UserProxy::NAME);
}

void UserFacade::OnBuildUserMediator() {
    if (const auto panel = Open<UserMediator>()) panel->ChangeVisible(true);
}

void UserFacade::OnCloseUserMediator() {
    Close<UserMediator>();
    Raise(GameEventType::MainView_MainViewMediatorTheTop);
}

}  // namespace Game
