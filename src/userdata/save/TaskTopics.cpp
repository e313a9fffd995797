/*
 * Carries tasks, story data and memories between the stores and their save records. `Collect`
 * reads a store as it stands, and the `Deserialize` method of the same topic feeds the record
 * back, or leaves the store alone when there is none. Loading can do more than copy: the paid task
 * ids go to `ReturnTaskCost`, the story options to a call whose result is kept, and
 * `loadChangedSave_` is set when either list held anything.
 */
#include "userdata/MemoryDataInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/save/Loading.h"

// From the stores to the records of TaskRecords.h, and back.
namespace Game::inline Module::inline UserSystem {

TaskUserData TaskUserDataFactory::Collect() {
    TaskUserData record;
    record.ChapterID = PlayerTaskInfo::ChapterID();
    record.ChapterPoint = PlayerTaskInfo::ChapterPoint();
    record.IsChapterStoryFinished = PlayerTaskInfo::IsChapterStoryFinished();
    record.FinishedTaskList = PlayerTaskInfo::FinishedTaskIdList();
    record.FinishedStoryList = PlayerTaskInfo::FinishedStoryIdList();
    record.GotRewardIndexList = PlayerTaskInfo::GotRewardIndexList();
    // Only the tasks are saved, without their keys; loading takes the key from each task's own
    // `TaskId`.
    for (const auto& [id, task] : *PlayerTaskInfo::TaskDataDict()) record.TaskDataList.push_back(task);
    record.TaskDailies = PlayerTaskInfo::TaskDalies();
    record.TaskDailiesRefrenshTime = PlayerTaskInfo::TaskDailiesRefrenshTime();
    record.RoomTaskNextRefreshTime = PlayerTaskInfo::RoomTaskNextRefreshTime();
    record.HadPayTaskIdList = PlayerTaskInfo::HadPayTaskIdList();
    record.RoomTaskDatas = PlayerTaskInfo::RoomTaskDatas();
    record.LastShowChapterData = PlayerTaskInfo::LastShowChapterData();
    return record;
}

void UserDataManager::DeserializeTaskUserData() {
    auto record = DeserializeData<TaskUserDataFactory>();
    if (!record) return;

    auto openTasks = std::make_shared<PlayerTaskInfo::TaskMap>();
    // A later entry with the same `TaskId` replaces the earlier one: of two tasks with id 5, the
    // second stays.
    for (const auto& task : record->TaskDataList) openTasks->insert_or_assign(task->TaskId, task);
    PlayerTaskInfo::SetUserTaskInfo(record->ChapterID, std::move(openTasks));
    PlayerTaskInfo::SetChapterPoint(record->ChapterID, record->ChapterPoint);
    PlayerTaskInfo::SetRewardList(std::move(record->GotRewardIndexList));
    PlayerTaskInfo::SetIsChapterStoryFinished(record->IsChapterStoryFinished);

    // These come before the daily tasks, whose locks they open.
    PlayerTaskInfo::SetFinishedIds(std::move(record->FinishedTaskList), std::move(record->FinishedStoryList));
    PlayerTaskInfo::SetTaskDailiesRefrenshTime(record->TaskDailiesRefrenshTime);
    PlayerTaskInfo::SetRoomTaskRefreshTime(record->RoomTaskNextRefreshTime);
    for (const auto& daily : record->TaskDailies) PlayerTaskInfo::AddTaskDailyItem(*daily);

    // This must be asked before the next statement moves the list away. With `|=`, ids {12, 15}
    // turn the flag on, while an empty list leaves it as an earlier topic set it.
    loadChangedSave_ |= !record->HadPayTaskIdList.empty();
    PlayerTaskInfo::ReturnTaskCost(std::move(record->HadPayTaskIdList));
    PlayerTaskInfo::SetRoomTaskDatas(std::move(record->RoomTaskDatas));
    PlayerTaskInfo::SetLastShowChapterData(std::move(record->LastShowChapterData));
}

StoryUserData StoryUserDataFactory::Collect() {
    return {.UserAutoPlayBtnStatus = PlayerStoryInfo::UserAutoPlayBtnStatus(),
            .StoryOptionList = PlayerStoryInfo::StroyOptionList(),
            .StoryCreateFacilities = PlayerStoryInfo::StoryCreateFacilities()};
}

void UserDataManager::DeserializeStoryUserData() {
    auto record = DeserializeData<StoryUserDataFactory>();
    if (!record) return;

    PlayerStoryInfo::SetUserAutoPlayBtnStatus(record->UserAutoPlayBtnStatus);
    // As with the paid tasks, the check comes before the move, since a list that was moved from
    // can't be relied on to tell whether it held anything.
    loadChangedSave_ |= !record->StoryOptionList.empty();
    // The result goes into a member because it is needed after this method has returned and the
    // record is gone.
    refundedOptions_ = PlayerStoryInfo::SetCatchOptionDataList(std::move(record->StoryOptionList));
    PlayerStoryInfo::SetFacilityGUIDList(std::move(record->StoryCreateFacilities));
}

UserMemoryData UserMemoryDataFactory::Collect() {
    return {.MemoryDataList = MemoryDataInfo::UserMemoryDatas()};
}

void UserDataManager::DeserializeMemoryData() {
    if (auto record = DeserializeData<UserMemoryDataFactory>()) {
        MemoryDataInfo::SetMemoryData(std::move(record->MemoryDataList));
    }
}

}  // namespace Game::inline Module::inline UserSystem
