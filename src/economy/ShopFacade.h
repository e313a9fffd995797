#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the shop, the gift bag and the wait for a payment.
class ShopFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "ShopFacade";

    ShopFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        CloseAgain(GameEventType::Shop_BuildShopMediator, GameEventType::Shop_CloseShopMediator);
        CloseAgain(GameEventType::Shop_BuildGiftBagMediator, GameEventType::Shop_CloseGiftBagMediator);
        HearWithoutAnswer(GameEventType::Shop_BuildShopWithOutMain, GameEventType::Shop_CloseShopMediator,
                          GameEventType::Shop_CloseShopMediatorWithOutMain, GameEventType::Shop_CloseGiftBagMediator,
                          GameEventType::Shop_ShowRequestTipsWindow, GameEventType::UICommon_CloseRequestTipsWindow);
    }
};

}  // namespace Game
