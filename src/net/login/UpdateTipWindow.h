#pragma once

#include <string>
#include <string_view>

#include "core/ui/popups/ZoomingWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Game::inline Module::inline User {

/// Tells the player that this version cannot go on. Both buttons end the game; confirming first opens the store.
/// `LoginViewFacade` opens it, and disposes it when it has left the stage.
class UpdateTipWindow final : public ZoomingWindow {
public:
    static constexpr const char* WINDOW_NAME = "UpdateTipWindow";
    static constexpr const char* PACKAGE_NAME = "Panel_LoginView";

    UpdateTipWindow();

    /// The text is the same for every version.
    void SetData(const std::string& /*tipsText*/) {}
    void OnDestroy();

    /// Whether it is an http or https address with a dotted host name, and without port, user or fragment.
    static bool IsUrl(std::string_view str);

private:
    void OnConfirmButtonClick();
    void OnCancelButtonClick();

    Ref<UI::Button> _confimButton, _cancelButton;
    Ref<UI::Text> _tipsTxt, _titleTxt;
    std::string _downLoadUrl;
};

}  // namespace Game::inline Module::inline User
