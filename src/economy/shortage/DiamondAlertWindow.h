#pragma once

#include "core/types/ShopTypes.h"
#include "economy/shortage/AlertWindow.h"

namespace Game::inline Module::inline Common {

/// Too little gold or too few diamonds for a purchase; it offers the way to the shop, which opens once it has gone.
/// `PopupManager` opens one at a time.
class DiamondAlertWindow final : public AlertWindow {
public:
    explicit DiamondAlertWindow(OpenAlertWindowType openType) : _curOpenType(openType) {}

private:
    void OnInit() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

    void OnClickGotoBtn();
    void OnClosed();

    const OpenAlertWindowType _curOpenType;
    bool _hadExecuteGoShop = false;
};

}  // namespace Game::inline Module::inline Common
