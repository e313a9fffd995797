/*
 * Lists today's room tasks with the time that is left. `Refresh` runs once the panel is ready and
 * again at every task update, setting the row count and switching between the list's clock and the
 * empty text. A repeating timer renews the clock between updates. Closing plays the opening
 * transition backwards and raises the close event afterwards.
 */
#include "task/RoomTaskMediator.h"

#include <algorithm>

#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "economy/TimeText.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "task/TaskProxy.h"
#include "task/model/RoomTasks.h"
#include "task/rows/RoomTaskItem.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int NoMoreLevelsText = 7010184;
constexpr double CloseSeconds = 0.4;

constexpr struct {
    const char* name;
    int text;
} Labels[] = {{"Txt_fPt", 7010254}, {"Txt_fMin", 7010089}, {"Txt_fHour", 7010088}};

}  // namespace

RoomTaskMediator::RoomTaskMediator() : FairyBase(NAME) {}
RoomTaskMediator::~RoomTaskMediator() = default;

void RoomTaskMediator::AddEventListener() {
    subscriptions_.Add(Event::Task_RoomTaskUpdate, Bind(this, &RoomTaskMediator::Refresh));
    Raise(Event::Furnish_ShowTopView);
}

void RoomTaskMediator::RemoveEventListener() {
    subscriptions_.RemoveAll();
}

void RoomTaskMediator::GetMediatorData() {
    // The panel takes no data from its opener, so it reports itself complete at once.
    SetDataComplete();
}

void RoomTaskMediator::GetUIElement() {
    view_ = Child<UI::Component>("View");
    RequireChild(view_, "btn_Close")->OnClick().Set(Bind(this, &RoomTaskMediator::OnClickClose));
    for (const auto& label : Labels) {
        RequireChild<UI::Text>(view_, label.name)->SetText(CommonMethods::ClientString(label.text));
    }
    RequireChild<UI::Text>(view_, "txt_none")->SetText(CommonMethods::ClientString(NoMoreLevelsText));
    const auto list = RequireChild<UI::List>(view_, "lt_RoomTasks");
    list->MakeVirtual();
    list->SetRenderer(Bind(this, &RoomTaskMediator::RenderRow));
}

void RoomTaskMediator::InitComplete() {
    Refresh();
    TimeHelper::AddRealTimer(Bind(this, &RoomTaskMediator::ShowRestTime), 1, TimeUnit::Second, -1);
    UI::Play(PanelView->GetTransition("show"));
}

void RoomTaskMediator::Refresh() {
    // An update can arrive once the events are bound but before `GetUIElement` has found the view.
    if (!view_) return;
    const RecordList<RoomTaskData> tasks = RoomTasks::RoomTaskDatas();
    RequireChild<UI::List>(view_, "lt_RoomTasks")->SetItemCount(static_cast<int>(tasks.size()));
    RequireChild(view_, "txt_none")->SetVisible(tasks.empty());
    RequireChild(view_, "restTime")->SetVisible(!tasks.empty());
    ShowRestTime();
}

void RoomTaskMediator::RenderRow(int item, Ref<UI::Component> row) {
    // A virtual list reuses its row widgets while scrolling, so the item view is looked up by
    // widget and made only the first time. The data is set on every call, since the same widget
    // may now stand for another task.
    Own<RoomTaskItem>& view = rows_[row.Get()];
    if (!view) {
        view = MakeOwn<RoomTaskItem>();
        view->SetComponent(row);
    }
    view->SetData(*RoomTasks::RoomTaskDatas().at(item));
}

void RoomTaskMediator::ShowRestTime() {
    // Capped one second below a full day: exactly 24 hours left is shown as 23 hours and 59
    // minutes.
    const TimeLeft left(std::min(TaskProxy::Find()->Rooms().RoomTaskRestTime(), SecondsPerDay - 1));
    RequireChild<UI::Text>(view_, "Txt_Hour")->SetText(std::to_string(left.hours));
    RequireChild<UI::Text>(view_, "Txt_Min")->SetText(std::to_string(left.minutes));
}

void RoomTaskMediator::OnClickClose() {
    // Blocks further clicks during the closing animation, so the events below are raised once.
    view_->SetTouchable(false);
    UI::Play(PanelView->GetTransition("show"), {}, {.reversed = true});
    Raise(Event::Furnish_HideTopView);
    // The close event waits 0.4 seconds, which leaves the reversed transition time to be seen.
    TimeHelper::AddTimer(Bind(this, [] { Raise(Event::RoomTask_CloseRoomTaskView); }), CloseSeconds, TimeUnit::Second,
                         1);
}

}  // namespace Game
