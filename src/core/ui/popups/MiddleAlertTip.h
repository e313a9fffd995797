#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/ui/Text.h"
#include "engine/ui/Window.h"

namespace Game {

/// A line of text that slides to the middle of the screen, stays and slides away; touches go through it.
/// `PopupManager::ShowMiddleAlertTip` opens it, and it disposes itself.
class MiddleAlertTip final : public UI::Window {
public:
    static constexpr const char* WINDOW_NAME = "MiddleWarnTips";
    static constexpr const char* PACKAGE_NAME = "Item_Component";

    MiddleAlertTip();

    /// The background grows with a long text; a tip that would be wider than the screen is scaled down.
    void SetTipContent(const std::string& tipsText, float stayDuring);
    void OnShow();
    /// Disposes it at once.
    void OnDestroy();

private:
    void Stay();
    void Leave();

    float _stayDuring = 1;
    Ref<UI::Widget> _bg;
    Ref<UI::Text> _alertContent;
    float _bgLimitWidth = 0;
    int _timer = 0;
};

}  // namespace Game
