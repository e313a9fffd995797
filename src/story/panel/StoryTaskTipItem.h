#pragma once

#include "core/ui/FairyItemBase.h"

namespace Game {

/// A row that names a task which a line announces. The conversation's view owns it for that line.
class StoryTaskTipItem final : public FairyItemBase {
public:
    /// The row of an unknown task is empty.
    void SetData(int taskId);
    void PlayTranstion(bool show, Delegate<> completion = {});

    void InitComplete() override;

private:
    int _taskId = 0;
};

}  // namespace Game
