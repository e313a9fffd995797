#pragma once

#include <memory>
#include <vector>

#include "userdata/PlayerTaskInfo.h"

/// The records of the open main tasks, which lie in the store's own map.
namespace Game::OpenTasks {

inline PlayerTaskInfo::TaskMap& All() {
    return *PlayerTaskInfo::TaskDataDict();
}
/// nullptr for a task that is not open.
std::shared_ptr<TaskData> Find(int taskId);

/// Opens the task and its steps. One that is open already keeps its record.
const TaskData& Add(const TaskConfig& row);
/// Opens those that are neither open nor finished.
void AddTaskSubTasks(const std::vector<int>& taskIds);
/// The open task of which this is a step; nullptr when there is none.
std::shared_ptr<TaskData> CombinationOf(int subTaskId);

inline bool IsComplete(const TaskData& task) {
    return task.TaskCurrentProgress >= task.TaskTotallyProgress;
}
/// What was paid for the task and has been neither spent nor given back; nullptr for nothing.
const TaskPaidData* HeldPrice(int taskId);

/// The ids of all tasks of the chapter with this number, ascending.
std::vector<int> IdsOfChapter(int order);

}  // namespace Game::OpenTasks
