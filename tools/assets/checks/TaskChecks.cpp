/*
 * Checks single columns of the task tables and of the story choices for values that their code can
 * take. CheckTasks compares the kinds of three tables with the first and last value of their
 * enums, then looks at the rewards of the room tasks and the format of the choices. Each row is
 * judged by itself; links between tasks play no part here.
 */
#include <fmt/core.h>

#include "assets/checks/Checks.h"
#include "config/TaskTables.h"
#include "config/WorldTables.h"
#include "core/types/TaskTypes.h"
#include "engine/text/ParseInteger.h"
#include "formats/ChoiceResult.h"

namespace ContentBuild {
namespace {

using namespace Game;

// The table is named by the caller, while Kind is deduced from the two bounds, so both have to
// come from the same enum. The bounds themselves pass, and so does each number between them.
template <class Manager, class Kind>
void CheckKinds(const Inspection& inspection, std::string_view column, int Manager::Row::* member, Kind first,
                Kind last) {
    const int low = static_cast<int>(first), high = static_cast<int>(last);
    for (const auto& [id, row] : inspection.Rows<Manager>()) {
        if (row.*member >= low && row.*member <= high) continue;
        inspection.Problem<Manager>(id, column, fmt::format("the kinds run from {} to {}", low, high));
    }
}

void CheckChoices(const Inspection& inspection) {
    using Row = StoryChooseOptionConfig;
    // Pairs the two columns of each option through pointers to members, so one loop body serves
    // all three. The order matters, as the position gives the number in the column name.
    constexpr std::pair<std::string Row::*, std::string Row::*> Options[] = {{&Row::optionParam0, &Row::optionResult0},
                                                                             {&Row::optionParam1, &Row::optionResult1},
                                                                             {&Row::optionParam2, &Row::optionResult2}};
    for (const auto& [id, row] : inspection.Rows<StoryChooseOptionCfgManager>()) {
        // The number goes up only at the end of the body, so both problems of the second option
        // name "optionParam1" and "optionResult1".
        for (int option = 0; const auto& [amount, result] : Options) {
            const auto problem = [&](std::string_view column, std::string_view text) {
                inspection.Problem<StoryChooseOptionCfgManager>(id, fmt::format("{}{}", column, option), text);
            };
            // An empty amount is put to the same test, as nothing is skipped before it.
            if (!Engine::ParseInteger(row.*amount)) problem("optionParam", "an amount is an integer");
            if (!ChoiceResult::Parse(row.*result)) problem("optionResult", "a result is integers with commas between");
            ++option;
        }
    }
}

}  // namespace

// A task of an unknown kind can never be finished.
void CheckTasks(const Inspection& inspection) {
    // The last kind is named here, so one added after it in the enum would be refused until this
    // call changes.
    CheckKinds<TaskCfgManager>(inspection, "taskType", &TaskConfig::taskType, TaskType::ShowStory, TaskType::Clothes);
    CheckKinds<TaskDailyCfgManager>(inspection, "taskType", &TaskDailyConfig::taskType, TaskDailyType::CollectFruit,
                                    TaskDailyType::WatchAd);
    CheckKinds<TaskDailyCfgManager>(inspection, "unlockType", &TaskDailyConfig::unlockType, TaskDailyLockType::None,
                                    TaskDailyLockType::Story);
    CheckKinds<RoomtaskCfgManager>(inspection, "taskType", &RoomtaskConfig::taskType, RoomTaskType::Pass,
                                   RoomTaskType::UseYurbel);
    for (const auto& [id, task] : inspection.Rows<RoomtaskCfgManager>()) {
        if (task.rewardType != 1) inspection.Problem<RoomtaskCfgManager>(id, "rewardType", "only 1, diamonds, is paid");
    }
    CheckChoices(inspection);
}

}  // namespace ContentBuild
