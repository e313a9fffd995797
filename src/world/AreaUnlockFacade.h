#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of what finished tasks bring: the celebration of a new area, and the panel of a reward. It also supplies
/// the window that shows a story's picture.
class AreaUnlockFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "AreaUnlockFacade";

    AreaUnlockFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    template <class Panel>
    static Ref<Panel> Show();
    void BuildAreaUnlockMediator(int feedBackId);
    void CloseAreaUnlockMediator();
    void BuildRewardMediator(int rewardId, int taskId);
    void CloseRewardMediaotr();

    Subscriptions subscriptions_;
};

}  // namespace Game
