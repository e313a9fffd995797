#pragma once

#include "core/types/TaskTypes.h"
#include "engine/base/Fields.h"

namespace Game {

/// One of today's daily tasks with its progress. The public members are what is saved; they change through the
/// operations, which keep `IsCompleted` in step. A task whose row has left the table keeps its count
/// and never completes.
class TaskDaily {
public:
    /// Starts the task afresh. A task that collects fruit starts with what the backpack holds.
    void Init(int id);
    /// Counts the fruit in the backpack anew; only for a collecting task that has not been claimed.
    void UpdateCollectionCount();
    /// Adds progress, unless the reward has been claimed.
    void Add(int count);
    /// Tests the task or story that opens this one; true when that changed `UnLock`.
    bool CheckUnLock();
    /// Sets the progress without telling anybody.
    void SetCount(int count);
    void SetReceiveReward(bool complete) { HadReceiveReward = complete; }
    /// Only for a task that asks for an ad, which has nothing to count.
    void SetComplete(bool complete);
    /// A collecting task takes its fruit out of the backpack.
    void Finish2GetReward() const;

    TaskDailyType TaskType() const;
    int FinishGoal() const;
    /// In percent; it may be more than 100.
    int GetCurrentProgress() const;

    int Id = 0;
    int Current = 0;
    bool IsCompleted = false;
    bool UnLock = false;
    bool HadReceiveReward = false;
    FIELDS(TaskDaily, Id, PROP(Current), PROP(IsCompleted), PROP(UnLock), PROP(HadReceiveReward))
};

}  // namespace Game
