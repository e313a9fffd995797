#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the rooms' furnishing, the room tasks and the wardrobe.
class FurnishFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "FurnishFacade";

    FurnishFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Furnish_BuildFurnishMediator, GameEventType::Furnish_CloseFurnishMediator,
                          GameEventType::RoomTask_BuildRoomTaskView, GameEventType::RoomTask_CloseRoomTaskView,
                          GameEventType::Furnish_NextRoomUnlock, GameEventType::Furnish_FurnishCompleteReward,
                          GameEventType::UI_ShowClothesChangeView, GameEventType::UI_CloseClothesChangeView,
                          GameEventType::Furnish_ShowPlantIntro, GameEventType::Furnish_ShowScreenShowWindow,
                          GameEventType::Furnish_BuildFurnishOptionMediator,
                          GameEventType::Furnish_CloseFurnishOptionMediator,
                          GameEventType::Furnish_ShowBuyFurnishWindow, GameEventType::Furnish_ShowFreeVoucherWindow);
    }
};

}  // namespace Game
