/*
 * Works the task window by touches and finds a task's card by the title it shows. Start is the
 * whole way from the HUD to a begun task: it opens the window, presses the card's button and waits
 * for the window to go. ShowDailyRows goes round the window and builds its rows directly from the
 * daily tasks.
 */
#include "support/driver/Tasks.h"

#include "core/ui/UIManager.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "support/driver/Play.h"
#include "task/TaskProxy.h"
#include "task/model/DailyTasks.h"

namespace Game::Tasks {
namespace {

void TapMiddle(const Ref<UI::Widget>& widget) {
    if (!widget) throw std::runtime_error("There is nothing to tap");
    Play::AwaitHearing(widget);
    Play::Tap(widget->LocalToGlobal(widget->Size() / 2));
}

}  // namespace

void OpenWindow() {
    if (!Play::Find("m_TaskItemLst")) {
        Play::WaitFor("m_taskBtn");
        Play::Wait(0.6);  // it may be sliding in
        // Looked up again, because the window may have opened during the wait.
        if (!Play::Find("m_TaskItemLst")) Play::Press("m_taskBtn");
    }
    Play::WaitFor("m_TaskItemLst");
    Play::Wait(1.1);
}

// The id must be in the task table. If two open tasks share a name, the first card is returned.
Ref<UI::Component> Card(int taskId) {
    const auto list = Play::Find("m_TaskItemLst").As<UI::List>();
    const std::string title = TaskCfgManager::Instance().GetConfigByID(taskId)->taskName;
    for (int item = 0; list && item < list->ItemCount(); ++item) {
        if (list->RowOf(item)->Child<UI::Text>("m_TxtTaskItemTitle")->GetText() == title) return list->RowOf(item);
    }
    return {};
}

void PressGo(int taskId) {
    const Ref<UI::Component> card = Card(taskId);
    if (!card) throw std::runtime_error(fmt::format("The task {} has no card", taskId));
    TapMiddle(card->Child("m_BtnGo"));
}

void Start(int taskId) {
    OpenWindow();
    // Taken before the press: the Ref turns empty once the list is destroyed, and the wait below
    // watches for that.
    const Ref<UI::Widget> list = Play::Find("m_TaskItemLst");
    PressGo(taskId);
    Play::WaitUntil("the task to start", [&] { return !list; }, 3);
}

void ConfirmStyle(int card) {
    const auto list = Play::WaitFor("m_buildingLst").As<UI::List>();
    Play::Wait(0.6);
    TapMiddle(list->RowOf(card));
    Play::Wait(0.2);
    Play::Press("m_okBtn");
}

std::vector<Own<TaskDailyViewItem>> ShowDailyRows() {
    TaskProxy::Find()->Dailies().InitTaskDailies();
    std::vector<Own<TaskDailyViewItem>> rows;
    for (const auto& task : TaskProxy::Find()->Dailies().TaskDailies()) {
        const auto view = UIManager::Instance().CreateUIPanel("TaskDailyItem", "Panel_Task");
        view->SetName(fmt::format("daily{}", task->Id));
        // Rows stand 176 apart, at y 200, 376, 552 and so on.
        view->SetPosition({340, 200 + 176 * static_cast<float>(rows.size())});
        rows.emplace_back(MakeOwn<TaskDailyViewItem>())->SetComponent(view);
        rows.back()->SetData(task);
    }
    return rows;
}

}  // namespace Game::Tasks
