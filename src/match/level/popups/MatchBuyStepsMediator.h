#pragma once

#include "match/level/popups/GiveUpPopup.h"

namespace Game {

/// Sells further steps when they have run out. It ends with a purchase, with giving up, or to let the player look at
/// the board, after which the in-level screen opens it again.
class MatchBuyStepsMediator final : public GiveUpPopup {
public:
    static constexpr const char* NAME = "MatchBuyStepsMediator";

    MatchBuyStepsMediator() : GiveUpPopup(NAME) {}

    void GetUIElement() override;
    void InitComplete() override;

private:
    struct Offer {
        int steps = 0;
        int price = 0;
        ResourceType currency = ResourceType::None;
    };

    void SetBuyStepItem(std::string_view child, int stuffId);
    void OnClickBuyStepsBtn(Offer offer);
    void OnClickCloseBtn();
    void OnClickClothRewardCancelBtn() { HideWarning(); }
    void OnClickEndingCheckBtn();
};

}  // namespace Game
