#pragma once

#include <cstdint>
#include <optional>

#include "config/TaskTables.h"
#include "userdata/records/TaskDaily.h"
#include "userdata/records/UserData.h"

// Tasks, stories and memories.
namespace Game::inline Module::inline UserSystem {

/// The state of one open main task.
struct TaskData {
    int TaskId = 0;
    int TaskCurrentProgress = 0;
    int TaskTotallyProgress = 0;
    int Tasktype = 0;
    int PreStoryId = 0;   ///< played before the task, 0 for none
    int PostStoryId = 0;  ///< played after the task, 0 for none
    std::vector<int> SubTasks;
    bool IsSubTask = false;
    bool IsPreStoryFinished = false;
    bool IsTaskFinished = false;
    bool IsPostStoryFinished = false;
    FIELDS(TaskData, TaskId, TaskCurrentProgress, TaskTotallyProgress, Tasktype, PreStoryId, PostStoryId, SubTasks,
           IsSubTask, IsPreStoryFinished, IsTaskFinished, IsPostStoryFinished)

    /// Whether the task's last story has ended; without a story, whether its work is done.
    bool TaskOver() const {
        return PostStoryId != 0 ? IsPostStoryFinished : PreStoryId != 0 ? IsPreStoryFinished : IsTaskFinished;
    }
};

/// What was paid to start a main task that has not finished yet.
struct TaskPaidData {
    int TaskId = 0;
    int ResourceId = 0;
    int ResourceNum = 0;
    FIELDS(TaskPaidData, TaskId, ResourceId, ResourceNum)
};

/// One of today's room tasks.
struct RoomTaskData {
    int Id = 0;
    int Progress = 0;
    bool Complete = false;
    bool Receive = false;                  ///< the reward was taken
    std::optional<RoomtaskConfig> Config;  ///< a copy of its table row; show its text from the table, for the language
    FIELDS(RoomTaskData, Id, Progress, Complete, Receive, LOCAL(Config))

    bool ReceiveAble() const { return Complete && !Receive; }
};

/// The chapter and its points as the player last saw them.
struct ShowChapterData {
    int ChapterID = 0;
    int ChapterTotalPoint = 0;
    int ChapterPoint = 0;
    FIELDS(ShowChapterData, ChapterID, ChapterTotalPoint, ChapterPoint)
};

struct TaskUserData : UserData {
    int ChapterID = 0;
    int ChapterPoint = 0;
    bool IsChapterStoryFinished = false;
    std::vector<int> FinishedTaskList;
    std::vector<int> FinishedStoryList;
    std::vector<int> GotRewardIndexList;
    RecordList<TaskData> TaskDataList;
    RecordList<TaskDaily> TaskDailies;
    int64_t TaskDailiesRefrenshTime = 0;
    int64_t RoomTaskNextRefreshTime = 0;
    std::vector<TaskPaidData> HadPayTaskIdList;
    std::shared_ptr<RecordList<RoomTaskData>> RoomTaskDatas;
    std::shared_ptr<ShowChapterData> LastShowChapterData;
    FIELDS(TaskUserData, ChapterID, ChapterPoint, IsChapterStoryFinished, REQUIRED(FinishedTaskList), FinishedStoryList,
           GotRewardIndexList, REQUIRED(TaskDataList), TaskDailies, TaskDailiesRefrenshTime, RoomTaskNextRefreshTime,
           HadPayTaskIdList, RoomTaskDatas, LastShowChapterData)
};

/// A facility's style that was chosen, and paid, inside a story.
struct StroyOptionData {
    int StroyId = 0;
    int GroupId = 0;
    int ResourceID = 0;
    int ResourceNum = 0;
    FIELDS(StroyOptionData, StroyId, GroupId, ResourceID, ResourceNum)

    void SetData(int storyId, int groupId, int resourceId, int resourceNum) {
        *this = {storyId, groupId, resourceId, resourceNum};
    }
};

struct StoryUserData : UserData {
    int UserAutoPlayBtnStatus = 0;
    std::vector<StroyOptionData> StoryOptionList;
    std::vector<int> StoryCreateFacilities;
    FIELDS(StoryUserData, UserAutoPlayBtnStatus, StoryOptionList, StoryCreateFacilities)
};

/// One picture of the gallery of memories.
struct MemoryData {
    int MemoryId = 0;
    bool Unlocked = false;
    FIELDS(MemoryData, MemoryId, Unlocked)
};

struct UserMemoryData : UserData {
    RecordList<MemoryData> MemoryDataList;
    FIELDS(UserMemoryData, MemoryDataList)
};

}  // namespace Game::inline Module::inline UserSystem
