#pragma once

#include "core/Prelude.h"
#include "engine/base/Task.h"

namespace Game {

/// Runs the waiting tasks that live for the whole run on the entry component. Start-up sets the host, the quit
/// sequence stops its tasks and forgets it.
class AsyncUtils {
public:
    static void InitAsyncUtils(Ref<Object> host);
    /// Throws while no host is set.
    static TaskHandle StartWaitingTask(Task routine);
    /// Also those that others started on the host.
    static void StopAllWaitingTasks();
};

}  // namespace Game
