#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the backpack: its proxy and its panel. It also supplies the economy's popups, which have no module of
/// their own.
class BackpackFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "BackpackFacade";

    BackpackFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildBackpackMediator();
    void MakeWayForTasks();
    void OnCloseBackpackMediator();

    Subscriptions subscriptions_;
};

}  // namespace Game
