#pragma once

#include "core/module/Facade.h"

namespace Game {

/// What the features below the tasks ask of them. The task module's proxy derives from this and is registered as
/// "TaskProxy"; without one there is no current task.
class TaskStorySource {
public:
    /// The story of the current main task, or 0.
    static int GetCurrentTaskStoryId() { return Find() ? Find()->CurrentTaskStoryId() : 0; }
    /// Gives back what was paid for the current task.
    static void TaskInterrupt() {
        if (Find()) Find()->InterruptCurrentTask();
    }

protected:
    ~TaskStorySource() = default;
    virtual int CurrentTaskStoryId() const = 0;
    virtual void InterruptCurrentTask() = 0;

private:
    static TaskStorySource* Find() { return ProxyAs<TaskStorySource>("TaskProxy"); }
};

}  // namespace Game
