#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "engine/ui/List.h"
#include "engine/ui/Window.h"
#include "task/window/ChapterHeader.h"
#include "task/window/TaskItem.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {

/// The chapter and a card for each open task. It opens as the player last saw it, and plays what has happened since:
/// finished cards are ticked off, the bar grows, new cards slide in. The task panel makes it and tears it down.
class TaskWindow final : public UI::Window {
public:
    static constexpr const char* NAME = "TaskWindow";

    explicit TaskWindow(const Ref<UI::Component>& windowContentPanel);

    /// Once, when it has been shown.
    void SetWindowData(const ShowChapterData& lastShowChapterData, const ShowChapterData& curChapterData,
                       const PlayerTaskInfo::TaskMap& taskNewDataDict, const PlayerTaskInfo::TaskMap& taskDataDict,
                       const std::vector<int>& currentGetRewardLst);
    void UpdateRewardInfo(const std::vector<int>& newRewardList, int chapterPoint);
    void OnDestory();

    Ref<UI::Component> FirstCard() const { return _taskList->RowOf(0); }

private:
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    void OnClickMask();
    void OnHidden();
    void ShowYurbels(int amount) const;

    bool ShowsOldChapter() const { return _curShowChapterData.ChapterID != _newShowChapterData.ChapterID; }
    bool IsStillOpen(int taskId) const;
    void ShowTaskItemList(bool isAfterEftShow);
    void SetCardsCanStart(bool canStart);
    /// Answers whether a card has begun to fade.
    bool ShowTaskItemFade();
    void OnTaskItemPlayEftFinish();
    void CheckChapterChange();
    void OnOldChapterFilled();
    void OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName);

    Own<ChapterHeader> header_;
    Ref<UI::List> _taskList;
    std::vector<Own<TaskItem>> cards_;
    RecordList<TaskData> _taskDataList, _taskNewDataList;  ///< shown, and open now
    ShowChapterData _curShowChapterData, _newShowChapterData;
    int _timer = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game
