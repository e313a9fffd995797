#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

class RequestTipsWindow;
class ShopProxy;

/// The module of the shop, the gift bag and the wait for a payment. It also supplies the alert of a purchase.
class ShopFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "ShopFacade";

    ShopFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void BuildShopMediator(GoodsType page);
    void BuildShopMediatorWithOutMainUI(GoodsType page);
    void BuildShopGiftMediator();
    void MakeWayForTasks();
    void OnShowRequestWindow(int tipId);
    void OnCloseRequestWindow();
    void OnRequestWindowRemoved();

    Ref<ShopProxy> proxy_;
    Ref<RequestTipsWindow> requestWindow_;
    Subscriptions subscriptions_;
};

}  // namespace Game
