#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"

namespace Game {

struct TaskFeedbackConfig;

enum class TaskFeedBackType { AraeUnlock = 1, TaskReward = 2 };

/// One row of the task feedback table, and whether its tasks are all finished.
class AreaUnlockData {
public:
    explicit AreaUnlockData(const TaskFeedbackConfig& row);

    /// Whether this task was the last one that the row waited for. True once at most.
    bool OnTaskFinish(int taskId);
    bool AreaBeUnlock() const { return _areaUnlocked; }
    /// Of the area's cloud mask, in the world.
    Vec3 AreaPosition() const;

    int Id;
    int AreaId;
    int RewardId;

private:
    std::vector<int> tasks_;
    bool _areaUnlocked;
};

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
