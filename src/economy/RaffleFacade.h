#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the wish raffle and the gold raffle.
class RaffleFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "RaffleFacade";

    RaffleFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        CloseAgain(GameEventType::Raffle_BuildRaffleMediator, GameEventType::Raffle_CloseRaffleMediator);
        CloseAgain(GameEventType::Raffle_BuildRaffleGoldMediator, GameEventType::Raffle_CloseRaffleGoldMediator);
        HearWithoutAnswer(GameEventType::Raffle_CloseRaffleMediator, GameEventType::Raffle_CloseRaffleGoldMediator);
    }
};

}  // namespace Game
