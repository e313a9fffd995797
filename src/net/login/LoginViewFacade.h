#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game::inline Module::inline User {

/// The module of the login panel and the device's login.
class LoginViewFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "LoginViewFacade";

    LoginViewFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::LoginView_BuildLoginViewMediator,
                          GameEventType::LoginView_CloseLoginViewMediator, GameEventType::LoginView_ShowNewVersionTips);
    }
};

}  // namespace Game::inline Module::inline User
