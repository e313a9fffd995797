#pragma once

#include "core/ui/FairyItemBase.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// One row of the room tasks' panel. Its button claims the diamonds, or leaves the room to go and earn them.
class RoomTaskItem final : public FairyItemBase {
public:
    /// The task has its row of the table.
    void SetData(const RoomTaskData& task);

    void GetUIElement() override;
    void InitComplete() override;

private:
    void ShowButton() const;
    void OnClickGo();

    RoomTaskData task_;
};

}  // namespace Game
