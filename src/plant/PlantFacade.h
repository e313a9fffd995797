#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the planting fields.
class PlantFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "PlantFacade";

    PlantFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Plant_BuildPlantMediator, GameEventType::Plant_ClosePlantMediator,
                          GameEventType::Plant_ShowFrenzyIntroWindow, GameEventType::Plant_ShowFieldLvIntroWindow);
    }
};

}  // namespace Game
