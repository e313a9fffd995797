#pragma once

#include <memory>

#include "core/events/Subscriptions.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Offers a minute of free seeds for an ad. The nursery's module opens and disposes it.
class FrenzyIntroWindow final : public ZoomingWindow {
public:
    FrenzyIntroWindow();

    void SetData();

private:
    void OnInit() override;
    void OnDestroying() override;
    void OnGetADDataInfo(const std::shared_ptr<ADItem>& item);
    void SetStartFrenzyBtnState();
    void OnAdBtnClick();

    std::shared_ptr<ADItem> _adItem;
    Subscriptions subscriptions_;
};

}  // namespace Game
