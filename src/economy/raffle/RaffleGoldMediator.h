#pragma once

#include "economy/raffle/LuckyWheel.h"
#include "economy/raffle/RafflePanel.h"

namespace Game {

/// The lucky draw: it takes the gold and draws in the same frame, once for each opening, and then turns its wheel.
/// `RaffleFacade` registers and removes it.
class RaffleGoldMediator final : public RafflePanel {
public:
    static constexpr const char* NAME = "RaffleGoldMediator";

    RaffleGoldMediator() : RafflePanel(NAME, "m_contetnt") {}

    void AddEventListener() override;
    void InitComplete() override;

private:
    void ShowGold() const;
    void OnShowComplete() override;
    void OnRaffleGoldBtnClick();
    bool Pay2Raffle() const;
    void CutShort() override { wheel_->Finish(); }
    void OnHideComplete() override;

    int _costNum = 0;
    Own<LuckyWheel> wheel_;  ///< while it turns, and until the panel goes
};

}  // namespace Game
