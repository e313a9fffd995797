#pragma once

#include "core/events/Subscriptions.h"
#include "economy/shop/ShopPanel.h"

namespace Game {

/// The offer of the gift bag: its clothes, its gold, the price and the time left. Its button works once, so a second
/// try needs a new panel. `ShopFacade` registers and removes it.
class ShopGiftMediator final : public ShopPanel {
public:
    static constexpr const char* NAME = "ShopGiftMediator";

    ShopGiftMediator() : ShopPanel(NAME) {}

    void AddEventListener() override;
    void RemoveEventListener() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    template <class T = UI::Widget>
    Ref<T> Part(std::string_view name) const {
        return RequireChild<T>(Child<UI::Component>("m_content"), name);
    }

    void ShowOffer();
    void ShowTimeLeft();
    void OnMinute();
    void StopCountdown();
    void OnShown() override;
    void OnBuy();
    void OnHidden() override;

    int _leftSeconds = 0;
    int _cdTimer = 0;
    bool _beExecutePay = false;
    Subscriptions subscriptions_;
};

}  // namespace Game
