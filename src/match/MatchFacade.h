#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of a level's data and its screens.
class MatchFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "MatchFacade";

    MatchFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Match_BuildMatchMediator, GameEventType::Match_CloseMatchMediator,
                          GameEventType::Match_BuildMatchResultMediator, GameEventType::Match_CloseMatchResultMediator,
                          GameEventType::Match_BuildMatchExitMediator, GameEventType::Match_CloseMatchExitMediator,
                          GameEventType::Match_BuildMatchBuyStepsMediator,
                          GameEventType::Match_CloseMatchBuyStepsMediator, GameEventType::Match_BuildMatchInfoMediator,
                          GameEventType::Match_CloseMatchInfoMediator, GameEventType::Match_BuildMatchPropMediator,
                          GameEventType::Match_CloseMatchPropMediator);
    }
};

}  // namespace Game
