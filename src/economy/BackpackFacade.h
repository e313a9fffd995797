#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the backpack.
class BackpackFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "BackpackFacade";

    BackpackFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Backpack_BuildBackpackMediator, GameEventType::Backpack_CloseBackpackMediator);
    }
};

}  // namespace Game
