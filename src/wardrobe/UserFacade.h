#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the player's profile: avatar, frame and name.
class UserFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "UserFacade";

    UserFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildUserMediator();
    void OnCloseUserMediator();

    Subscriptions subscriptions_;
};

}  // namespace Game
