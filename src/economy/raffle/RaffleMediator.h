#pragma once

#include "economy/shop/OfferPanel.h"

namespace Game {

/// The wishing well: one wish for each opening, free or for an ad. `RaffleFacade` registers and removes it.
class RaffleMediator final : public OfferPanel {
public:
    static constexpr const char* NAME = "RaffleMediator";

    RaffleMediator() : OfferPanel(NAME, "m_content") {}

    std::string SetPackageName() const override { return "Panel_Raffle"; }
    void InitComplete() override;

private:
    void OnShowComplete() override;
    void OnRaffleBtnClick();
    void OnHideComplete() override;

    bool _beFree = false;
};

}  // namespace Game
