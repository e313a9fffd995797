#pragma once

#include "core/ui/frames/PanelTipsBaseItem.h"
#include "furnish/windows/FurnishWindow.h"

namespace Game {

/// Sells one style of a piece, or starts the ad that unlocks it. The option panel hears of either, and places it.
class FurnishBuyTipWindow final : public FurnishWindow {
public:
    static constexpr const char* WINDOW_NAME = "BuyFurnitureWindow";

    FurnishBuyTipWindow() : FurnishWindow(WINDOW_NAME, Closing::Silent) {}

    /// `id` is that of the look.
    void SetData(int id, FurnitureGetType getType);
    void OnDestroy() override;

private:
    void OnInit() override;
    void OnConfirmButtonClick();
    void ToBuy();

    int _id = 0;
    ResourceType _costType = ResourceType::None;
    int _num = 0;
    Own<PanelTipsBaseItem> _panelBase = MakeOwn<PanelTipsBaseItem>();
};

}  // namespace Game
