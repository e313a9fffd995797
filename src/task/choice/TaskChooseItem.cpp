#include "task/choice/TaskChooseItem.h"

#include "config/EconomyTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/Ui.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerStoryInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

/// If the game ends in the story after the task, the choice is made again, so the next start gives the gold back.
void PayGold(int amount, int taskId) {
    Raise(Event::MainView_ReduceUserResource, ResourceType::Gold, amount);
    const auto task = OpenTasks::Find(taskId);
    if (!task || task->PostStoryId == 0) return;
    PlayerStoryInfo::AddAUnfinishedStoryOption({task->PostStoryId, 0, static_cast<int>(ResourceType::Gold), amount});
}

}  // namespace

void TaskChooseItem::SetData(const ChooseOption& option, int taskId) {
    _taskId = taskId;
    title_ = option.ChooseItemStr;
    _conditionType = option.ConditionType;
    _conditionNum = ParseInteger(option.ConditionNum).value_or(0);
    result_ = ChoiceResult::Parse(option.ItemResult).value_or(ChoiceResult());
    SetDataComplete();
}

void TaskChooseItem::GetUIElement() {
    _viewItem->OnClick().Set(Bind(this, &TaskChooseItem::OnPick));
}

void TaskChooseItem::InitComplete() {
    Child<UI::Text>("m_titleTxt")->SetText(title_);
    const bool hasCondition = _conditionType > 0;
    _viewItem.As<UI::Label>()->SetIcon(hasCondition ? "ui://Panel_Task/chooseLineBg"
                                                    : "ui://Panel_Task/chooseNormalBg");
    const auto condition = Child<UI::Label>("m_resLabel");
    condition->SetVisible(hasCondition);
    condition->Format(_conditionNum);
    const auto resource = UserResourceCfgManager::Instance().GetConfigByID(_conditionType);
    if (resource) condition->SetIcon(SysPathDefine::MAIN_RES_PATH + resource->icon);
    CheckCondition();
}

void TaskChooseItem::CheckCondition() const {
    const bool isMet = _conditionType <= 0 || PlayerResourceInfo::GetResource(_conditionType) >= _conditionNum;
    if (!isMet) Console::Log("资源不足，无法点击");
    _viewItem->SetEnabled(isMet);
}

void TaskChooseItem::OnPick() {
    const ChoiceResult result = result_;
    const int taskId = _taskId;
    // First, since closing shows the panels below, which a story has to find shown and hide.
    Raise(Event::Task_CloseTaskChooseMediator);
    switch (result._currentChooseType) {
        case TaskChooseType::ShowStory:
            Raise(Event::Task_SetChooseOptionStoryId, result._chooseParam1);
            return Raise(Event::Story_StartStoryProcess, result._chooseParam1);
        case TaskChooseType::AddFavourability: Console::Log("增加NPC的好感度！"); break;
        case TaskChooseType::CostResource: PayGold(result._chooseParam1, taskId); break;
        default: break;
    }
    Raise(Event::Task_TaskFinished, TaskType::ChooseOption, taskId);
}

}  // namespace Game
