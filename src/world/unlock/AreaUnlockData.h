#pragma once

#include <vector>

#include "core/Prelude.h"
#include "engine/base/Math.h"

namespace Game {

struct TaskFeedbackConfig;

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

}  // namespace Game
