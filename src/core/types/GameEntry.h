#pragma once

#include "core/module/Facade.h"
#include "engine/base/Delegate.h"

// What the login's start button needs of features that it may not include.
namespace Game {

/// The task module's proxy derives from this and is registered as "TaskProxy".
class TaskStorySource {
public:
    /// The story of the current main task; 0 while there is no task proxy.
    static int GetCurrentTaskStoryId() {
        const auto* tasks = dynamic_cast<const TaskStorySource*>(Facade::Instance().RetrieveProxy("TaskProxy").Get());
        return tasks ? tasks->CurrentTaskStoryId() : 0;
    }

protected:
    ~TaskStorySource() = default;
    virtual int CurrentTaskStoryId() const = 0;
};

/// Hands the home world to the player. Its controllers bind these when they are set up, so each is silent while its
/// controller is not there. One for the run.
struct WorldEntry {
    static WorldEntry& Instance() { return PerRun<WorldEntry>(); }

    /// Clears the camera's `IsLockCamera`.
    Delegate<> unlockCamera;
    /// Sets the characters' `IsInCharacterScene`.
    Delegate<> enterCharacterScene;
};

}  // namespace Game
