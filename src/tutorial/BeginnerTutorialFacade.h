#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the tutorial and its overlay.
class BeginnerTutorialFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "BeginnerTutorialFacade";

    BeginnerTutorialFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator,
                          GameEventType::BeginnerTutorial_CloseBeginnerTutorialMediator,
                          GameEventType::BeginnerTutroial_BuildOperationPrompt);
    }
};

}  // namespace Game
