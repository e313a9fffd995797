#pragma once

#include "economy/shop/OfferPanel.h"

namespace Game {

/// The lucky draw: it takes the gold and draws in the same frame, once for each opening. `RaffleFacade` registers and
/// removes it.
class RaffleGoldMediator final : public OfferPanel {
public:
    static constexpr const char* NAME = "RaffleGoldMediator";

    RaffleGoldMediator() : OfferPanel(NAME, "m_contetnt") {}

    std::string SetPackageName() const override { return "Panel_Raffle"; }
    void AddEventListener() override;
    void InitComplete() override;

private:
    void ShowGold() const;
    void OnShowComplete() override;
    void OnRaffleGoldBtnClick();
    bool Pay2Raffle() const;
    void OnHideComplete() override;

    int _costNum = 0;
};

}  // namespace Game
