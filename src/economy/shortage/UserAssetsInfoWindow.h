#pragma once

#include <map>
#include <string>

#include "core/events/Subscriptions.h"
#include "core/ui/popups/ClosedWindows.h"
#include "core/ui/popups/ZoomingWindow.h"
#include "economy/shortage/AssetsAcquireItem.h"

namespace Game {

/// What a resource is for and how to come by it; a tap on its counter opens it. `PopupManager` opens one at a time.
class UserAssetsInfoWindow final : public ZoomingWindow {
public:
    static constexpr const char* PACKAGE_NAME = "Item_Component";
    static constexpr const char* NAME = ClosedWindows::UserAssets;

    explicit UserAssetsInfoWindow(ResourceType targetType);
    void OnDestroy();

private:
    void OnInit() override;
    void DoHideAnimation() override;
    void OnGone() override;

    AssetsAcquireItem& Card(const std::string& name);
    void SetText(std::string_view child, int clientString);
    void ShowDiamondWays();
    void ShowGoldWays();
    void ShowYurbelWays();
    void ShowPowerWays();
    void ShowUnLimitPowerTime();
    void OnADPlayComplete(ADType type, int argument);

    /// Hides in favour of another panel.
    void MakeWay();
    void GoToTasks();
    void GoToShop();
    void GoToMatch(bool reportsClick);
    void Refill();

    const ResourceType _targetType;
    std::map<std::string, Own<AssetsAcquireItem>> _acquireComViewList;  ///< by the name of their component
    Vec2 firstPowerCardPlace_;
    int _upcTimerId = 0;
    bool opensPanel_ = false;
    Subscriptions subscriptions_;
};

}  // namespace Game
