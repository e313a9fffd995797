#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the display over the home world, its menu and settings, and the player's balances. It also switches
/// the idle watch on and off.
class MainViewFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "MainViewFacade";

    MainViewFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildMainViewMediator();
    void OnCloseMainViewMediator();
    void ShowTestUI();
    void EnableIdleCheck(bool enable);

    Subscriptions subscriptions_;
};

}  // namespace Game
