#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the player's profile and avatar.
class UserFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "UserFacade";

    UserFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::User_BuildUserMediator, GameEventType::User_CloseUserMediator);
    }
};

}  // namespace Game
