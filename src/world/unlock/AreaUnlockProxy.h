#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "world/unlock/AreaUnlockData.h"

namespace Game {

enum class TaskFeedBackType { AraeUnlock = 1, TaskReward = 2 };

/// Follows the finished main tasks: it asks for the thanks that a list of tasks earns, and for the celebration of a new
/// area once the task's story is over too. The module's facade registers it.
class AreaUnlockProxy final : public Proxy {
public:
    static constexpr const char* NAME = "AreaUnlockProxy";

    AreaUnlockProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// The area's row with this id, until the lists are built anew; `nullptr` without one.
    const AreaUnlockData* FindArea(int feedBackId) const;

private:
    void InitUnlockData();
    void OnTaskMainComplete(int taskId);
    void CheckAreaUnlock(int taskId);
    void OnNewAreaUnlockByTask(int taskId);

    std::vector<AreaUnlockData> _toUnlockList, _rewardList;
    /// The area's row that is unlocked and not yet celebrated; 0 for none.
    int _lastUnlockId = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game
