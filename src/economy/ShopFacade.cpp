/*
 * Turns the shop's events into windows: the shop itself, the gift bag and the wait for a payment.
 * OnRegister subscribes the handlers, registers the ShopProxy and keeps a reference to it, through
 * which the handlers set state before or after opening a view. The wait window is held here, and
 * there is at most one. It is let go when it reports that it has left the stage.
 */
#include "economy/ShopFacade.h"

#include "core/ui/MakeWindow.h"
#include "core/ui/popups/RequestTipsWindow.h"
#include "economy/ShopProxy.h"
#include "economy/purchases/IAPAlterWindow.h"
#include "economy/shop/ShopGiftMediator.h"
#include "economy/shop/ShopMediator.h"

namespace Game {

void ShopFacade::OnRegister() {
    using Event = GameEventType;
    subscriptions_.Add(Event::Shop_BuildShopMediator, Bind(this, &ShopFacade::BuildShopMediator));
    subscriptions_.Add(Event::Shop_BuildShopWithOutMain, Bind(this, &ShopFacade::BuildShopMediatorWithOutMainUI));
    subscriptions_.Add(Event::Shop_CloseShopMediator, Bind(this, &ShopFacade::Close<ShopMediator>));
    subscriptions_.Add(Event::Shop_CloseShopMediatorWithOutMain, Bind(this, &ShopFacade::Close<ShopMediator>));
    subscriptions_.Add(Event::Shop_BuildGiftBagMediator, Bind(this, &ShopFacade::BuildShopGiftMediator));
    subscriptions_.Add(Event::Shop_CloseGiftBagMediator, Bind(this, &ShopFacade::Close<ShopGiftMediator>));
    subscriptions_.Add(Event::Shop_ShowRequestTipsWindow, Bind(this, &ShopFacade::OnShowRequestWindow));
    subscriptions_.Add(Event::UICommon_CloseRequestTipsWindow, Bind(this, &ShopFacade::OnCloseRequestWindow));
    subscriptions_.Add(Event::Task_BuildTaskMediator, Bind(this, &ShopFacade::MakeWayForTasks));
    RegisterProxy(MakeOwn<ShopProxy>());
    // Can be found only after the registration above. The handlers use it without a check.
    proxy_ = ShopProxy::Find();

    // The maker captures nothing of the facade. It returns the window together with the call that
    // fills it, so the data is set when that call is run.
    PopupManager::Instance().SetMaker(Popups::IAPAlter, [](int title, int text, int button, const Delegate<>& action) {
        const auto window = MakeWindow<IAPAlterWindow>();
        return Popup{window, Bind(window, [=] { window->SetData(title, text, button, action); })};
    });
}

void ShopFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(ShopProxy::NAME);
}

void ShopFacade::BuildShopMediator(GoodsType page) {
    proxy_->WitOutMainFlag = false;
    Open<ShopMediator>()->ShowMediator(page);
}

void ShopFacade::BuildShopMediatorWithOutMainUI(GoodsType page) {
    BuildShopMediator(page);
    // Set after the call, because BuildShopMediator clears the flag.
    proxy_->WitOutMainFlag = true;
}

void ShopFacade::BuildShopGiftMediator() {
    // Comes before the window opens, so that GiftLeftTime is up to date when the mediator is
    // shown.
    proxy_->RecordLXGiftEndTime();
    proxy_->WitOutMainFlag = false;
    Open<ShopGiftMediator>()->ShowMediator();
}

// Its resource bar leads there, and a task goes on in the garden or in a room.
void ShopFacade::MakeWayForTasks() {
    if (HasMediator(ShopMediator::NAME)) Raise(GameEventType::Shop_CloseShopMediator);
}

void ShopFacade::OnShowRequestWindow(int tipId) {
    // A window that is still up stays, and the new tipId is ignored. One that is already fading is
    // removed at once and replaced, so a new wait is not lost to the end of the last.
    if (requestWindow_) {
        if (!requestWindow_->IsHiding()) return;
        requestWindow_->HideImmediately();
    }
    requestWindow_ = UI::Make<RequestTipsWindow>();
    requestWindow_->RemovedFromStage().Add(Bind(this, &ShopFacade::OnRequestWindowRemoved));
    requestWindow_->Show();
    requestWindow_->CentreOnRoot();
    requestWindow_->SetData(tipId);
}

void ShopFacade::OnCloseRequestWindow() {
    // The close event also comes when no wait was shown, for instance after a purchase that was
    // resumed.
    if (!requestWindow_) return;
    requestWindow_->OnDestory();  // it must not time out while it fades
    requestWindow_->Hide();
}

void ShopFacade::OnRequestWindowRemoved() {
    TearDown(requestWindow_);
}

}  // namespace Game
