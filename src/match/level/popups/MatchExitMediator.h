#pragma once

#include "match/level/popups/GiveUpPopup.h"

namespace Game {

/// Asks whether the player really wants to leave a running level, which costs a power.
class MatchExitMediator final : public GiveUpPopup {
public:
    static constexpr const char* NAME = "MatchExitMediator";

    MatchExitMediator() : GiveUpPopup(NAME) {}

    void GetUIElement() override;
    void InitComplete() override;

private:
    void OnClickExitBtn();
};

}  // namespace Game
