#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the memories: a gallery of pictures that main tasks unlock.
class MemoriesFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "MemoriesFacade";

    MemoriesFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void BuildMemoriesMediator();

    Subscriptions subscriptions_;
};

}  // namespace Game
