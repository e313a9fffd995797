/*
 * Follows whether a row's tasks are all finished: the constructor takes the state from the
 * player's record, and OnTaskFinish reports the change.
 */
#include "world/unlock/AreaUnlockData.h"

#include <algorithm>

#include "config/TaskTables.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/CloseShotController.h"

namespace Game {
namespace {

bool AreFinished(const std::vector<int>& tasks) {
    // An empty list counts as finished, so a row without tasks is unlocked from the start.
    return std::ranges::all_of(tasks, PlayerTaskInfo::IsTaskFinished);
}

}  // namespace

// tasks_ must stay declared before _areaUnlocked: members are initialised in that order, and the
// second is computed from the first.
AreaUnlockData::AreaUnlockData(const TaskFeedbackConfig& row)
    : Id(row.id),
      AreaId(row.areaId),
      RewardId(row.rewardId),
      tasks_(row.unlockId),
      _areaUnlocked(AreFinished(tasks_)) {}

bool AreaUnlockData::OnTaskFinish(int taskId) {
    if (_areaUnlocked || std::ranges::count(tasks_, taskId) == 0) return false;
    // The id only shows that the row is concerned. The player's record must already hold the task
    // as finished, or the row stays locked.
    _areaUnlocked = AreFinished(tasks_);
    return _areaUnlocked;
}

Vec3 AreaUnlockData::AreaPosition() const {
    return CloseShotController::Instance().GetAreaPos(AreaId);
}

}  // namespace Game
