/*
 * Plays the change from the tasks and chapter last shown to those open now. SetWindowData draws
 * the old state and then either fades finished cards and waits on a timer, brings in new cards at
 * once, or merely enables the cards. The first two ways meet in OnTaskItemPlayEftFinish, which
 * moves the bar and rebuilds the list. While the two chapter ids differ, no card can be started;
 * the bar is filled, the panel closes and the old chapter's reward is received.
 */
#include "task/window/TaskWindow.h"

#include <algorithm>
#include <map>

#include "core/audio/AudioManager.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "task/TaskProxy.h"
#include "task/model/TaskChapters.h"
#include "task/window/TaskMediator.h"
#include "task/window/TaskOrder.h"

namespace Game {

using Event = GameEventType;

TaskWindow::TaskWindow(const Ref<UI::Component>& windowContentPanel) {
    SetContent(windowContentPanel);
    MakeFullSize();
    SetModal(true);
    SetDarkens(false);
    RequireChild(Content(), "m_maskbg")->OnClick().Set(Bind(this, &TaskWindow::OnClickMask));
    RequireChild<UI::Label>(Content(), "YurbelLab")
        ->SetIcon(FairyItemBase::GetCommonResIcon(ResourceType::Yurbel, true));

    header_ = MakeOwn<ChapterHeader>(Content());
    _taskList = RequireChild<UI::List>(Content(), "m_TaskItemLst");
    _taskList->OnClick().Set(Bind(header_.Get(), &ChapterHeader::HideAllChapterRewardInfo));
}

void TaskWindow::SetWindowData(const ShowChapterData& lastShowChapterData, const ShowChapterData& curChapterData,
                               const PlayerTaskInfo::TaskMap& taskNewDataDict,
                               const PlayerTaskInfo::TaskMap& taskDataDict,
                               const std::vector<int>& currentGetRewardLst) {
    // The parameters come new before old: taskDataDict is what was shown, taskNewDataDict what is
    // open now.
    _taskDataList = SortTaskLt(taskDataDict);
    _taskNewDataList = SortTaskLt(taskNewDataDict);
    _curShowChapterData = lastShowChapterData;
    _newShowChapterData = curChapterData;

    // Both chapter fields must be set by now, since ShowsOldChapter compares them.
    header_->SetChapterUI(_curShowChapterData, currentGetRewardLst, ShowsOldChapter());
    ShowTaskItemList(/*isAfterEftShow=*/false);
    // With tasks 4 and 5 shown and 5 and 6 open, card 4 fades, and when the timer fires the list
    // is rebuilt with 5 and 6.
    if (ShowTaskItemFade()) {
        AudioManager::Instance().PlayUnlessSounding(AudioRes::TaskFinish);
        _timer = TimeHelper::AddTimer(Bind(this, &TaskWindow::OnTaskItemPlayEftFinish), TaskItem::_taskFadeDuration,
                                      TimeUnit::Second, 1);
    } else if (_taskDataList.size() < _taskNewDataList.size() && !ShowsOldChapter()) {
        // No shown card has finished here, so a longer list of open tasks means that new ones have
        // come. There is no fade to wait for.
        AudioManager::Instance().PlayUnlessSounding(AudioRes::TaskFinish);
        OnTaskItemPlayEftFinish();
    } else {
        // No card will slide in on this way, so the cards have to be enabled here.
        SetCardsCanStart(!ShowsOldChapter());
        CheckChapterChange();
    }

    subscriptions_.Add(Event::Task_ShowTaskChapterReward, Bind(header_.Get(), &ChapterHeader::ShowPreview));
    subscriptions_.Add(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight,
                       Bind(this, &TaskWindow::OnUIWidgetHighLightSet));
    subscriptions_.Add(Event::MainView_UpdatePlayerResourceInfo,
                       Bind(this, [this](int, int, int, int yurbel) { ShowYurbels(yurbel); }));
    subscriptions_.Add(Event::MainView_UpdateSingleResource, Bind(this, [this](ResourceType type, int amount) {
                           if (type == ResourceType::Yurbel) ShowYurbels(amount);
                       }));
    // Asked for after the subscriptions above, so that the answer reaches ShowYurbels.
    Raise(Event::MainView_GetPlayerResourceInfo);
}

void TaskWindow::UpdateRewardInfo(const std::vector<int>& newRewardList, int chapterPoint) {
    header_->UpdateRewardInfo(newRewardList, chapterPoint);
}

void TaskWindow::OnDestory() {
    // Events and the timer are cut off before the cards go, because their handlers use the header
    // and the cards.
    subscriptions_.RemoveAll();
    TimeHelper::CancelTimer(_timer);
    CommonMethods::ClearViewList(cards_);
}

void TaskWindow::DoShowAnimation() {
    UI::Play(Content()->GetTransition("Show"));
    OnShown();
}

void TaskWindow::DoHideAnimation() {
    // Keeps the list from being rebuilt while the window is on its way out.
    TimeHelper::CancelTimer(_timer);
    header_->HideAllChapterRewardInfo();
    Content()->GetTransition("Show")->Stop();
    UI::Play(Content()->GetTransition("Hide"), Bind(this, &TaskWindow::OnHidden));
}

// The button that opens the window lies under the mask, and may have been tapped twice.
void TaskWindow::OnClickMask() {
    if (!Content()->GetTransition("Show")->IsPlaying()) Hide();
}

void TaskWindow::OnHidden() {
    Raise(Event::RoleAndNPC_ShowAllRoleAndNPC);
    Raise(Event::Task_CloseTaskMediator);
}

void TaskWindow::ShowYurbels(int amount) const {
    RequireChild<UI::Label>(Content(), "YurbelLab")->SetTitle(std::to_string(amount));
}

bool TaskWindow::IsStillOpen(int taskId) const {
    // Searches the sorted list, so a task that SortTaskLt leaves out counts as no longer open.
    return std::ranges::count(_taskNewDataList, taskId, &TaskData::TaskId) > 0;
}

void TaskWindow::ShowTaskItemList(bool isAfterEftShow) {
    std::map<int, std::optional<float>> oldPlaces;
    // The places have to be noted before the cards are cleared on the next line.
    for (const auto& card : cards_) oldPlaces[card->TaskId()] = card->X();
    CommonMethods::ClearViewList(cards_);
    _taskList->ReturnAllRows();
    _taskList->EmptyPool();  // a card that has faded is not worth setting back

    for (const auto& task : _taskDataList) {
        const auto row = TaskCfgManager::Instance().GetConfigByID(task->TaskId);
        if (!row) {
            // Only the first drawing reports a missing row; either drawing leaves such a task
            // without a card.
            if (!isAfterEftShow) Console::Error("There is no task {}", task->TaskId);
            continue;
        }
        // Each card gets the whole window's SetCardsCanStart(false) as its onStart, so one
        // accepted tap disables all of them.
        const auto& card = cards_.emplace_back(MakeOwn<TaskItem>(Bind(this, &TaskWindow::SetCardsCanStart, false)));
        card->SetComponent(_taskList->AddRow());
        card->SetData(row, task->TaskCurrentProgress, RequireChild(Content(), "YurbelItemPostion"), SortingOrder());
    }
    // SlideIn takes a card's present X as its target, so the rows must have their final places
    // before it runs.
    _taskList->LayOutNow();
    if (!isAfterEftShow || cards_.empty()) return;

    // For a task that had no card, operator[] adds an empty optional, which SlideIn takes as a
    // card coming in from the right edge.
    for (const auto& card : cards_) card->SlideIn(oldPlaces[card->TaskId()], !ShowsOldChapter());
    AudioManager::Instance().Play(AudioRes::NewTask);
}

// None can while a price flies: the task would start below the window that says that the Yurbels are short.
void TaskWindow::SetCardsCanStart(bool canStart) {
    for (const auto& card : cards_) card->SetCanStart(canStart);
}

bool TaskWindow::ShowTaskItemFade() {
    bool hasFaded = false;
    for (const auto& card : cards_) {
        if (IsStillOpen(card->TaskId())) continue;
        // All finished cards begin to fade in the same pass, so a single timer covers them.
        card->DoTaskItemFade();
        hasFaded = true;
    }
    return hasFaded;
}

void TaskWindow::OnTaskItemPlayEftFinish() {
    CheckChapterChange();
    if (ShowsOldChapter()) {
        // Tasks of the new chapter are held back and only surviving cards are set again: with 4
        // and 5 shown and 5 and 8 open, 5 remains.
        std::erase_if(_taskDataList, [this](const auto& task) { return !IsStillOpen(task->TaskId); });
    } else {
        _taskDataList = _taskNewDataList;
    }
    ShowTaskItemList(/*isAfterEftShow=*/true);
}

void TaskWindow::CheckChapterChange() {
    // The new chapter's data is not taken over here, so ShowsOldChapter stays true and the cards
    // stay disabled.
    if (ShowsOldChapter()) return header_->FillUp(Bind(this, &TaskWindow::OnOldChapterFilled));
    if (_curShowChapterData.ChapterPoint == _newShowChapterData.ChapterPoint) return;
    _curShowChapterData = _newShowChapterData;
    header_->GrowTo(_curShowChapterData.ChapterPoint);
}

void TaskWindow::OnOldChapterFilled() {
    if (IsHiding()) return;  // the next opening tries again
    // The place is copied before the panel is closed, since closing tears down the boxes it is
    // read from.
    const Vec3 lastBox = header_->LastBoxOnScreen();
    Raise(Event::Task_CloseTaskMediator);
    TaskProxy::Find()->Chapters().ReceiveLastChapterReward(lastBox);
}

void TaskWindow::OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName) {
    if (widgetName.empty() || (panelName != NAME && panelName != TaskMediator::NAME)) return;
    RequireChild(Content(), "m_mask")->SetVisible(true);
    if (panelName == TaskMediator::NAME && widgetName == "m_qianwangBeginnerHolder") {
        // The last child is drawn on top, which lifts the list above m_mask.
        Content()->SetChildIndex(_taskList, Content()->ChildCount() - 1);
    }
}

}  // namespace Game
