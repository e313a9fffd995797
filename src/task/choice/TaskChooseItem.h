#pragma once

#include <string>

#include "core/ui/FairyItemBase.h"
#include "formats/ChoiceResult.h"

namespace Game {

/// One option as its table has it.
struct ChooseOption {
    std::string ChooseItemStr;
    int ConditionType = 0;  ///< a resource that the player must have, or none
    std::string ConditionNum;
    std::string ItemResult;
};

/// One option of the choice dialog. Its condition is only tested; what it costs is part of its result.
class TaskChooseItem final : public FairyItemBase {
public:
    void SetData(const ChooseOption& option, int taskId);
    /// Greys it while the player lacks what it asks for.
    void CheckCondition() const;

    void GetUIElement() override;
    void InitComplete() override;

private:
    void OnPick();

    int _taskId = 0;
    std::string title_;
    int _conditionType = 0, _conditionNum = 0;
    ChoiceResult result_;
};

}  // namespace Game
