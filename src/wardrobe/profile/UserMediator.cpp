/*
 * Makes the profile window on the first request, shows it, and tears it down when it leaves the
 * stage; events that open other panels only hide it.
 */
#include "wardrobe/profile/UserMediator.h"

#include "core/ui/FirstOpening.h"
#include "core/ui/MakeWindow.h"
#include "wardrobe/profile/UserAvatarWindow.h"

namespace Game {

using Event = GameEventType;

void UserMediator::AddEventListener() {
    for (const auto show : {Event::User_ShowUserInfoWindow, Event::User_ShowUserAvatarWindow}) {
        subscriptions_.Add(show, Bind(this, &UserMediator::ShowUserAvatarWindow));
    }
    // The resource bar leads to the shop, to a level and to the tasks' stories, which would all lie below the window.
    subscriptions_.Add(Event::Shop_BuildShopMediator, Bind(this, [this](GoodsType) { MakeWay(); }));
    subscriptions_.Add(Event::Match_BuildMatchInfoMediator, Bind(this, [this](MatchInfoType) { MakeWay(); }));
    subscriptions_.Add(Event::Task_BuildTaskMediator, Bind(this, &UserMediator::MakeWay));
}

void UserMediator::RemoveEventListener() {
    subscriptions_.RemoveAll();
    DestroyWindow();
}

void UserMediator::ShowUserAvatarWindow() {
    if (!window_) {
        window_ = MakeWindow<UserAvatarWindow>(SetPackageName());
        // Without a window the mediator has nothing to own, so it asks for its own closing.
        if (!window_) return Raise(Event::User_CloseUserMediator);
        // Added once, when the window is made: showing an existing window again must not add a
        // second handler.
        window_->RemovedFromStage().Add(Bind(this, &UserMediator::DestroyWindow));
    }
    window_->SetModal(true);
    window_->Show();
    window_->CentreOnRoot();
    window_->InitComplete(true);
    CheckOpenBeginnerTutorial(UserAvatarWindow::NAME);
}

void UserMediator::MakeWay() {
    // Teardown is left to the handler on `RemovedFromStage`, so hiding does not drop the reference
    // here.
    if (window_) window_->Hide();
}

void UserMediator::DestroyWindow() {
    TearDown(window_);
}

}  // namespace Game
