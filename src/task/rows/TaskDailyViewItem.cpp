#include "task/rows/TaskDailyViewItem.h"

#include <algorithm>

#include "config/EconomyTables.h"
#include "core/module/Facade.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "services/AdOffer.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int ProgressText = 7010091, ClaimText = 7010092, WatchAdText = 7010209;

enum State { InProgress, Completed, RewardTaken };

std::string Stressed(const std::string& text) {
    return "[color=#bf4b30]" + text + "[/color]";
}

/// The Latin font has no such brackets.
std::string NameOf(const ItemsConfig& item) {
    const bool isChinese = PlayerSettingInfo::CurrentLanguageType() == LanguageType::Chinese;
    return isChinese ? "【" + item.itemName + "】" : item.itemName;
}

}  // namespace

void TaskDailyViewItem::SetData(std::shared_ptr<TaskDaily> data) {
    const auto row = TaskDailyCfgManager::Instance().GetConfigByID(data->Id);
    if (!row) return Console::Error("There is no daily task {}", data->Id);
    _curCfg = row;
    _data = std::move(data);
    _data->SetComplete(true);
    SetDataComplete();
}

void TaskDailyViewItem::GetUIElement() {
    const auto receive = Child<UI::Button>("btn_receive"), watch = Child<UI::Button>("btn_watchAd");
    receive->SetTitle(CommonMethods::ClientString(ClaimText));
    receive->OnClick().Set(Bind(this, &TaskDailyViewItem::Claim));
    watch->SetTitle(CommonMethods::ClientString(WatchAdText));
    watch->OnClick().Set(Bind(this, [this] { Raise(Event::Ad_StartToWatchADs, ADType::FinishTaskDaily, ItemId()); }));
    Child<UI::Text>("ad_content")->SetText(CommonMethods::ClientString(WatchAdText));

    subscriptions_.RemoveAll();
    subscriptions_.Add(Event::Task_UpdateTaskDailyInfo, Bind(this, [this](int id) {
                           if (_data && id == ItemId()) ShowState();
                       }));
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, [this](ADType adtype, int adParam) {
                           if (adtype == ADType::FinishTaskDaily && adParam == ItemId()) Claim();
                       }));
}

void TaskDailyViewItem::InitComplete() {
    _viewItem->GetController("m_type")->SetPage(IsAdTask() ? 1 : 0);
    Child<UI::Text>("m_Title")->SetText(_curCfg->taskName);
    ShowContent();
    ShowReward();
    ShowState();
}

std::vector<RewardItem> TaskDailyViewItem::Rewards() const {
    std::vector<RewardItem> rewards;
    for (const auto& [id, count] :
         {std::pair(_curCfg->rewardItem, _curCfg->itemNum), std::pair(_curCfg->rewardResource, _curCfg->resourceNum)}) {
        if (id != 0 && count != 0) rewards.emplace_back(id, count);
    }
    return rewards;
}

void TaskDailyViewItem::ShowContent() const {
    const std::string goal = std::to_string(_curCfg->goalParam);
    const bool collects = _data->TaskType() == TaskDailyType::CollectFruit;
    const auto fruit = collects ? ItemsCfgManager::Instance().GetConfigByID(_curCfg->taskParam) : nullptr;
    Child<UI::Text>("task_content")->SetText(Format(_curCfg->content, Stressed(fruit ? NameOf(*fruit) : goal), goal));
}

void TaskDailyViewItem::ShowReward() const {
    const std::vector<RewardItem> rewards = Rewards();
    if (rewards.empty()) return;
    const RewardItem& first = rewards.front();
    const auto label = Child<UI::Label>("m_rewardLabel");
    label->SetIcon(first.IsUserResource() ? GetCommonResIcon(ResourceType(first.Id), true) : first.ItemIcon);
    label->Format(first.Count);
}

void TaskDailyViewItem::ShowState() const {
    const State state = _data->HadReceiveReward ? RewardTaken : _data->IsCompleted ? Completed : InProgress;
    _viewItem->GetController("m_state")->SetPage(state);
    const int percent = std::min(_data->GetCurrentProgress(), 100);
    Child<UI::ProgressBar>("task_progressBar")->SetValue(percent);
    Child<UI::Text>("task_barText")->SetText(fmt::format("{}:{}%", CommonMethods::ClientString(ProgressText), percent));
    Child("btn_receive")->SetEnabled(state == Completed);
    Child("btn_watchAd")->SetEnabled(AdOffer(ADType::FinishTaskDaily).HasViewsLeft());
}

void TaskDailyViewItem::Claim() {
    if (!_data || !_data->IsCompleted || _data->HadReceiveReward) return;
    const std::vector<RewardItem> rewards = Rewards();
    for (const RewardItem& reward : rewards) reward.Receive();
    if (!rewards.empty()) Raise(Event::UICommon_ShowRewardWindow, rewards, RewardShowType::Normal);
    Raise(Event::Task_TaskDailyFinished, ItemId());
}

}  // namespace Game
