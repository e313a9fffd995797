#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of newly unlocked areas and their rewards.
class AreaUnlockFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "AreaUnlockFacade";

    AreaUnlockFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void BuildRewardMediator(int rewardId, int taskId);
    void CloseRewardMediaotr();

    Subscriptions rewardEvents_;
};

}  // namespace Game
