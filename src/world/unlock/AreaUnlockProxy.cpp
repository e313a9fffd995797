/*
 * Turns finished main tasks into requests for rewards and for the celebration of a new area.
 * Completion first runs the area rows through CheckAreaUnlock, which keeps a matching id in
 * _lastUnlockId, and then raises one event per earned reward. The celebration waits for a second
 * signal, which looks the kept id up and clears it. Both lists are filled by the init event, so no
 * task matches before that.
 */
#include "world/unlock/AreaUnlockProxy.h"

#include <algorithm>

#include "config/TaskTables.h"

namespace Game {
namespace {

using Event = GameEventType;

}  // namespace

void AreaUnlockProxy::OnRegister() {
    subscriptions_.Add(Event::AreaUnlock_InitAreaUnlockData, Bind(this, &AreaUnlockProxy::InitUnlockData));
    subscriptions_.Add(Event::Task_TaskMainComplete, Bind(this, &AreaUnlockProxy::OnTaskMainComplete));
    subscriptions_.Add(Event::AreaUnlock_NewAreaUnlockByTaskFinish,
                       Bind(this, &AreaUnlockProxy::OnNewAreaUnlockByTask));
}

const AreaUnlockData* AreaUnlockProxy::FindArea(int feedBackId) const {
    const auto found = std::ranges::find(_toUnlockList, feedBackId, &AreaUnlockData::Id);
    return found == _toUnlockList.end() ? nullptr : &*found;
}

void AreaUnlockProxy::InitUnlockData() {
    _toUnlockList.clear();
    _rewardList.clear();
    for (const auto& [id, row] : TaskFeedbackCfgManager::Instance().TableDataDict()) {
        const auto type = static_cast<TaskFeedBackType>(row->type);
        // An empty list of tasks, or one that holds a 0 anywhere, earns no reward: {3020206, 0} is
        // left out.
        const bool namesTasks = !row->unlockId.empty() && std::ranges::count(row->unlockId, 0) == 0;
        if (type == TaskFeedBackType::AraeUnlock) _toUnlockList.emplace_back(*row);
        if (type == TaskFeedBackType::TaskReward && namesTasks) _rewardList.emplace_back(*row);
    }
}

void AreaUnlockProxy::OnTaskMainComplete(int taskId) {
    if (taskId == 0) return;
    CheckAreaUnlock(taskId);
    // Gathered first: whoever hears of a reward may finish further tasks or have the lists built anew.
    std::vector<int> earned;
    for (AreaUnlockData& thanks : _rewardList) {
        if (thanks.OnTaskFinish(taskId)) earned.push_back(thanks.RewardId);
    }
    for (const int rewardId : earned) {
        Raise(Event::TaskFeedBack_BuildRewardMediator, rewardId, 0);
    }
}

void AreaUnlockProxy::CheckAreaUnlock(int taskId) {
    for (AreaUnlockData& area : _toUnlockList) {
        // If one task unlocks several areas, the last one in the list is kept.
        if (area.OnTaskFinish(taskId)) _lastUnlockId = area.Id;
    }
}

void AreaUnlockProxy::OnNewAreaUnlockByTask(int taskId) {
    if (_lastUnlockId == 0) CheckAreaUnlock(taskId);
    const AreaUnlockData* area = FindArea(_lastUnlockId);
    // An area that is not unlocked yet keeps its id pending for the next signal.
    if (!area || !area->AreaBeUnlock()) return;
    // std::exchange is evaluated as an argument, so the id is already 0 when the listeners run.
    Raise(Event::AreaUnlock_BuildAreaUnlockMediator, std::exchange(_lastUnlockId, 0));
}

}  // namespace Game
