#pragma once

#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/types/RewardItem.h"
#include "core/ui/FairyItemBase.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// The row of one daily task, for the component "TaskDailyItem" of "Panel_Task". It grants the task's reward, at a tap
/// or for an ad. No panel lists these rows.
class TaskDailyViewItem final : public FairyItemBase {
public:
    /// One of `DailyTasks::TaskDailies`.
    void SetData(std::shared_ptr<TaskDaily> data);
    int ItemId() const { return _data ? _data->Id : 0; }

    void GetUIElement() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void InitComplete() override;

private:
    bool IsAdTask() const { return _data->TaskType() == TaskDailyType::WatchAd; }
    std::vector<RewardItem> Rewards() const;
    void ShowContent() const;
    void ShowReward() const;
    void ShowState() const;
    void Claim();

    std::shared_ptr<TaskDaily> _data;
    std::shared_ptr<const TaskDailyConfig> _curCfg;
    Subscriptions subscriptions_;
};

}  // namespace Game
