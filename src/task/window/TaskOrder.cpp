/*
 * Chooses the tasks that get a card, sorts them by id and then moves up to three of them to the
 * front.
 */
#include "task/window/TaskOrder.h"

#include <algorithm>

#include "task/model/OpenTasks.h"

namespace Game {
namespace {

bool Is(const TaskData& task, TaskType type) {
    return TaskType(task.Tasktype) == type;
}

bool MutexOtherTaskFilter(const PlayerTaskInfo::TaskMap& open, const TaskData& task) {
    // The check runs over the whole map, so an open subtask can hold a MutexOther task back too.
    return !Is(task, TaskType::MutexOther) || std::ranges::all_of(open, [](const auto& other) {
        return Is(*other.second, TaskType::MutexOther) || IsSideTask(TaskType{other.second->Tasktype});
    });
}

}  // namespace

RecordList<TaskData> SortTaskLt(const PlayerTaskInfo::TaskMap& open) {
    RecordList<TaskData> tasks;
    for (const auto& [id, task] : open) {
        if (!task->IsSubTask && MutexOtherTaskFilter(open, *task)) tasks.push_back(task);
    }
    std::ranges::sort(tasks, {}, &TaskData::TaskId);

    auto rest = tasks.begin();
    const auto bringForward = [&](auto isWanted) {
        const auto found = std::find_if(rest, tasks.end(), [&](const auto& task) { return isWanted(*task); });
        // The rotation keeps the order of the tasks it passes over. With ids 3 (side), 5 (story),
        // 7 (Furnish) and 9 (Clothes) the list becomes 5 3 7 9, then 5 7 3 9, then 5 7 9 3. If no
        // task matches, rest stays put and the next kind takes that place.
        if (found != tasks.end()) std::rotate(rest++, found, found + 1);
    };
    bringForward([](const TaskData& task) { return !IsSideTask(TaskType{task.Tasktype}); });
    bringForward([](const TaskData& task) { return Is(task, TaskType::Furnish); });
    bringForward([](const TaskData& task) { return Is(task, TaskType::Clothes); });
    return tasks;
}

}  // namespace Game
