#include <algorithm>

#include "config/SystemTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/module/Facade.h"
#include "core/services/FirebasePoint.h"
#include "core/time/TimeHelper.h"
#include "core/types/StorySource.h"
#include "core/types/TaskProgress.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "core/ui/idle/MainViewIdle.h"
#include "core/ui/reddot/RedDotManager.h"
#include "economy/RewardMediator.h"
#include "engine/base/Guard.h"
#include "engine/text/Format.h"
#include "task/model/OpenTasks.h"
#include "task/model/TaskChain.h"
#include "task/model/TaskChapters.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int DoneTip = 7010501;
constexpr double ReopenSeconds = 0.5;

/// The panel of styles reports `BuildModel`, whatever it was opened for.
bool Accepts(TaskType task, TaskType report) {
    return report == task || (task == TaskType::ChangeModel && report == TaskType::BuildModel);
}

/// Lights the way to the nursery after the task that opens it.
void TaskCheck(int taskId) {
    const auto unlocks = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::PLANT_UNLOCK_ID);
    if (unlocks && unlocks->config3 == taskId)
        RedDotManager::Instance().SetRedDotData(RedDotType::Task_EnterPlant, true);
}

void RecordAsFinished(int taskId) {
    PlayerTaskInfo::AddFinishedTaskId(taskId);
    TaskCheck(taskId);
}

void AddChapterPoints(int taskId) {
    const auto row = TaskCfgManager::Instance().GetConfigByID(taskId);
    if (row) PlayerTaskInfo::AddChapterPoint(PlayerTaskInfo::ChapterID(), row->chapterAddPoint);
}

/// From now on its price can't be given back.
void SpendPrice(int taskId) {
    const TaskPaidData* paid = OpenTasks::HeldPrice(taskId);
    if (paid && ResourceType(paid->ResourceId) == ResourceType::Yurbel) {
        RTCount spent;
        spent.Count = paid->ResourceNum;
        Raise(Event::Task_RoomTaskProgressUpdate, RoomTaskType::UseYurbel, spent);
    }
    PlayerTaskInfo::RemoveHadPayTaskIDForSubTask(taskId);
}

/// A listener that fails must not leave the task half finished.
void AnnounceFinished(int taskId) {
    Guard([=] { Raise(Event::Task_TaskMainComplete, taskId); });
}

}  // namespace

void TaskChain::OnTaskFinished(TaskType type, int taskId) {
    OnSetCurrentTaskId(taskId);
    if (!run_._currentTaskCfg || !Accepts(TaskType(run_._currentTaskCfg->taskType), type)) return;
    if (type != TaskType::ShowStory || taskId == run_._currentTaskStoryId) OnWorkDone();
}

void TaskChain::OnWorkDone() {
    const auto task = OpenTasks::Find(CurrentTaskID());
    if (!task) return;
    if (task->PreStoryId != 0) PlayerStoryInfo::RemoveStoryOption(task->PreStoryId);
    if (task->PostStoryId != 0) return Raise(Event::Story_StartStoryProcess, task->PostStoryId);
    FinishCurrentTask();
}

void TaskChain::FinishCurrentTask() {
    const auto row = run_._currentTaskCfg;
    const auto task = OpenTasks::Find(row->id);
    task->TaskCurrentProgress += row->chapterAddPoint;
    if (const auto combination = task->IsSubTask ? OpenTasks::CombinationOf(row->id) : nullptr) {
        combination->TaskCurrentProgress += row->chapterAddPoint;
        AnnounceFinished(row->id);
    }
    SpendPrice(row->id);

    // Otherwise this was the first of its steps.
    if (OpenTasks::IsComplete(*task)) {
        const std::vector<int> completeAlready = CheckGetNextTask(*row, *task);
        UpdateTaskData(row->id);
        for (const int id : completeAlready) FinishCounted(id);

        if (row->isAuto == 1) run_._lastNeedOpenMediatorTaskId = row->id;
        CheckTaskFinishOpenMediator();
    }
    UserDataManager::Instance().SerializeAllUserDatas(true);
}

std::vector<int> TaskChain::CheckGetNextTask(const TaskConfig& row, TaskData task) {
    const auto combination = task.IsSubTask ? OpenTasks::CombinationOf(row.id) : nullptr;
    if (combination && OpenTasks::IsComplete(*combination)) {
        AddChapterPoints(combination->TaskId);
        RecordAsFinished(combination->TaskId);
        OpenTasks::All().erase(combination->TaskId);
    }
    RecordAsFinished(row.id);
    chapters_.StrikeOff(row.id);

    std::vector<int> completeAlready;
    for (const int id : row.triggerTaskLst) {
        const auto next = TaskCfgManager::Instance().GetConfigByID(id);
        if (!next) continue;
        const TaskData& opened = OpenTasks::Add(*next);
        if (IsSideTask(TaskType{opened.Tasktype}) && OpenTasks::IsComplete(opened)) completeAlready.push_back(id);
    }
    AddChapterPoints(row.id);

    task.IsTaskFinished = true;
    run_.notOver.push_back(std::move(task));
    AnnounceFinished(row.id);
    FirebasePoint::TaskMainComplete(row.id);
    return completeAlready;
}

void TaskChain::UpdateTaskData(int taskId) {
    OpenTasks::All().erase(taskId);
    run_._currentTaskCfg = nullptr;
    run_._currentTaskStoryId = 0;
}

void TaskChain::FinishCounted(int taskId) {
    const auto task = OpenTasks::Find(taskId);
    if (!task) return;
    // More pieces may come with the one that completes it, before the story after it is over.
    if (task->PostStoryId != 0 && !run_.storiesAfterCounts.insert(task->PostStoryId).second) return;
    // A count can reach its goal while another task is under way, in a shop that its panel has led to.
    const int underWay = OpenTasks::HeldPrice(CurrentTaskID()) ? CurrentTaskID() : 0;
    Raise(Event::Task_TaskFinished, TaskType(task->Tasktype), taskId);
    if (CurrentTaskID() == 0) OnSetCurrentTaskId(underWay);
    // The window ticks its card off itself.
    if (PlayerTaskInfo::IsTaskFinished(taskId) && !Facade::Instance().HasMediator("TaskMediator")) {
        StartTask(this, TellThatItIsDone(taskId));
    }
}

// One piece can complete several side tasks, so the current task may be another one by now.
void TaskChain::FinishCountedAfter(int storyId) {
    std::vector<int> over;
    for (const auto& [id, task] : OpenTasks::All()) {
        if (task->PostStoryId != storyId || !IsSideTask(TaskType{task->Tasktype}) || !OpenTasks::IsComplete(*task))
            continue;
        task->IsPostStoryFinished = true;
        over.push_back(id);
    }
    for (const int id : over) {
        run_._currentTaskCfg = TaskCfgManager::Instance().GetConfigByID(id);
        FinishCurrentTask();
    }
}

// What has completed the count comes first: its window would cover the tip.
Task TaskChain::TellThatItIsDone(int taskId) {
    const auto isOpen = [](const PopupRule& kind) { return bool(PopupManager::Instance().WindowOf(kind)); };
    do {
        co_await NextFrame();
    } while (isOpen(Popups::ClothesGet) || isOpen(Popups::Reward));
    const auto task = TaskCfgManager::Instance().GetConfigByID(taskId);
    if (!task) co_return;
    Raise(Event::UICommon_ShowMiddleAlertTip, Format(CommonMethods::ClientString(DoneTip), task->taskName));
}

void TaskChain::OnCurrentTaskFinished(int taskId) {
    if (run_._currentBeginnerTutorialId != 0 && PlayerTaskInfo::IsTaskFinished(taskId)) {
        Raise(Event::BeginnerTutorial_BuildBeginnerTutorialMediator, std::exchange(run_._currentBeginnerTutorialId, 0));
    }
    AnnounceTasksThatAreOver();
}

void TaskChain::CheckOpenBeginnerTutorial(int storyId) {
    for (const auto& [id, guide] : GuideCfgManager::Instance().TableDataDict()) {
        if (storyId == 0 || guide->storyId != storyId) continue;
        const bool isDue =
            storyId == SysConfigDefine::FIRST_STORY_ID || PlayerTaskInfo::IsTaskFinished(CurrentTaskID());
        run_._currentBeginnerTutorialId = isDue ? 0 : id;
        if (isDue) Raise(Event::BeginnerTutorial_BuildBeginnerTutorialMediator, id);
        return;
    }
}

void TaskChain::AnnounceTasksThatAreOver() {
    for (TaskData& task : std::exchange(run_.notOver, {})) {
        if (task.TaskOver()) {
            Raise(Event::AreaUnlock_NewAreaUnlockByTaskFinish, task.TaskId);
        } else {
            run_.notOver.push_back(std::move(task));
        }
    }
}

void TaskChain::CheckTaskFinishOpenMediator() {
    if (run_._lastNeedOpenMediatorTaskId == 0) return;
    TimeHelper::AddTimer(Bind(this, &TaskChain::Reopen), ReopenSeconds, TimeUnit::Second, 1);
}

void TaskChain::Reopen() {
    // The end of a story, and of a neighbour's thanks, asks again.
    if (!StorySource::StoryStoped() || Facade::Instance().HasMediator(RewardMediator::NAME)) return;
    const bool isWanted = std::exchange(run_._lastNeedOpenMediatorTaskId, 0) != 0;
    if (isWanted && !MainViewIdle::Solo()) Raise(Event::Task_BuildTaskMediator);
}

}  // namespace Game
