#include "task/model/TaskChapters.h"

#include "config/EconomyTables.h"
#include "core/services/FirebasePoint.h"
#include "core/types/TutorialSource.h"
#include "core/ui/PopupManager.h"
#include "engine/base/Console.h"
#include "task/model/OpenTasks.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

std::shared_ptr<const ChapterConfig> ChapterRow(int chapterId) {
    return ChapterCfgManager::Instance().GetConfigByID(chapterId);
}

bool IsClaimed(int boxIndex) {
    return StoreHelpers::Contains(PlayerTaskInfo::GotRewardIndexList(), boxIndex);
}

std::vector<int> GetUnreceiveRewardList() {
    const auto boxes = TaskChapters::RewardIdsOf(PlayerTaskInfo::ChapterID());
    std::vector<int> rewardIds;
    for (int index = 0; index < TaskChapters::MostBoxes; ++index) {
        if (boxes[index] != 0 && !IsClaimed(index)) rewardIds.push_back(boxes[index]);
    }
    return rewardIds;
}

std::vector<RewardItem> Grant(const std::vector<int>& rewardIds) {
    std::vector<RewardItem> granted;
    for (const int id : rewardIds) {
        for (const RewardItem& item : TaskChapters::ItemsOf(id)) granted.emplace_back(item).Receive();
    }
    if (rewardIds.size() > 1) {
        FirebasePoint::ReceiveRewardItem("main_task", "mixed", static_cast<int>(rewardIds.size()));
    } else if (!granted.empty() && !granted.front().IsUserResource()) {
        FirebasePoint::ReceiveRewardItem("main_task", std::to_string(granted.front().Id), granted.front().Count);
    }
    return granted;
}

void RecordAsShown(const ShowChapterData& chapter) {
    PlayerTaskInfo::SetLastShowChapterData(std::make_shared<ShowChapterData>(chapter));
}

}  // namespace

std::array<int, TaskChapters::MostBoxes> TaskChapters::RewardIdsOf(int chapterId) {
    const auto row = ChapterRow(chapterId);
    if (!row) return {};
    return {row->reward1Id, row->reward2Id, row->reward3Id, row->reward4Id};
}

std::vector<RewardItem> TaskChapters::ItemsOf(int rewardId) {
    const auto row = RewardCfgManager::Instance().GetConfigByID(rewardId);
    if (!row && rewardId != 0) Console::Error("There is no reward {}", rewardId);
    std::vector<RewardItem> items;
    for (size_t i = 0; row && i < std::min(row->itemId.size(), row->num.size()); ++i) {
        if (row->itemId[i] != 0 && row->num[i] != 0) items.emplace_back(row->itemId[i], row->num[i]);
    }
    return items;
}

void TaskChapters::Listen(Subscriptions& subscriptions) {
    subscriptions.Add(Event::Task_CloseTaskMediator, Bind(this, &TaskChapters::OnTaskWindowClose));
    subscriptions.Add(Event::Task_GiveUserChapterReward, Bind(this, &TaskChapters::OnGiveUserChapterReward));
    subscriptions.Add(Event::Story_StoryFinished, Bind(this, &TaskChapters::OnStoryFinished));
}

void TaskChapters::Load(bool isFirstRun) {
    run_ = {._lastShowDataDict = OpenTasks::All()};
    if (isFirstRun) run_.chapterTasks = OpenTasks::IdsOfChapter(1);
}

void TaskChapters::StrikeOff(int taskId) {
    if (std::erase(run_.chapterTasks, taskId) > 0 && run_.chapterTasks.empty()) CheckGetNextChapter();
}

ShowChapterData TaskChapters::CurShowChapterData() {
    const auto row = ChapterRow(PlayerTaskInfo::ChapterID());
    return {PlayerTaskInfo::ChapterID(), row ? row->yurbelNum : 0, PlayerTaskInfo::ChapterPoint()};
}

ShowChapterData TaskChapters::LastShowChapterData() {
    const auto& shown = PlayerTaskInfo::LastShowChapterData();
    return shown ? *shown : CurShowChapterData();
}

void TaskChapters::CheckGetNextChapter() {
    const int nextId = PlayerTaskInfo::ChapterID() + 1;
    CheckGetNextChapterReward();
    if (PlayerTaskInfo::ChapterID() == nextId) run_.chapterTasks = OpenTasks::IdsOfChapter(ChapterRow(nextId)->order);
}

bool TaskChapters::CheckGetNextChapterReward() {
    const ShowChapterData old = CurShowChapterData();
    const auto next = ChapterRow(old.ChapterID + 1);
    if (!next || old.ChapterPoint < old.ChapterTotalPoint) return false;

    // The save knows only the boxes of the current chapter, so the others are granted with the change.
    for (RewardItem& item : Grant(GetUnreceiveRewardList())) run_.leftOver.push_back(std::move(item));
    RecordAsShown(LastShowChapterData());
    PlayerTaskInfo::SetChapterPoint(old.ChapterID, 0);
    PlayerTaskInfo::SetRewardList({});
    PlayerTaskInfo::SetUserTaskInfo(next->id, PlayerTaskInfo::TaskDataDict());
    UserDataManager::Instance().SerializeTaskUserData();
    run_.chapterTasks.clear();

    if (next->chapterPlotId == 0) return false;
    run_.storyOfChange = next->chapterPlotId;
    Raise(Event::Story_StartStoryProcess, next->chapterPlotId);
    Raise(Event::Task_CloseTaskMediator);
    return true;
}

void TaskChapters::OnStoryFinished(int storyId) {
    if (run_.storyOfChange != storyId) return;
    run_.storyOfChange.reset();
    Raise(Event::Task_BuildTaskMediator);
}

std::optional<PlayerTaskInfo::TaskMap> TaskChapters::BeginShowing() {
    if (CheckGetNextChapterReward()) return {};
    const bool showsOldChapter = LastShowChapterData().ChapterID != PlayerTaskInfo::ChapterID();
    if (!showsOldChapter) run_.showing = CurShowChapterData();

    // The old chapter's window only lets tasks go; the new ones slide in at the next opening.
    PlayerTaskInfo::TaskMap before = std::exchange(run_._lastShowDataDict, {});
    for (const auto& [id, task] : OpenTasks::All()) {
        if (!showsOldChapter || before.contains(id)) run_._lastShowDataDict.emplace(id, task);
    }
    return before;
}

// Not the points of now: a naming task is finished before its panel closes, and the bar has yet to grow by it.
void TaskChapters::OnTaskWindowClose() {
    if (const auto shown = std::exchange(run_.showing, std::nullopt)) RecordAsShown(*shown);
}

void TaskChapters::OnGiveUserChapterReward(int boxIndex, int rewardId, Vec3 position) {
    if (IsClaimed(boxIndex)) return;
    PlayerTaskInfo::GotRewardIndexList().push_back(boxIndex);
    ShowRewardInfo(Grant({rewardId}), position);
    CheckGetNextChapter();
    Raise(Event::Task_CloseTaskMediator);
    Raise(Event::Task_UpdateRewardInfo, PlayerTaskInfo::GotRewardIndexList(), PlayerTaskInfo::ChapterPoint());
}

void TaskChapters::ReceiveLastChapterReward(Vec3 comPos) {
    if (TutorialOverlay::IsShowing()) return;
    RecordAsShown(CurShowChapterData());
    UserDataManager::Instance().SerializeTaskUserData();
    ShowRewardInfo(std::exchange(run_.leftOver, {}), comPos);
}

void TaskChapters::ShowRewardInfo(const std::vector<RewardItem>& items, Vec3 position) {
    const Delegate<> reopen = Bind(this, [] { Raise(Event::Task_BuildTaskMediator); });
    if (items.empty()) return reopen();
    PopupManager::Instance().ShowRewardWinodw(items, RewardShowType::TaskReward, position, reopen);
}

}  // namespace Game
