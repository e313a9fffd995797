#pragma once

#include <memory>
#include <optional>

#include "config/TaskTables.h"
#include "core/ui/FairyItemBase.h"

namespace Game {

/// The card of one main task. Its button pays for the task, or for its next step, lets the price fly onto the card and
/// starts the task when that has landed.
class TaskItem final : public FairyItemBase {
public:
    static constexpr double _taskFadeDuration = 0.7;

    /// `onStart` is called when the button has been accepted.
    explicit TaskItem(Delegate<> onStart) : onStart_(std::move(onStart)) {}

    /// The price flies from `resFormObj`, on that sorting order.
    void SetData(std::shared_ptr<const TaskConfig> task, int currentPrg, const Ref<UI::Widget>& resFormObj,
                 int resSortingOrder);
    void SetCanStart(bool canStart) { _canStartCurTask = canStart; }
    /// From where it stood, or from the list's right edge, to its place. There `canStart` takes effect.
    void SlideIn(std::optional<float> oldX, bool canStart);
    /// Ticks it off and lets it fade.
    void DoTaskItemFade();

    int TaskId() const { return task_->id; }
    float X() const { return _viewItem->X(); }

    void GetUIElement() override;
    void InitComplete() override;

private:
    int Total() const;
    /// What a start would take now: nothing for a task whose price is still held.
    int Due() const;
    void ShowBadge() const;
    void ShowProgress(int progress) const;
    void ShowPrice() const;

    void OnClickTaskGoBtn();
    void DoResAnimation();
    void ExecuteTask();

    Delegate<> onStart_;
    std::shared_ptr<const TaskConfig> task_;
    std::shared_ptr<const TaskConfig> _executeTaskConfig;  ///< the task itself or its next step; nullptr without a row
    int _taskCurPrg = 0;
    bool _canStartCurTask = false, _isTaskRunning = false;
    Ref<UI::Widget> _resFormObj;
    int _resSortingOrder = 0;
    int iconsToLaunch_ = 0;
};

}  // namespace Game
