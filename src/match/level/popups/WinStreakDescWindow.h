#pragma once

#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Explains the win streak in four lines. `PopupManager` opens one at a time.
class WinStreakDescWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "WinStreakDescWindow";
    static constexpr const char* PackageName = "Item_Component";

    WinStreakDescWindow();

private:
    void OnInit() override;
};

}  // namespace Game
