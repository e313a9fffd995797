#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the doors that hide the way into a level and out of it.
class MatchLoadingFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "MatchLoadingFacade";

    MatchLoadingFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Match_BuildMatchLoadingMediator,
                          GameEventType::Match_CloseMatchLoadingMediator);
    }
};

}  // namespace Game
