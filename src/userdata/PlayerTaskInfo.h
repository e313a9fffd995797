#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// The progress of the task chain, the daily tasks and the room tasks, for the run. The rules are the task module's,
/// which works on the store's own map, lists and records, so that its changes are saved without another call.
class PlayerTaskInfo {
public:
    using TaskMap = Engine::OrderedMap<int, std::shared_ptr<TaskData>>;

    /// 0 until the chain has started.
    static int ChapterID() { return Data()._chapterID; }
    /// The open main tasks by id. Never nullptr.
    static const std::shared_ptr<TaskMap>& TaskDataDict() { return Data()._taskDataDict; }
    /// Keeps that very map.
    static void SetUserTaskInfo(int chapterID, std::shared_ptr<TaskMap> taskDataDict);

    static int ChapterPoint() { return Data()._chapterPoint; }
    // Both do nothing unless `chapterID` is the current chapter.
    static void AddChapterPoint(int chapterID, int addPoint);
    static void SetChapterPoint(int chapterID, int point);

    /// The chapter's opening story has been played to its end.
    static bool IsChapterStoryFinished() { return Data()._isChapterStoryFinished; }
    static void SetIsChapterStoryFinished(bool finished) { Data()._isChapterStoryFinished = finished; }

    /// The reward boxes of this chapter that have been collected; may be changed in place.
    static std::vector<int>& GotRewardIndexList() { return Data()._gotRewardIndexList; }
    static void SetRewardList(std::vector<int> gotRewardList) { GotRewardIndexList() = std::move(gotRewardList); }

    static const std::vector<int>& FinishedTaskIdList() { return Data()._finishedTaskIdList; }
    static bool IsTaskFinished(int taskId);
    /// What was paid for the task is spent with this.
    static void AddFinishedTaskId(int taskId);
    static const std::vector<int>& FinishedStoryIdList() { return Data()._finishedStoryIdList; }
    static void AddFinishedStoryId(int storyId);
    /// For loading.
    static void SetFinishedIds(std::vector<int> taskIds, std::vector<int> storyIds);

    /// What was paid for tasks that have not finished. It is given back at the next start.
    static const std::vector<TaskPaidData>& HadPayTaskIdList() { return Data()._hadPayTaskIdList; }
    /// One record for each task: a later price replaces the earlier one.
    static void AddAHadPayTaskId(const TaskPaidData& data);
    /// Forgets a price without giving it back.
    static void RemoveHadPayTaskIDForSubTask(int taskId);
    /// Forgets a price; with `needBack` it goes straight into the resource store, without an event.
    static void ReturnTaskCostByTaskId(int taskId, bool needBack);
    /// For loading: gives back every saved price and leaves no record. An empty list changes nothing.
    static void ReturnTaskCost(std::vector<TaskPaidData> data);

    static const RecordList<TaskDaily>& TaskDalies() { return Data()._taskDailies; }
    /// Appends a task of its own with the id and progress of `item`. Finished tasks and stories decide its lock.
    static void AddTaskDailyItem(const TaskDaily& item);
    /// Copies progress and claim into the stored task with that id.
    static void UpdateTaskDailyItem(const TaskDaily& item);
    static void RestTaskDailies() { Data()._taskDailies.clear(); }
    /// The server second at which the daily tasks were drawn; 0 for never.
    static int64_t TaskDailiesRefrenshTime() { return Data()._taskDailiesRefrenshTime; }
    static void SetTaskDailiesRefrenshTime(int64_t time) { Data()._taskDailiesRefrenshTime = time; }

    /// nullptr until the first draw.
    static const std::shared_ptr<RecordList<RoomTaskData>>& RoomTaskDatas() { return Data().roomTaskDatas; }
    static void SetRoomTaskDatas(std::shared_ptr<RecordList<RoomTaskData>> datas) {
        Data().roomTaskDatas = std::move(datas);
    }
    /// The server second at which the room tasks are drawn again.
    static int64_t RoomTaskNextRefreshTime() { return Data()._roomTaskNextRefreshTime; }
    static void SetRoomTaskRefreshTime(int64_t time) { Data()._roomTaskNextRefreshTime = time; }

    /// nullptr until a chapter has been shown.
    static const std::shared_ptr<ShowChapterData>& LastShowChapterData() { return Data().lastShowChapterData; }
    static void SetLastShowChapterData(std::shared_ptr<ShowChapterData> data) {
        Data().lastShowChapterData = std::move(data);
    }

    /// False while a task's reward is on its way to the top bar. Not saved.
    static bool AllowOpenTaskWindow() { return Data().allowOpenTaskWindow; }
    static void SetAllowOpenTaskWindow(bool allow) { Data().allowOpenTaskWindow = allow; }

private:
    struct State {
        int _chapterID = 0;
        int _chapterPoint = 0;
        bool _isChapterStoryFinished = false;
        std::vector<int> _finishedTaskIdList;
        std::vector<int> _finishedStoryIdList;
        std::vector<int> _gotRewardIndexList;
        std::vector<TaskPaidData> _hadPayTaskIdList;
        std::shared_ptr<TaskMap> _taskDataDict = std::make_shared<TaskMap>();
        RecordList<TaskDaily> _taskDailies;
        int64_t _taskDailiesRefrenshTime = 0;
        int64_t _roomTaskNextRefreshTime = 0;
        std::shared_ptr<ShowChapterData> lastShowChapterData;
        std::shared_ptr<RecordList<RoomTaskData>> roomTaskDatas;
        bool allowOpenTaskWindow = true;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
