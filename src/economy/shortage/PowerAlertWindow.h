#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "economy/shortage/AlertWindow.h"
#include "economy/shortage/AssetsAcquireItem.h"

namespace Game {

/// Too little power for a level, or too few Yurbels for a task, and what can be done about it.
/// `PopupManager` opens one at a time.
class PowerAlertWindow final : public AlertWindow {
public:
    /// `Power` or `Yurbel`.
    void SetWindowData(ResourceType type);
    void OnDestroy() override;

private:
    void OnInit() override;
    void DoHideAnimation() override;
    void OnGone() override;

    AssetsAcquireItem& AddCard(std::string_view name);
    void ShowYurbelAd();
    void OnADPlayComplete(ADType type, int argument);
    void Refill();
    void GoToMatch();

    std::vector<Own<AssetsAcquireItem>> _acquireComViewList;
    Subscriptions subscriptions_;
};

}  // namespace Game
