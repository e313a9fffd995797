#pragma once

#include <memory>
#include <string>

#include "core/events/Subscriptions.h"
#include "engine/assets/Sprite.h"
#include "engine/ui/Window.h"

namespace Game {

/// Takes a picture of the screen when it is made, shows it and offers to save it. However it ends, it gives one
/// tip that says whether the file stands, and raises `ScreenShot_ShowHiddenUI` once. The furnishing module calls
/// `SetData` and adds it as a popup, and calls `OnDestroy` and disposes it when it has left the stage.
class ScreenShotWindow final : public UI::Window {
public:
    static constexpr const char* NAME = "ScreenShotWindow";
    static constexpr const char* PACKAGE_NAME = "Panel_Furnish";

    ScreenShotWindow();

    /// The window takes the picture's proportions.
    void SetData();
    void OnDestroy();

private:
    void OnInit() override;
    void OnHide() override;
    void SaveScreenShotClick();

    std::shared_ptr<const Picture> _screenShot;
    bool _isSave = false;
    Subscriptions subscriptions_;
};

}  // namespace Game
