#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the panel in which a facility's style is chosen.
class BuildingFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "FacilityFacade";

    BuildingFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Facility_BuildBuildingMediator, GameEventType::Facility_CloseBuildingMediator);
    }
};

}  // namespace Game
