#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/frames/TipsWindowFrame.h"
#include "core/ui/popups/ZoomingWindow.h"
#include "economy/shortage/AssetsAcquireItem.h"

namespace Game {

/// Too little power for a level, or too few Yurbels for a task, and what can be done about it. It darkens the screen
/// itself. `PopupManager` opens one at a time.
class PowerAlertWindow final : public ZoomingWindow {
public:
    static constexpr const char* PACKAGE_NAME = "Item_Component";
    static constexpr const char* NAME = "EnergyAlertWindow";

    PowerAlertWindow();
    /// `Power` or `Yurbel`.
    void SetWindowData(ResourceType type);
    void OnDestroy();

private:
    void OnInit() override;
    void OnShown() override;
    void DoHideAnimation() override;
    void OnGone() override;

    AssetsAcquireItem& AddCard(std::string_view name);
    void ShowYurbelAd();
    void OnADPlayComplete(ADType type, int argument);
    void Refill();
    void GoToMatch();

    Own<TipsWindowFrame> _windowFrame = MakeOwn<TipsWindowFrame>();
    std::vector<Own<AssetsAcquireItem>> _acquireComViewList;
    Subscriptions subscriptions_;
};

}  // namespace Game
