#pragma once

#include "core/events/Subscriptions.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// The small goals of the day, chosen by the weekday. No screen shows them, and without a call of
/// `InitTaskDailies` the list is empty and their events change nothing. The `TaskProxy` owns it.
class DailyTasks final : public Object {
public:
    void Listen(Subscriptions& subscriptions);

    /// Takes today's tasks from the store, or chooses them when it holds another day's.
    void InitTaskDailies();
    void CheckTaskDailiesUnlock();
    /// In the order in which they are shown.
    RecordList<TaskDaily> TaskDailies() const;

private:
    void OnUpdateTaskDailyProgress(TaskDailyType type, int count);
    void OnTaskDailyFinished(int id);

    RecordList<TaskDaily> _taskDailies;  ///< the store's own records
};

}  // namespace Game
