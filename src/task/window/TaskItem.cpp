/*
 * Shows one task as a card and carries a tap on its button through to the start of the task. Two
 * rows drive it: task_ supplies title, icon, badge and goal, while _executeTaskConfig supplies the
 * price and what is started. An accepted tap records the payment, launches the price icon by icon
 * on a timer, and the landing of the last icon calls ExecuteTask. SetData must come first, as the
 * other methods read those rows, and the card refuses taps until SetCanStart has enabled it,
 * directly or at the end of SlideIn.
 */
#include "task/window/TaskItem.h"

#include "config/EconomyTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "core/ui/ResourceEffectManager.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/FinalPress.h"
#include "engine/ui/Ui.h"
#include "task/model/OpenTasks.h"
#include "task/model/TaskChain.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int GoText = 7010064, DoneText = 7010110, ToBeContinuedText = 7010214;
constexpr double AppearSeconds = 0.1, _taskMoveDuration = 0.3;
constexpr double IconInterval = 0.2, FlightSeconds = 0.7;
constexpr float IconScale = 0.45f, TickScale = 0.6f;

struct Badge {
    const char* picture;
    int text;
    const char* color;
};

Badge BadgeOf(TaskType type) {
    if (type == TaskType::Furnish) return {"ui://Panel_Task/frame_2", 7010309, "#e8935f"};
    if (type == TaskType::Clothes) return {"ui://Panel_Task/frame_3", 7010310, "#f185b8"};
    return {"ui://Panel_Task/frame_1", 7010308, "#ec9270"};
}

/// A task with steps does the first one itself.
int NextStepOf(const TaskConfig& task, int progress) {
    // With childTaskIds {11, 12, 13}, progress 0 gives the task's own id, 1 gives 12, 2 gives 13,
    // and 3 gives 0 because no step is left. The first entry is thus never returned. Side tasks
    // have no steps to walk through and keep their own id at any progress.
    if (progress <= 0 || IsSideTask(TaskType{task.taskType})) return task.id;
    return progress < std::ssize(task.childTaskIds) ? task.childTaskIds[progress] : 0;
}

}  // namespace

void TaskItem::SetData(std::shared_ptr<const TaskConfig> task, int currentPrg, const Ref<UI::Widget>& resFormObj,
                       int resSortingOrder) {
    task_ = std::move(task);
    _taskCurPrg = currentPrg;
    _executeTaskConfig = TaskCfgManager::Instance().GetConfigByID(NextStepOf(*task_, currentPrg));
    _resFormObj = resFormObj;
    _resSortingOrder = resSortingOrder;
    SetDataComplete();
}

void TaskItem::GetUIElement() {
    const auto go = Child<UI::Component>("m_BtnGo");
    for (const char* name : {"text_go", "text_go_mid"}) {
        RequireChild<UI::Text>(go, name)->SetText(CommonMethods::ClientString(GoText));
    }
    go->OnClick().Set(Bind(this, &TaskItem::OnClickTaskGoBtn));
}

void TaskItem::InitComplete() {
    Child<UI::Text>("m_TxtTaskItemTitle")->SetText(task_->taskName);
    Child<UI::Loader>("icon")->SetAddress(GamePicture(task_->taskIcon));
    _viewItem->GetController("kind")->SetPage(IsSideTask(TaskType{task_->taskType}) ? "side" : "story");
    // The story goes on in a later version.
    const bool isLast = TaskChain::TaskLimitId() < 1 || TaskChain::TaskLimitId() == task_->id;
    // A limit id below 1 puts every card on the "later" page; otherwise only the card whose id
    // equals the limit gets it.
    _viewItem->GetController("m_taskState")->SetPage(isLast ? "later" : "doing");
    Child<UI::Text>("laterTxt")->SetText(CommonMethods::ClientString(ToBeContinuedText));
    ShowBadge();
    ShowProgress(_taskCurPrg);
    ShowPrice();
}

int TaskItem::Total() const {
    // A side task's goal is its second parameter: {5, 20} gives 20, while {5} falls back to
    // totalNum.
    const bool hasGoal = IsSideTask(TaskType{task_->taskType}) && task_->taskParam.size() > 1;
    return hasGoal ? task_->taskParam[1] : task_->totalNum;
}

int TaskItem::Due() const {
    // The held price is looked up under the id of the step to be executed, not that of the task on
    // the card. Without such a step the answer is 0.
    return _executeTaskConfig && !OpenTasks::HeldPrice(_executeTaskConfig->id) ? _executeTaskConfig->openItemNum : 0;
}

void TaskItem::ShowBadge() const {
    const Badge badge = BadgeOf(TaskType(task_->taskType));
    Child<UI::Loader>("m_typeImg")->SetAddress(badge.picture);
    Child<UI::Text>("m_typeTxt")
        ->SetText(fmt::format("[color={}]{}[/color]", badge.color, CommonMethods::ClientString(badge.text)));
}

void TaskItem::ShowProgress(int progress) const {
    // A story task with fewer than two steps hides its bar, which is still filled in below.
    const bool hasSteps = task_->childTaskIds.size() >= 2 || IsSideTask(TaskType{task_->taskType});
    const auto bar = Child<UI::ProgressBar>("m_taskprgBar");
    bar->SetVisible(hasSteps);
    bar->SetMaximum(Total());
    bar->SetValue(progress);
    RequireChild<UI::Text>(bar, "m_TxtTaskItemPrg")->Format(progress, Total());
}

void TaskItem::ShowPrice() const {
    const auto go = Child<UI::Button>("m_BtnGo");
    go->GetController("HaveCost")->SetPage(Due() > 0 ? 0 : 1);
    if (Due() <= 0) return;
    go->Format(Due());
    const auto resource = UserResourceCfgManager::Instance().GetConfigByID(_executeTaskConfig->openItemId);
    if (resource) go->SetIcon(SysPathDefine::MAIN_RES_PATH + resource->icon);
}

void TaskItem::SlideIn(std::optional<float> oldX, bool canStart) {
    // The window may have come by itself, after a story through which the player has clicked.
    UI::SetFinal(*Child("m_BtnGo"), Due() > 0);
    // The present X is taken as the target before the card is moved to its start, so the list must
    // have been laid out by now.
    const float place = _viewItem->X();
    // A card with an old place slides from there at full opacity. One without starts at the
    // parent's full width and fades in on the way.
    _viewItem->SetX(oldX.value_or(_viewItem->Parent()->Width()));
    if (!oldX) {
        _viewItem->SetAlpha(0);
        UI::TweenAlpha(_viewItem, 1, AppearSeconds);
    }
    // A newly made card has _canStartCurTask false, so it takes no taps until the slide has ended.
    UI::TweenX(_viewItem, place, _taskMoveDuration).OnComplete(Bind(this, &TaskItem::SetCanStart, canStart));
}

void TaskItem::DoTaskItemFade() {
    _viewItem->GetController("m_taskState")->SetPage("finish");
    Child<UI::Text>("m_finishTxt")->SetText(CommonMethods::ClientString(DoneText));
    // The bar is shown full whatever the stored progress was: a card at 2 of 3 ends on 3 of 3.
    ShowProgress(Total());
    const auto burst =
        ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_Tick"), Child<UI::Graph>("m_effectPos"));
    if (burst) burst->SetScale({TickScale, TickScale});
    UI::Play(_viewItem->GetTransition("finish"));
    // Late in its time, so that the tick is seen to land.
    UI::TweenAlpha(_viewItem, 0, _taskFadeDuration).WithEase(Ease::QuintIn);
}

void TaskItem::OnClickTaskGoBtn() {
    // Nothing in this class sets _isTaskRunning back to false, so an accepted card takes no second
    // tap, even if SetCanStart(true) follows.
    if (!_canStartCurTask || _isTaskRunning) return;
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    if (!_executeTaskConfig || !OpenTasks::Find(_executeTaskConfig->id)) {
        return Console::Error("The task {} has no step {} to start", task_->id, _taskCurPrg + 1);
    }

    // The price is worked out once, before the payment is recorded below, because Due() depends on
    // HeldPrice and could answer differently afterwards.
    const TaskPaidData price{_executeTaskConfig->id, _executeTaskConfig->openItemId, Due()};
    if (price.ResourceNum > 0 && PlayerResourceInfo::GetResource(price.ResourceId) < price.ResourceNum) {
        return Raise(Event::UICommon_ShowPowerAlertWindow, ResourceType::Yurbel);
    }
    _isTaskRunning = true;
    onStart_();
    // A price already held is not recorded twice. A step that costs nothing is recorded as well,
    // with an amount of 0.
    if (!OpenTasks::HeldPrice(price.TaskId)) PlayerTaskInfo::AddAHadPayTaskId(price);
    // A price of 0 must not reach DoResAnimation: its counter would go from 0 to -1, never meet
    // the last icon and keep launching.
    if (price.ResourceNum <= 0) return ExecuteTask();

    Raise(Event::MainView_ReduceUserResource, ResourceType(price.ResourceId), price.ResourceNum);
    iconsToLaunch_ = price.ResourceNum;
    DoResAnimation();
}

void TaskItem::DoResAnimation() {
    // One icon flies for each unit of the price. For a price of 3 they leave at about 0, 0.2 and
    // 0.4 seconds, and the last lands at 0.4 + 0.7 = 1.1 seconds. Only that one carries
    // ExecuteTask as its completion.
    const bool isLast = --iconsToLaunch_ == 0;
    const Ref<UI::Widget> icon = ResourceEffectManager::Instance().MoveIconWithBezierCurve(
        ResourceType(_executeTaskConfig->openItemId), _resFormObj->Size(), _resFormObj->LocalToGlobal({}),
        Child("endPos")->LocalToGlobal({}), 0.8f, 0.3f, &UI::Root::Instance(), FlightSeconds, Ease::QuadOut,
        /*destroyOnComplete=*/true, isLast ? Bind(this, &TaskItem::ExecuteTask) : Delegate<>(), _resSortingOrder,
        {IconScale, IconScale});
    // The three scalings last 0.1 + 0.3 + 0.3 = 0.7 seconds, the same as FlightSeconds, so a
    // change to one calls for a change to the other.
    Sequence(icon)
        .Append(UI::TweenScale(icon, Vec2{0.8f, 0.9f} * IconScale, 0.1))
        .Append(UI::TweenScale(icon, Vec2{1.1f, 1.1f} * IconScale, 0.3))
        .Append(UI::TweenScale(icon, Vec2{0.6f, 0.6f} * IconScale, 0.3));
    if (!isLast) TimeHelper::AddTimer(Bind(this, &TaskItem::DoResAnimation), IconInterval, TimeUnit::Second, 1);
}

void TaskItem::ExecuteTask() {
    // The local pointer keeps the row alive to the last Raise, even if a handler of an earlier
    // event destroys this card.
    const auto task = _executeTaskConfig;
    // The current task is announced before the event that starts it, and the closing event comes
    // last.
    Raise(Event::Task_SetCurrentTaskInfo, task->id);
    if (task->plotBeforeId != 0) {
        Raise(Event::Story_StartStoryProcess, task->plotBeforeId);
    } else {
        Raise(Event::Task_ExecuteWithoutPlotBefore);
    }
    // The naming window needs the panel.
    Raise(TaskType(task->taskType) == TaskType::GiveName ? Event::Task_CloseModalWindow
                                                         : Event::Task_CloseTaskMediator);
}

}  // namespace Game
