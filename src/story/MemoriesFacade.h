#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the memories that stories unlock.
class MemoriesFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "MemoriesFacade";

    MemoriesFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        CloseAgain(GameEventType::Memories_BuildMemoriesMediator, GameEventType::Memories_CloseMemoriesMediator);
        HearWithoutAnswer(GameEventType::Memories_CloseMemoriesMediator);
    }
};

}  // namespace Game
