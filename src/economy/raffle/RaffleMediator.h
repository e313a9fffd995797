#pragma once

#include "economy/raffle/RafflePanel.h"

namespace Game {

/// The wishing well: one wish for each opening, free or for an ad. The bucket goes down for a free one. `RaffleFacade`
/// registers and removes it.
class RaffleMediator final : public RafflePanel {
public:
    static constexpr const char* NAME = "RaffleMediator";

    RaffleMediator() : RafflePanel(NAME, "m_content") {}

    void AddEventListener() override;
    void InitComplete() override;

private:
    void OnShowComplete() override;
    void ShowButton();
    void OnRaffleBtnClick();
    void LowerBucket();
    void CutShort() override;
    void OnHideComplete() override;

    bool _beFree = false;
    bool isWishing_ = false;
};

}  // namespace Game
