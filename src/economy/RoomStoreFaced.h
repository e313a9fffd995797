#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game::inline Module::inline SpecialShop {

/// The module of the room store.
class RoomStoreFaced final : public ModuleFacade {
public:
    static constexpr const char* NAME = "RoomStoreFaced";

    RoomStoreFaced() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnShowRoomStore(bool isMain);

    Subscriptions subscriptions_;
};

}  // namespace Game::inline Module::inline SpecialShop
