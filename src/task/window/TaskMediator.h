#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {

class NamedWindow;
class TaskWindow;

/// The task panel. It shows nothing itself: it hosts the task window and, for a naming task, the naming window after
/// it, and keeps the camera still meanwhile.
class TaskMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "TaskMediator";

    TaskMediator() : FairyBase(NAME) {}

    /// Opens the window, unless a new chapter's story closes the panel instead.
    void SetData();

    std::string SetPackageName() const override { return "Panel_Task"; }
    std::string GetViewComponentName() const override { return NAME; }
    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void InitComplete() override;
    void OnDestoryView() override;
    /// A child of the first task's card.
    Ref<UI::Widget> GetUIWidgetByName(std::string_view widgetName) const override;

private:
    void OnGetChapterReward(int boxIndex, Vec3 position);
    void OnUpdateRewardInfo(const std::vector<int>& claimed, int chapterPoint);
    void OnBuildNamedWindow(int taskId);
    void CloseTaskWindow();
    void CloseNamedWindow();

    Ref<TaskWindow> _taskWindow;
    Ref<NamedWindow> _namedWindow;
    int _chapterId = 0;
    std::vector<int> _currentGetRewardLst;
    PlayerTaskInfo::TaskMap shownBefore_;
    Hold::Token cameraLock_;
    Subscriptions subscriptions_;
};

}  // namespace Game
