#pragma once

#include "core/ui/FairyItemBase.h"

namespace Game {

/// One style's card in the style panel, which owns it. A tap tries the style in the world.
class BuildingItem final : public FairyItemBase {
public:
    void SetData(int optionId);
    /// Shows the style in the world, and tells the panel.
    void Try();

    void GetUIElement() override;
    void InitComplete() override;
    void OnDestory() override;

private:
    int _optionId = 0;
};

}  // namespace Game
