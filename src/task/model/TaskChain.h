#pragma once

#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "core/events/Subscriptions.h"
#include "engine/base/Task.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

class TaskChapters;

/// Leads the current main task from its start through its stories and its work to its end, and opens what follows it.
/// The `TaskProxy` owns it; every login sets it up anew from the store.
class TaskChain final : public Object {
public:
    explicit TaskChain(TaskChapters& chapters) : chapters_(chapters) {}

    void Listen(Subscriptions& subscriptions);

    int CurrentTaskID() const { return run_._currentTaskCfg ? run_._currentTaskCfg->id : 0; }
    /// The story that is the current task's work, or the chapter's story that the login has started.
    int CurrentTaskStoryId() const { return run_._currentTaskStoryId; }
    /// The task that says "To be continued". Below 1, no task can be started.
    static int TaskLimitId();

    /// Gives back the price of the current task, which stays open.
    void TaskInterrupt();

private:
    // TaskChain.cpp: from the login to a task's work.
    void InitTaskChapterData();
    void InitTaskSystem();
    /// Answers the story after a task whose work was done, or 0.
    int LoadOpenTasks();
    void StartChapterStory();
    void OnSetCurrentTaskId(int taskId);
    void OnPlotBeforeFinish();
    /// False when the row does not say what to do.
    bool Dispatch(const TaskConfig& row);
    void OnTaskStartWithStory(int storyId) { run_._currentTaskStoryId = storyId; }
    void OnStoryFinished(int storyId);
    void OnTaskProgressUpdate(TaskType type, const TaskProgressInfo& info);
    void OnTaskNamedComplete(int taskId);

    // TaskChainFinish.cpp: from the work's end to the next task.
    void OnTaskFinished(TaskType type, int taskId);
    void OnWorkDone();
    void FinishCurrentTask();
    /// Answers the tasks that are complete as they open.
    std::vector<int> CheckGetNextTask(const TaskConfig& row, TaskData task);
    /// Closes the record of the finished task. No task is current after it.
    void UpdateTaskData(int taskId);
    void FinishCounted(int taskId);
    void FinishCountedAfter(int storyId);
    Task TellThatItIsDone(int taskId);
    void OnCurrentTaskFinished(int taskId);
    void CheckOpenBeginnerTutorial(int storyId);
    void AnnounceTasksThatAreOver();
    void CheckTaskFinishOpenMediator();
    void Reopen();

    /// All that is not saved.
    struct Run {
        std::shared_ptr<const TaskConfig> _currentTaskCfg;
        int _currentTaskStoryId = 0;
        int _currentChapterStoryId = 0;
        std::optional<int> _lastStoryId;
        int _currentBeginnerTutorialId = 0;   ///< waits for the end of its task
        int _lastNeedOpenMediatorTaskId = 0;  ///< the finished task after which the window opens by itself
        std::vector<TaskData> notOver;        ///< finished, but their last story still plays
        std::set<int> storiesAfterCounts;     ///< asked for when a side task was complete, and not over yet
    };

    TaskChapters& chapters_;
    Run run_;
};

}  // namespace Game
