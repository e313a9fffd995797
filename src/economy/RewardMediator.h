#pragma once

#include <deque>

#include "core/types/RewardItem.h"
#include "core/ui/FairyBase.h"
#include "engine/ui/Graph.h"

namespace Game {

/// The gold of a reward task, or the thanks for a list of tasks: it waits for a tap, and lets the coins fly to their
/// counter. Requests are shown one after the other, and after the last it asks to be closed. The task window stays shut
/// meanwhile. `AreaUnlockFacade` registers and removes it.
class RewardMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "RewardMediator";

    RewardMediator() : FairyBase(NAME) {}

    /// A task's reward is paid in the frame in which the task is finished. Without a task (0) it is paid at once, since
    /// nothing would offer it again after a restart.
    void SetData(int rewardId, int taskId);

    std::string SetPackageName() const override { return "Panel_AreaUnlock"; }
    std::string GetViewComponentName() const override { return NAME; }
    void GetUIElement() override;
    void InitComplete() override;
    void OnRemove() override;

private:
    struct Request {
        RewardItem reward;
        int taskId = 0;
    };

    void OnShowComplete();
    void OnContinue();
    void FlyCoins();
    void Finish();

    std::deque<Request> requests_;  ///< the first is being shown
    bool waitsForTap_ = false;
    Ref<UI::Wrapper> glow_, trail_;
};

}  // namespace Game
