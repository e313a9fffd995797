#pragma once

#include "core/types/ShopTypes.h"
#include "core/ui/frames/TipsWindowFrame.h"
#include "engine/ui/Window.h"

namespace Game::inline Module::inline Common {

/// Too little gold or too few diamonds for a purchase; it offers the way to the shop, which opens once it has gone.
/// `PopupManager` opens one at a time.
class DiamondAlertWindow final : public UI::Window {
public:
    explicit DiamondAlertWindow(OpenAlertWindowType openType);
    void OnDestroy() { frame_->OnDestoryComponent(); }

private:
    void OnInit() override;
    void DoShowAnimation() override;
    void OnShown() override;
    void DoHideAnimation() override;

    void OnClickGotoBtn();
    void OnClosed();

    const OpenAlertWindowType _curOpenType;
    Own<TipsWindowFrame> frame_ = MakeOwn<TipsWindowFrame>();
    bool _hadExecuteGoShop = false;
};

}  // namespace Game::inline Module::inline Common
