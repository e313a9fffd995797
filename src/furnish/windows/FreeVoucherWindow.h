#pragma once

#include "core/ui/popups/ClosedWindows.h"
#include "furnish/windows/FurnishWindow.h"
#include "services/AdOffer.h"

namespace Game {

/// Offers an ad for diamonds or for gold, and with diamonds the way to the nursery. It opens when a price can't be
/// paid, and from the buttons for free diamonds and free gold.
class FreeVoucherWindow final : public FurnishWindow {
public:
    static constexpr const char* NAME = ClosedWindows::FreeVoucher;

    FreeVoucherWindow() : FurnishWindow(NAME, Closing::Announced) {}

    void SetData(ResourceType resourceType);

private:
    void OnInit() override;
    void ShowAdInfo(const AdOffer& ad);
    void ShowGoldList(const AdOffer& ad);
    void OnAdBtnClick();
    void OnGoPlantBtnClick();

    ResourceType _resourceType = ResourceType::Diamond;
    ADType _adType = ADType::RewardDiamond;
};

}  // namespace Game
