#pragma once

#include "core/ui/popups/ZoomingWindow.h"
#include "engine/ui/Button.h"

namespace Game {

/// Offers a Yurbel for an ad, and shows today's views. The main view adds it as a modal popup and calls `SetData`, and
/// `OnDestroy` when it has left the stage.
class AdYurbelWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "AdYurbelWindow";
    static constexpr const char* PACKAGE_NAME = "Panel_MainView";

    AdYurbelWindow();

    /// After it has been shown.
    void SetData();
    void OnDestroy();

private:
    void OnInit() override;
    void OnAdBtnClick();

    Ref<UI::Button> _adBtn;
};

}  // namespace Game
