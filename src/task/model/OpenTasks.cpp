#include "task/model/OpenTasks.h"

#include <algorithm>

#include "config/WardrobeTables.h"
#include "core/types/TaskTypes.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game::OpenTasks {

using namespace StoreHelpers;

namespace {

std::shared_ptr<TaskData> NewRecord(const TaskConfig& row) {
    return std::make_shared<TaskData>(TaskData{.TaskId = row.id,
                                               .TaskTotallyProgress = row.totalNum,
                                               .PreStoryId = row.plotBeforeId,
                                               .PostStoryId = row.plotAfterId,
                                               .SubTasks = row.childTaskIds,
                                               .IsSubTask = row.isChildTask == 1});
}

int OwnedPieces(int suitId) {
    const auto suit = SuitCfgManager::Instance().GetConfigByID(suitId);
    return suit ? static_cast<int>(std::ranges::count_if(suit->clothesId, PlayerClothesInfo::Owns)) : 0;
}

int PlacedFurniture(int roomId) {
    const RoomData* room = FindBy(PlayerFurnishInfo::Rooms(), &RoomData::RoomId, roomId);
    return room && room->Furnitrues ? static_cast<int>(room->Furnitrues->size()) : 0;
}

void IntProgress(TaskData& task, const TaskConfig& row) {
    if (!IsSideTask(TaskType{row.taskType}) || row.taskParam.size() < 2) return;
    const bool isClothes = TaskType(row.taskType) == TaskType::Clothes;
    task.TaskCurrentProgress = isClothes ? OwnedPieces(row.taskParam[0]) : PlacedFurniture(row.taskParam[0]);
    task.TaskTotallyProgress = row.taskParam[1];
}

}  // namespace

std::shared_ptr<TaskData> Find(int taskId) {
    const auto* task = All().TryGet(taskId);
    return task ? *task : nullptr;
}

const TaskData& Add(const TaskConfig& row) {
    const auto task = NewRecord(row);
    task->Tasktype = row.taskType;
    std::erase(task->SubTasks, 0);
    IntProgress(*task, row);
    if (!task->IsSubTask) AddTaskSubTasks(task->SubTasks);
    return *All().try_emplace(row.id, task).first->second;
}

void AddTaskSubTasks(const std::vector<int>& taskIds) {
    for (const int id : taskIds) {
        const auto row = TaskCfgManager::Instance().GetConfigByID(id);
        if (row && !PlayerTaskInfo::IsTaskFinished(id)) All().try_emplace(id, NewRecord(*row));
    }
}

std::shared_ptr<TaskData> CombinationOf(int subTaskId) {
    for (const auto& [id, task] : All()) {
        if (Contains(task->SubTasks, subTaskId)) return task;
    }
    return nullptr;
}

const TaskPaidData* HeldPrice(int taskId) {
    const std::vector<TaskPaidData>& prices = PlayerTaskInfo::HadPayTaskIdList();
    const auto found = std::ranges::find(prices, taskId, &TaskPaidData::TaskId);
    return found == prices.end() ? nullptr : &*found;
}

std::vector<int> IdsOfChapter(int order) {
    std::vector<int> ids;
    for (const auto& [id, row] : TaskCfgManager::Instance().TableDataDict()) {
        if (row->chapterId == order) ids.push_back(id);
    }
    std::ranges::sort(ids);
    return ids;
}

}  // namespace Game::OpenTasks
