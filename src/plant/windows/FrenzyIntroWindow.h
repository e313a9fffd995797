#pragma once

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
    void SetStartFrenzyBtnState();
    void OnAdBtnClick();

    Subscriptions subscriptions_;
};

}  // namespace Game
