#include <fmt/core.h>

#include "assets/checks/Checks.h"
#include "config/TaskTables.h"
#include "core/types/TaskTypes.h"

namespace ContentBuild {
namespace {

using namespace Game;

template <class Manager, class Kind>
void CheckKinds(const Inspection& inspection, std::string_view column, int Manager::Row::* member, Kind first,
                Kind last) {
    const int low = static_cast<int>(first), high = static_cast<int>(last);
    for (const auto& [id, row] : inspection.Rows<Manager>()) {
        if (row.*member >= low && row.*member <= high) continue;
        inspection.Problem<Manager>(id, column, fmt::format("the kinds run from {} to {}", low, high));
    }
}

}  // namespace

// A task of an unknown kind can never be finished.
void CheckTasks(const Inspection& inspection) {
    CheckKinds<TaskCfgManager>(inspection, "taskType", &TaskConfig::taskType, TaskType::None, TaskType::Clothes);
    CheckKinds<TaskDailyCfgManager>(inspection, "taskType", &TaskDailyConfig::taskType, TaskDailyType::CollectFruit,
                                    TaskDailyType::WatchAd);
    CheckKinds<TaskDailyCfgManager>(inspection, "unlockType", &TaskDailyConfig::unlockType, TaskDailyLockType::None,
                                    TaskDailyLockType::Story);
    CheckKinds<RoomtaskCfgManager>(inspection, "taskType", &RoomtaskConfig::taskType, RoomTaskType::Pass,
                                   RoomTaskType::UseYurbel);
}

}  // namespace ContentBuild
