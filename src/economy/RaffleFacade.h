#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the wish raffle and the gold raffle.
class RaffleFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "RaffleFacade";

    RaffleFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildRaffleMediator();
    void OnBuildRaffleGoldMediator();
    void MakeWay();
    void OnClose(const char* panel);

    Subscriptions subscriptions_;
};

}  // namespace Game
