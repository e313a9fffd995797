#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the stories and their panel.
class StoryFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "StoryFacade";

    StoryFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Story_BuildStoryMediator, GameEventType::Story_CloseStoryMediator);
    }
};

}  // namespace Game
