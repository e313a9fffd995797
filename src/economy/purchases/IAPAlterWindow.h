#pragma once

#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Says why nothing could be bought. `PopupManager` opens one at a time.
class IAPAlterWindow final : public ZoomingWindow {
public:
    IAPAlterWindow();

    /// The texts are client strings. The button runs the action, if there is one, and hides the window.
    void SetData(int title, int text, int button, const Delegate<>& action);
};

}  // namespace Game
