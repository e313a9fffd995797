#pragma once

#include "economy/shop/OfferPanel.h"

namespace Game {

/// The offer of the gift bag: its clothes, its gold, the price and the time left. Its button works once, so a second
/// try needs a new panel. `ShopFacade` registers and removes it.
class ShopGiftMediator final : public OfferPanel {
public:
    static constexpr const char* NAME = "ShopGiftMediator";

    ShopGiftMediator() : OfferPanel(NAME, "m_content") {}

    void AddEventListener() override;
    void InitComplete() override;

private:
    void ShowOffer();
    void OnShowComplete() override;
    void OnBuy();
    void OnHideComplete() override;

    bool _beExecutePay = false;
};

}  // namespace Game
