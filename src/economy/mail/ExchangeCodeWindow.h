#pragma once

#include "core/ui/frames/TipsWindowFrame.h"
#include "core/ui/popups/ClosedWindows.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Reads a code such as "@add_res_1010002_500" as a command, and gives or takes what it names. As that may be anything,
/// no control of the game leads here. `PopupManager` opens one at a time.
class ExchangeCodeWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = ClosedWindows::ExchangeCode;

    ExchangeCodeWindow();

    void OnDestroy();

private:
    void OnInit() override;
    void OnConfirmButtonClick();
    void OnGone() override;

    Own<TipsWindowFrame> _windowFrame;
};

}  // namespace Game
