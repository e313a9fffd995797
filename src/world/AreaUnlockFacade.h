#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of newly unlocked areas and their rewards.
class AreaUnlockFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "AreaUnlockFacade";

    AreaUnlockFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(
            GameEventType::AreaUnlock_BuildAreaUnlockMediator, GameEventType::AreaUnlock_CloseAreaUnlockMediator,
            GameEventType::TaskFeedBack_BuildRewardMediator, GameEventType::TaskFeedBack_CloseRewardMediator);
    }
};

}  // namespace Game
