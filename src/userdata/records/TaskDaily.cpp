/*
 * Moves a daily task's progress and lock state and announces the changes. `Init`,
 * `UpdateCollectionCount` and `Add` lead to `SetCount`, which derives completion from the row's
 * goal; only then is the red dot lit and the event raised, so listeners see the new state. The
 * table row is looked up by `Id` when needed, not stored.
 */
#include "userdata/records/TaskDaily.h"

#include "config/TaskTables.h"
#include "core/events/EventCenter.h"
#include "core/ui/reddot/RedDotManager.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

namespace {

std::shared_ptr<const TaskDailyConfig> RowOf(int id) {
    return TaskDailyCfgManager::Instance().GetConfigByID(id);
}

void LightRedDotIfDone(const TaskDaily& task) {
    if (task.IsCompleted && task.UnLock) RedDotManager::Instance().SetRedDotData(RedDotType::Task_DailyTask, true);
}

}  // namespace

void TaskDaily::Init(int id) {
    Id = id;
    Current = 0;
    IsCompleted = false;
    HadReceiveReward = false;
    // Needs the claim flag cleared above, as a claimed task is not recounted.
    UpdateCollectionCount();
}

void TaskDaily::UpdateCollectionCount() {
    const auto row = RowOf(Id);
    if (!row || TaskDailyType(row->taskType) != TaskDailyType::CollectFruit || HadReceiveReward) return;
    SetCount(PlayerPackageInfo::GetItemCount(row->taskParam));
    LightRedDotIfDone(*this);
    Raise(GameEventType::Task_UpdateTaskDailyInfo, Id);
}

void TaskDaily::Add(int count) {
    if (HadReceiveReward) return;
    // Summed in 64 bits: 2147483647 + 1 stays at 2147483647 instead of overflowing.
    SetCount(Saturate(int64_t{Current} + count));
    LightRedDotIfDone(*this);
    Raise(GameEventType::Task_UpdateTaskDailyInfo, Id);
}

bool TaskDaily::CheckUnLock() {
    const auto row = RowOf(Id);
    if (!row) return false;

    bool isOpen = false;
    switch (TaskDailyLockType(row->unlockType)) {
        case TaskDailyLockType::None: UnLock = true; return false;
        case TaskDailyLockType::Task: isOpen = PlayerTaskInfo::IsTaskFinished(row->unlockNum); break;
        case TaskDailyLockType::Story: isOpen = Contains(PlayerTaskInfo::FinishedStoryIdList(), row->unlockNum); break;
        default: return false;
    }
    // Past this test the task may also have been closed again, when its condition no longer holds;
    // that counts as a change too.
    if (isOpen == UnLock) return false;
    UnLock = isOpen;
    LightRedDotIfDone(*this);
    return true;
}

void TaskDaily::SetCount(int count) {
    const auto row = RowOf(Id);
    Current = count;
    IsCompleted = row && count >= row->goalParam;
}

void TaskDaily::SetComplete(bool complete) {
    if (TaskType() == TaskDailyType::WatchAd) IsCompleted = complete;
}

void TaskDaily::Finish2GetReward() const {
    if (TaskType() != TaskDailyType::CollectFruit) return;
    // The row exists here: without one, `TaskType` gives `None` and the method has returned.
    const int fruit = RowOf(Id)->taskParam;
    // Asks for the goal, not the count: with a goal of 5 and a count of 8, the event carries 5.
    if (fruit != 0 && FinishGoal() != 0) Raise(GameEventType::User_ReducePackageItem, fruit, FinishGoal());
}

TaskDailyType TaskDaily::TaskType() const {
    const auto row = RowOf(Id);
    return row ? TaskDailyType(row->taskType) : TaskDailyType::None;
}

int TaskDaily::FinishGoal() const {
    const auto row = RowOf(Id);
    return row ? row->goalParam : 0;
}

int TaskDaily::GetCurrentProgress() const {
    // Multiplying first keeps the fraction: 3 of 8 gives 300 / 8 = 37. A goal of 0, which a
    // missing row also yields, counts as 100 and avoids a division by zero.
    return FinishGoal() == 0 ? 100 : Saturate(int64_t{Current} * 100 / FinishGoal());
}

}  // namespace Game
