#pragma once

#include <memory>

#include "furnish/windows/FurnishWindow.h"

namespace Game {

/// Offers an ad for diamonds or for gold, and with diamonds the way to the nursery. It opens when a price can't be
/// paid, and from the buttons for free diamonds and free gold.
class FreeVoucherWindow final : public FurnishWindow {
public:
    static constexpr const char* NAME = "FreeVoucherWindow";

    FreeVoucherWindow() : FurnishWindow(NAME, Closing::Announced) {}

    void SetData(ResourceType resourceType);

private:
    void OnInit() override;
    void OnGetADDataInfo(const std::shared_ptr<ADItem>& item);
    void ShowAdInfo();
    void ShowGoldList();
    void OnAdBtnClick();
    void OnGoPlantBtnClick();

    std::shared_ptr<ADItem> _adItem;
    ResourceType _resourceType = ResourceType::Diamond;
    ADType _adType = ADType::RewardDiamond;
};

}  // namespace Game
