#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game::inline Module::inline SpecialShop {

/// The module of the room store.
class RoomStoreFaced final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "RoomStoreFaced";

    RoomStoreFaced() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        CloseAgain(GameEventType::UI_ShowRoomStoreView, Bind(this, [] {
                       Raise(GameEventType::UI_CloseRoomStoreView);
                       Raise(GameEventType::MainView_MainViewMediatorTheTop);
                   }));
        HearWithoutAnswer(GameEventType::UI_CloseRoomStoreView);
    }
};

}  // namespace Game::inline Module::inline SpecialShop
