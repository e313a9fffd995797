/*
 * Hosts the task window and the naming window and passes reward events between the cards' side and
 * the rest of the game. SetData takes a snapshot of the tasks shown before, the chapter and the
 * claimed boxes; InitComplete builds the window from it and locks the camera. Both windows and the
 * lock are given up in OnDestoryView.
 */
#include "task/window/TaskMediator.h"

#include "core/ui/MakeWindow.h"
#include "core/ui/UIManager.h"
#include "task/TaskProxy.h"
#include "task/model/OpenTasks.h"
#include "task/model/TaskChapters.h"
#include "task/window/TaskWindow.h"
#include "userdata/StoreHelpers.h"
#include "wardrobe/NamedWindow.h"
#include "world/CameraController.h"

namespace Game {

using Event = GameEventType;

void TaskMediator::SetData() {
    auto shownBefore = TaskProxy::Find()->Chapters().BeginShowing();
    // Without an earlier state to show, SetDataComplete is not called and the fields stay as they
    // were.
    if (!shownBefore) return;
    shownBefore_ = std::move(*shownBefore);
    _chapterId = PlayerTaskInfo::ChapterID();
    _currentGetRewardLst = PlayerTaskInfo::GotRewardIndexList();
    SetDataComplete();
}

void TaskMediator::AddEventListener() {
    subscriptions_.Add(Event::Task_GetChapterReward, Bind(this, &TaskMediator::OnGetChapterReward));
    subscriptions_.Add(Event::Task_UpdateRewardInfo, Bind(this, &TaskMediator::OnUpdateRewardInfo));
    subscriptions_.Add(Event::Task_CloseModalWindow, Bind(this, &TaskMediator::CloseTaskWindow));
    subscriptions_.Add(Event::Task_BuildNamedWindow, Bind(this, &TaskMediator::OnBuildNamedWindow));
    subscriptions_.Add(Event::Task_CloseNamedWindow, Bind(this, &TaskMediator::CloseNamedWindow));
}

void TaskMediator::InitComplete() {
    if (cameraLock_.IsHeld()) return;  // the view holds the content of one window only
    // The token also marks that the window has been made. It is held until OnDestoryView, so
    // InitComplete makes no second window even after CloseTaskWindow.
    cameraLock_ = CameraController::Lock(this);
    _taskWindow = UI::Make<TaskWindow>(Child<UI::Component>("m_taskWnd"));
    UIManager::Instance().AddAWindow2Cache(TaskWindow::NAME, _taskWindow);
    _taskWindow->Show();
    _taskWindow->SetWindowData(TaskChapters::LastShowChapterData(), TaskChapters::CurShowChapterData(),
                               OpenTasks::All(), shownBefore_, _currentGetRewardLst);
}

void TaskMediator::OnDestoryView() {
    CloseTaskWindow();
    CloseNamedWindow();
    cameraLock_.End();
}

Ref<UI::Widget> TaskMediator::GetUIWidgetByName(std::string_view widgetName) const {
    // Answers nullptr when there is no window or no first card.
    const Ref<UI::Component> card = _taskWindow ? _taskWindow->FirstCard() : nullptr;
    return card ? card->Child(widgetName) : nullptr;
}

void TaskMediator::OnGetChapterReward(int boxIndex, Vec3 position) {
    // The index subscripts the chapter's reward ids below, so it must lie between 0 and MostBoxes
    // - 1.
    if (boxIndex < 0 || boxIndex >= TaskChapters::MostBoxes) return;
    if (StoreHelpers::Contains(_currentGetRewardLst, boxIndex)) return;
    Raise(Event::Task_GiveUserChapterReward, boxIndex, TaskChapters::RewardIdsOf(_chapterId)[boxIndex], position);
}

void TaskMediator::OnUpdateRewardInfo(const std::vector<int>& claimed, int chapterPoint) {
    if (_taskWindow) _taskWindow->UpdateRewardInfo(claimed, chapterPoint);
}

void TaskMediator::OnBuildNamedWindow(int taskId) {
    if (_namedWindow) return;
    _namedWindow = MakeWindow<NamedWindow>();
    // For a naming task TaskItem closes only the task window, so if this one can't be made the
    // panel has to be closed from here.
    if (!_namedWindow) return Raise(Event::Task_CloseTaskMediator);
    _namedWindow->SetData(taskId);
    _namedWindow->SetModal(true);
    _namedWindow->CentreOnRoot();
    _namedWindow->Show();
}

void TaskMediator::CloseTaskWindow() {
    // Reached from the event as well as from OnDestoryView, so the window may already have been
    // torn down.
    TearDown(_taskWindow);
}

void TaskMediator::CloseNamedWindow() {
    TearDown(_namedWindow);
}

}  // namespace Game
