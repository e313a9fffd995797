#include "task/model/TaskChain.h"

#include "config/SystemTables.h"
#include "config/WorldTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/base/Console.h"
#include "task/model/OpenTasks.h"
#include "task/model/TaskChapters.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/UserDataManager.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

using Event = GameEventType;

/// A table may name a facility group by its number alone.
void OnTaskChangeModel(int groupId, int taskId) {
    constexpr int Base = SysConfigDefine::FacilityGroupBaseId;
    const int group = groupId <= Base ? groupId + Base : groupId;
    Raise(Event::Task_MoveToModelPosition, group, WorldFacilityController::Instance().GetGroupModelPosition(group),
          taskId);
}

/// The suit or the room that a report is about.
std::optional<int> SubjectOf(TaskType type, const TaskProgressInfo& info) {
    const auto* clothes = dynamic_cast<const ClothesTaskProgressInfo*>(&info);
    const auto* furniture = dynamic_cast<const FurinshTaskProgressInfo*>(&info);
    if (type == TaskType::Clothes && clothes) return clothes->SuitId;
    if (type == TaskType::Furnish && furniture) return furniture->RoomId;
    return std::nullopt;
}

}  // namespace

void TaskChain::Listen(Subscriptions& subscriptions) {
    subscriptions.Add(Event::Task_InitTaskChapterData, Bind(this, &TaskChain::InitTaskChapterData));
    subscriptions.Add(Event::Task_SetCurrentTaskInfo, Bind(this, &TaskChain::OnSetCurrentTaskId));
    subscriptions.Add(Event::Task_ExecuteWithoutPlotBefore, Bind(this, &TaskChain::OnPlotBeforeFinish));
    subscriptions.Add(Event::Story_StartStoryProcess, Bind(this, [this](int) { run_._lastStoryId.reset(); }));
    subscriptions.Add(Event::Story_StoryFinished, Bind(this, &TaskChain::OnStoryFinished));
    subscriptions.Add(Event::Task_SetChooseOptionStoryId, Bind(this, &TaskChain::OnTaskStartWithStory));
    subscriptions.Add(Event::Task_TaskFinished, Bind(this, &TaskChain::OnTaskFinished));
    subscriptions.Add(Event::Task_TaskDataProgress, Bind(this, &TaskChain::OnTaskProgressUpdate));
    subscriptions.Add(Event::Task_TaskMainComplete, Bind(this, &TaskChain::OnCurrentTaskFinished));
    subscriptions.Add(Event::Task_TaskNamedComplete, Bind(this, &TaskChain::OnTaskNamedComplete));
    subscriptions.Add(Event::TaskFeedBack_CloseRewardMediator, Bind(this, &TaskChain::CheckTaskFinishOpenMediator));
}

int TaskChain::TaskLimitId() {
    const auto limits = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::PLANT_UNLOCK_ID);
    return limits ? limits->config5 : 0;
}

void TaskChain::InitTaskChapterData() {
    Raise(Event::AreaUnlock_InitAreaUnlockData);
    run_ = {};
    const bool isFirstRun = PlayerTaskInfo::ChapterID() == 0;
    int postStoryId = 0;
    if (isFirstRun) {
        InitTaskSystem();
    } else {
        postStoryId = LoadOpenTasks();
    }
    chapters_.Load(isFirstRun);
    if (!PlayerTaskInfo::IsChapterStoryFinished()) StartChapterStory();
    if (postStoryId != 0) Raise(Event::Story_StartStoryProcess, postStoryId);
}

void TaskChain::InitTaskSystem() {
    PlayerTaskInfo::SetUserTaskInfo(TaskChapters::FirstChapterId, nullptr);
    const std::vector<int> ids = OpenTasks::IdsOfChapter(1);
    if (ids.empty()) return Console::Error("The first chapter has no task");
    OpenTasks::Add(*TaskCfgManager::Instance().GetConfigByID(ids.front()));
}

int TaskChain::LoadOpenTasks() {
    int postStoryId = 0;
    for (const auto& [id, task] : PlayerTaskInfo::TaskMap(OpenTasks::All())) {
        const auto row = TaskCfgManager::Instance().GetConfigByID(id);
        if (!row) continue;
        if (!task->IsSubTask) {
            task->SubTasks = row->childTaskIds;
            OpenTasks::AddTaskSubTasks(task->SubTasks);
        }
        const bool hasBegun = !task->IsPostStoryFinished && (task->IsTaskFinished || task->IsPreStoryFinished);
        if (hasBegun || (!task->IsSubTask && !OpenTasks::IsComplete(*task))) run_._currentTaskCfg = row;
        if (hasBegun && task->IsTaskFinished) postStoryId = task->PostStoryId;
    }
    return postStoryId;
}

void TaskChain::StartChapterStory() {
    const auto chapter = ChapterCfgManager::Instance().GetConfigByID(PlayerTaskInfo::ChapterID());
    if (!chapter || chapter->chapterPlotId == 0) return;
    run_._currentChapterStoryId = run_._currentTaskStoryId = chapter->chapterPlotId;
    Raise(Event::Story_StartStoryProcess, chapter->chapterPlotId);
}

void TaskChain::OnSetCurrentTaskId(int taskId) {
    if (!OpenTasks::Find(taskId)) return;
    run_._currentTaskCfg = TaskCfgManager::Instance().GetConfigByID(taskId);
    run_._lastNeedOpenMediatorTaskId = 0;
}

void TaskChain::OnPlotBeforeFinish() {
    const auto row = run_._currentTaskCfg;
    const auto task = OpenTasks::Find(CurrentTaskID());
    if (!task) return;
    task->IsPreStoryFinished = true;
    // The game has ended in the story after it, and its count may have nowhere left to grow.
    if (IsSideTask(TaskType{row->taskType}) && OpenTasks::IsComplete(*task)) return OnWorkDone();
    if (Dispatch(*row)) return;
    Console::Error("TaskType错误---taskID{0}-----taskType{1}", row->id, row->taskType);
    TaskInterrupt();
}

bool TaskChain::Dispatch(const TaskConfig& row) {
    const int param = row.taskParam.empty() ? 0 : row.taskParam.front();
    switch (TaskType(row.taskType)) {
        case TaskType::ShowStory:
            if (param == 0) return false;
            run_._currentTaskStoryId = param;
            Raise(Event::Story_StartStoryProcess, param);
            return true;
        case TaskType::ChangeModel:
        case TaskType::BuildModel:
            // Without a group, the story before the task holds the choice.
            if (param != 0) OnTaskChangeModel(param, row.id);
            return !row.taskParam.empty();
        case TaskType::ChooseOption:
            if (!StoryChooseOptionCfgManager::Instance().GetConfigByID(param)) return false;
            Raise(Event::Task_BuildTaskChooseMediator, param, row.id);
            return true;
        case TaskType::GiveName: Raise(Event::Task_BuildNamedWindow, row.id); return true;
        case TaskType::FinishImmediate:
        case TaskType::MutexOther: OnWorkDone(); return true;
        case TaskType::RewardTask: Raise(Event::TaskFeedBack_BuildRewardMediator, row.rewardId, row.id); return true;
        case TaskType::GivePower: Raise(Event::Task_ShowGivePowerWindow, row.id); return true;
        case TaskType::Furnish: Raise(Event::Furnish_BuildFurnishMediator, FurnishShowType::FurnishModel); return true;
        case TaskType::Clothes:
            Raise(Event::UI_ShowClothesCollectView);
            Raise(Event::ClothesCollect_ShowFirstBrand);
            return true;
        default: return false;
    }
}

void TaskChain::OnStoryFinished(int storyId) {
    if (std::exchange(run_._lastStoryId, storyId) == storyId) return;
    CheckOpenBeginnerTutorial(storyId);
    PlayerTaskInfo::AddFinishedStoryId(storyId);
    if (storyId != 0 && storyId == run_._currentChapterStoryId) {
        PlayerTaskInfo::SetIsChapterStoryFinished(true);
        return UserDataManager::Instance().SerializeAllUserDatas(true);
    }

    for (TaskData& finished : run_.notOver) finished.IsPreStoryFinished |= storyId == finished.PreStoryId;
    AnnounceTasksThatAreOver();
    if (run_.storiesAfterCounts.erase(storyId) > 0) return FinishCountedAfter(storyId);

    const auto task = OpenTasks::Find(CurrentTaskID());
    if (storyId == 0 || !task) return CheckTaskFinishOpenMediator();
    PlayerStoryInfo::RemoveStoryOption(storyId);
    const auto type = TaskType(run_._currentTaskCfg->taskType);
    if (storyId == task->PreStoryId) {
        OnPlotBeforeFinish();
    } else if (storyId == task->PostStoryId) {
        task->IsPostStoryFinished = true;
        FinishCurrentTask();
    } else if (storyId == run_._currentTaskStoryId && (type == TaskType::ShowStory || type == TaskType::ChooseOption)) {
        OnWorkDone();
    }
}

void TaskChain::OnTaskProgressUpdate(TaskType type, const TaskProgressInfo& info) {
    const std::optional<int> subject = SubjectOf(type, info);
    std::vector<int> complete;
    for (const auto& [id, task] : OpenTasks::All()) {
        const auto row = TaskType(task->Tasktype) == type ? TaskCfgManager::Instance().GetConfigByID(id) : nullptr;
        if (!row || row->taskParam.empty() || row->taskParam.front() != subject) continue;
        task->TaskCurrentProgress = info.Progress;
        if (OpenTasks::IsComplete(*task)) complete.push_back(id);
    }
    for (const int id : complete) FinishCounted(id);
}

void TaskChain::OnTaskNamedComplete(int taskId) {
    if (taskId == 0) return;
    Raise(Event::Task_TaskFinished, TaskType::GiveName, taskId);
    Raise(Event::Task_CloseNamedWindow);
    Raise(Event::Task_CloseTaskMediator);
}

void TaskChain::TaskInterrupt() {
    const TaskPaidData* held = OpenTasks::HeldPrice(CurrentTaskID());
    if (!held) return;
    const TaskPaidData paid = *held;
    PlayerTaskInfo::ReturnTaskCostByTaskId(paid.TaskId, /*needBack=*/false);
    if (paid.ResourceId == 0 || paid.ResourceNum == 0) return;
    Raise(Event::MainView_AddUserResource, ResourceType(paid.ResourceId), paid.ResourceNum);
}

}  // namespace Game
