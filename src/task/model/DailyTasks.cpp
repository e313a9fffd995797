#include "task/model/DailyTasks.h"

#include <algorithm>

#include "core/services/FirebasePoint.h"
#include "net/SynServerTime.h"
#include "task/model/ClaimOrder.h"
#include "userdata/DailyRenewal.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr DailyRenewal Choice{DailyRenewal::Day::Servers, DailyRenewal::Saved::Last,
                              &PlayerTaskInfo::TaskDailiesRefrenshTime, &PlayerTaskInfo::SetTaskDailiesRefrenshTime};

/// Monday 1 to Sunday 7, on the clock of UTC+8.
int WeekdayOf(int64_t serverSeconds) {
    constexpr int64_t Hour = 3600, Thursday = 4;  // the day on which Unix time began
    const int64_t days = (serverSeconds + 8 * Hour) / (24 * Hour);
    return static_cast<int>((days + Thursday - 1) % 7) + 1;
}

void GetTaskDailiesByDays() {
    const int64_t now = SynServerTime::Instance().ServetTimeSec();
    PlayerTaskInfo::RestTaskDailies();
    for (const auto& [id, row] : TaskDailyCfgManager::Instance().TableDataDict()) {
        if (row->dayTurn == WeekdayOf(now)) PlayerTaskInfo::AddTaskDailyItem({.Id = id});
    }
}

}  // namespace

void DailyTasks::Listen(Subscriptions& subscriptions) {
    subscriptions.Add(Event::Task_UpdateTaskDailyProgress, Bind(this, &DailyTasks::OnUpdateTaskDailyProgress));
    subscriptions.Add(Event::Task_TaskDailyFinished, Bind(this, &DailyTasks::OnTaskDailyFinished));
}

void DailyTasks::InitTaskDailies() {
    if (Choice.Renew() || PlayerTaskInfo::TaskDalies().empty()) GetTaskDailiesByDays();
    _taskDailies = PlayerTaskInfo::TaskDalies();
    for (const auto& task : _taskDailies) task->UpdateCollectionCount();
}

void DailyTasks::CheckTaskDailiesUnlock() {
    bool hasChanged = false;
    for (const auto& task : _taskDailies) hasChanged |= task->CheckUnLock();
    if (hasChanged) Raise(Event::Task_TaskDailyUnlockChaneg);
}

RecordList<TaskDaily> DailyTasks::TaskDailies() const {
    RecordList<TaskDaily> tasks = _taskDailies;
    std::ranges::sort(tasks, {},
                      [](const auto& task) { return ClaimOrder(task->IsCompleted, task->HadReceiveReward, task->Id); });
    return tasks;
}

void DailyTasks::OnUpdateTaskDailyProgress(TaskDailyType type, int count) {
    for (const auto& task : _taskDailies) {
        if (task->TaskType() != type) continue;
        type == TaskDailyType::CollectFruit ? task->UpdateCollectionCount() : task->Add(count);
    }
}

void DailyTasks::OnTaskDailyFinished(int id) {
    TaskDaily* task = StoreHelpers::FindBy(_taskDailies, &TaskDaily::Id, id);
    if (!task || task->HadReceiveReward) return;
    task->SetReceiveReward(true);
    task->Finish2GetReward();
    Raise(Event::Task_UpdateTaskDailyInfo, id);
    FirebasePoint::TaskDailyComplete(static_cast<int>(task->TaskType()), id,
                                     task->TaskType() == TaskDailyType::WatchAd);
}

}  // namespace Game
