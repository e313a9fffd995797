#include "task/model/RoomTasks.h"

#include <algorithm>

#include "core/log/LogHelper.h"
#include "core/types/RewardItem.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "task/model/ClaimOrder.h"
#include "userdata/DailyRenewal.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StillToCome.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int PaysDiamonds = 1;

constexpr DailyRenewal Draw{DailyRenewal::Day::Servers, DailyRenewal::Saved::Next,
                            &PlayerTaskInfo::RoomTaskNextRefreshTime, &PlayerTaskInfo::SetRoomTaskRefreshTime};

/// Whether the levels and Yurbels still to come allow it.
bool CanBeDone(const RoomtaskConfig& row, int progress = 0) {
    switch (RoomTaskType(row.taskType)) {
        case RoomTaskType::Pass: return row.needNum - progress <= StillToCome::Levels();
        case RoomTaskType::UseYurbel: return row.needNum - progress <= StillToCome::Yurbels();
        default: return StillToCome::Levels() > 0;
    }
}

void InitRoomtask() {
    OrderedMap<int, std::vector<int>> idsByType;
    for (const auto& [id, row] : RoomtaskCfgManager::Instance().TableDataDict()) {
        if (CanBeDone(*row)) idsByType[row->taskType].push_back(id);
    }
    auto drawn = std::make_shared<RecordList<RoomTaskData>>();
    for (const auto& [type, ids] : idsByType) {
        const int id = *Random::Rules().Pick(ids);
        drawn->push_back(std::make_shared<RoomTaskData>(RoomTaskData{.Id = id}));
    }
    PlayerTaskInfo::SetRoomTaskDatas(std::move(drawn));
}

/// Those whose row exists.
RecordList<RoomTaskData> DrawnTasks() {
    if (!PlayerTaskInfo::RoomTaskDatas()) return {};
    RecordList<RoomTaskData> tasks = *PlayerTaskInfo::RoomTaskDatas();
    std::erase_if(tasks, [](const auto& task) { return !task->Config; });
    return tasks;
}

void LookUpRows() {
    for (const auto& task : *PlayerTaskInfo::RoomTaskDatas()) {
        const auto row = RoomtaskCfgManager::Instance().GetConfigByID(task->Id);
        if (!row) Console::Error("There is no room task {}", task->Id);
        task->Config = row ? std::optional(*row) : std::nullopt;
    }
}

void UpdateRedDot() {
    const bool isLit = std::ranges::any_of(RoomTasks::RoomTaskDatas(), &RoomTaskData::ReceiveAble);
    RedDotManager::Instance().SetRedDotData(RedDotType::RoomTask, isLit);
}

int AmountFor(const RoomtaskConfig& row, const IRTEventContext& context) {
    if (const auto* count = dynamic_cast<const RTCount*>(&context)) return count->Count;
    if (const auto* used = dynamic_cast<const RTUseItem*>(&context)) return used->Id == row.needItem ? used->Count : 0;
    const auto* pieces = dynamic_cast<const RTRemoveOrCombine*>(&context);
    if (!pieces || !pieces->TotalRemoverOrCombineItems.contains(row.needItem)) return 0;
    return pieces->TotalRemoverOrCombineItems.at(row.needItem);
}

void AddProgress(RoomTaskData& task, int amount) {
    if (task.Complete || task.Receive) return;
    task.Progress = std::min(StoreHelpers::Saturate(int64_t{task.Progress} + amount), task.Config->needNum);
    task.Complete = task.Progress == task.Config->needNum;
    if (task.Complete) UpdateRedDot();
}

}  // namespace

void RoomTasks::Listen(Subscriptions& subscriptions) {
    subscriptions.Add(Event::Task_InitTaskChapterData, Bind(this, [this] { hasLookedUpRows_ = false; }));
    subscriptions.Add(Event::GameraControl_SynServerTimeComplete, Bind(this, &RoomTasks::OnSynServerTimeComplete));
    subscriptions.Add(Event::Task_RoomTaskProgressUpdate, Bind(this, &RoomTasks::OnRoomTaskProgressUpdate));
    subscriptions.Add(Event::Task_RoomTaskTakeReward, Bind(this, &RoomTasks::OnTakeRoomTaskReward));
}

RecordList<RoomTaskData> RoomTasks::RoomTaskDatas() {
    RecordList<RoomTaskData> tasks = DrawnTasks();
    std::erase_if(tasks, [](const auto& task) { return !task->Complete && !CanBeDone(*task->Config, task->Progress); });
    std::ranges::sort(tasks, {}, [](const auto& task) { return ClaimOrder(task->Complete, task->Receive, task->Id); });
    return tasks;
}

int64_t RoomTasks::RoomTaskRestTime() {
    return Draw.SecondsLeft();
}

void RoomTasks::OnSynServerTimeComplete() {
    const bool isNewDay = Draw.Renew() || !PlayerTaskInfo::RoomTaskDatas();
    if (isNewDay) InitRoomtask();
    if (std::exchange(hasLookedUpRows_, true) && !isNewDay) return;
    LookUpRows();
    UpdateRedDot();
    Raise(Event::Task_RoomTaskUpdate);
}

void RoomTasks::OnRoomTaskProgressUpdate(RoomTaskType type, const IRTEventContext& context) {
    // Also for a task that no longer shows: what the last level has removed is reported after its pass.
    for (const auto& task : DrawnTasks()) {
        if (RoomTaskType(task->Config->taskType) == type) return AddProgress(*task, AmountFor(*task->Config, context));
    }
    constexpr const char* Kinds[] = {"Pass", "Remove", "Combine", "UseItem", "UseYurbel"};
    LogHelper::LogError(fmt::format("未找到{}类型的室内任务", Kinds[static_cast<int>(type) - 1]));
}

void RoomTasks::OnTakeRoomTaskReward(int id) {
    RoomTaskData* task = StoreHelpers::FindBy(RoomTaskDatas(), &RoomTaskData::Id, id);
    if (task && task->ReceiveAble() && task->Config->rewardType == PaysDiamonds) {
        const RewardItem diamonds(ResourceType::Diamond, task->Config->rewardNum);
        task->Receive = true;
        diamonds.Receive();
        Raise(Event::UICommon_ShowRewardWindow, {diamonds}, RewardShowType::Normal);
    } else {
        Console::Error("roomtask-{0}--领取奖励失败", id);
    }
    UpdateRedDot();
    Raise(Event::Task_RoomTaskUpdate);
    UserDataManager::Instance().SerializeAllUserDatas(true);
}

}  // namespace Game
