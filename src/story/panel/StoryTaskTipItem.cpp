/*
 * Fills a tip row from the task's config and plays its show or hide transition.
 */
#include "story/panel/StoryTaskTipItem.h"

#include "config/TaskTables.h"
#include "core/types/Pictures.h"
#include "engine/ui/Label.h"

namespace Game {

void StoryTaskTipItem::SetData(int taskId) {
    _taskId = taskId;
    SetDataComplete();
}

void StoryTaskTipItem::InitComplete() {
    const auto task = TaskCfgManager::Instance().GetConfigByID(_taskId);
    const auto container = Child<UI::Label>("m_taskTipContainer");
    container->SetTitle(task ? task->taskName : "");
    container->SetIcon(task ? GamePicture(task->taskIcon) : "");
    PlayTranstion(true);
}

void StoryTaskTipItem::PlayTranstion(bool show, Delegate<> completion) {
    // Without a view there is nothing to play, so the completion is called at once and a caller
    // that waits for it still goes on.
    if (!_viewItem) return completion();
    // Stops the opposite transition first, so the two never run against each other on the row.
    _viewItem->GetTransition(show ? "hideTip" : "showTip")->Stop();
    UI::Play(_viewItem->GetTransition(show ? "showTip" : "hideTip"), std::move(completion));
}

}  // namespace Game
