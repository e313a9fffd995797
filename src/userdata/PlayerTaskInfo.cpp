/*
 * Changes the stored progress of tasks and keeps account of what was paid for unfinished ones. A
 * price is recorded when it is paid; finishing the task drops the record, while cancelling or
 * loading can send the amount back to `PlayerResourceInfo`. Saved prices must be settled after the
 * balances are loaded, or `SetResource` would wipe out the refunds.
 */
#include "userdata/PlayerTaskInfo.h"

#include "userdata/PlayerResourceInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

namespace {

void Refund(const TaskPaidData& paid) {
    if (paid.ResourceId != 0 && paid.ResourceNum != 0)
        PlayerResourceInfo::AddResource(paid.ResourceId, paid.ResourceNum);
}

}  // namespace

// A null map becomes an empty one, which keeps `TaskDataDict` from ever being nullptr. The chapter
// must be set before its points, since `SetChapterPoint` ignores any other chapter.
void PlayerTaskInfo::SetUserTaskInfo(int chapterID, std::shared_ptr<TaskMap> taskDataDict) {
    Data()._chapterID = chapterID;
    Data()._taskDataDict = taskDataDict ? std::move(taskDataDict) : std::make_shared<TaskMap>();
}

void PlayerTaskInfo::AddChapterPoint(int chapterID, int addPoint) {
    // The sum is formed in 64 bits, as 2,147,483,000 + 1,000 would already overflow an int.
    SetChapterPoint(chapterID, Saturate(int64_t{ChapterPoint()} + addPoint));
}

void PlayerTaskInfo::SetChapterPoint(int chapterID, int point) {
    if (chapterID == ChapterID()) Data()._chapterPoint = point;
}

void PlayerTaskInfo::SetFinishedIds(std::vector<int> taskIds, std::vector<int> storyIds) {
    Data()._finishedTaskIdList = Distinct(std::move(taskIds));
    Data()._finishedStoryIdList = Distinct(std::move(storyIds));
}

bool PlayerTaskInfo::IsTaskFinished(int taskId) {
    return Contains(FinishedTaskIdList(), taskId);
}

void PlayerTaskInfo::AddFinishedTaskId(int taskId) {
    AddOnce(Data()._finishedTaskIdList, taskId);
    RemoveHadPayTaskIDForSubTask(taskId);
}

void PlayerTaskInfo::AddFinishedStoryId(int storyId) {
    AddOnce(Data()._finishedStoryIdList, storyId);
}

void PlayerTaskInfo::AddAHadPayTaskId(const TaskPaidData& data) {
    if (TaskPaidData* paid = FindBy(Data()._hadPayTaskIdList, &TaskPaidData::TaskId, data.TaskId)) {
        *paid = data;
    } else {
        Data()._hadPayTaskIdList.push_back(data);
    }
}

void PlayerTaskInfo::RemoveHadPayTaskIDForSubTask(int taskId) {
    RemoveFirstBy(Data()._hadPayTaskIdList, &TaskPaidData::TaskId, taskId);
}

void PlayerTaskInfo::ReturnTaskCostByTaskId(int taskId, bool needBack) {
    if (taskId == 0) return;
    const TaskPaidData* paid = FindBy(Data()._hadPayTaskIdList, &TaskPaidData::TaskId, taskId);
    // `paid` points into the list, so the refund has to come before the removal. A second call
    // finds no record and pays nothing.
    if (paid && needBack) Refund(*paid);
    RemoveHadPayTaskIDForSubTask(taskId);
}

void PlayerTaskInfo::ReturnTaskCost(std::vector<TaskPaidData> data) {
    if (data.empty()) return;
    Data()._hadPayTaskIdList.clear();
    for (const TaskPaidData& paid : data) Refund(paid);
}

// Only the id, progress and claim are read from `item`. Nothing checks for an id that is already
// stored, so a new draw needs `RestTaskDailies` first.
void PlayerTaskInfo::AddTaskDailyItem(const TaskDaily& item) {
    auto task = std::make_shared<TaskDaily>();
    task->Init(item.Id);
    task->CheckUnLock();
    task->Add(item.Current);
    task->SetReceiveReward(item.HadReceiveReward);
    Data()._taskDailies.push_back(std::move(task));
}

void PlayerTaskInfo::UpdateTaskDailyItem(const TaskDaily& item) {
    TaskDaily* task = FindBy(Data()._taskDailies, &TaskDaily::Id, item.Id);
    if (!task) return;
    task->SetCount(item.Current);
    task->SetReceiveReward(item.HadReceiveReward);
}

}  // namespace Game
