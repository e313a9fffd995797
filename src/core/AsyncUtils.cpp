/*
 * Keeps one host object per run, on which waiting tasks are started and stopped together.
 */
#include "core/AsyncUtils.h"

#include "engine/base/PerRun.h"

namespace Game {
namespace {

struct TaskHost {
    Ref<Object> _gameLauncherHost;
};

}  // namespace

void AsyncUtils::InitAsyncUtils(Ref<Object> host) {
    PerRun<TaskHost>()._gameLauncherHost = std::move(host);
}

TaskHandle AsyncUtils::StartWaitingTask(Task routine) {
    return StartTask(PerRun<TaskHost>()._gameLauncherHost, std::move(routine));
}

void AsyncUtils::StopAllWaitingTasks() {
    // Clears the host first, so nothing can start on it during the stop.
    StopTasks(std::exchange(PerRun<TaskHost>()._gameLauncherHost, nullptr));
}

}  // namespace Game
