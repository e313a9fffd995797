#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "core/types/TaskStorySource.h"

namespace Game {

class DailyTasks;
class RoomTasks;
class TaskChain;
class TaskChapters;

/// The model of all tasks, in four parts that hear their own events. What is saved lies in `PlayerTaskInfo` and nowhere
/// else, so other features read it there. The task module keeps it for the run.
class TaskProxy final : public Proxy, public TaskStorySource {
public:
    static constexpr const char* NAME = "TaskProxy";

    TaskProxy();
    ~TaskProxy() override;
    /// None without the task module.
    static Ref<TaskProxy> Find();

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// The main task that is being worked on; 0 for none.
    int CurrentTaskID() const;

    TaskChapters& Chapters() const { return *chapters_; }
    DailyTasks& Dailies() const { return *dailies_; }
    RoomTasks& Rooms() const { return *rooms_; }

private:
    int CurrentTaskStoryId() const override;
    void InterruptCurrentTask() override;

    Own<TaskChapters> chapters_;
    Own<TaskChain> chain_;
    Own<DailyTasks> dailies_;
    Own<RoomTasks> rooms_;
    Subscriptions subscriptions_;
};

}  // namespace Game
