#pragma once

#include "core/ui/frames/TipsWindowFrame.h"
#include "core/ui/popups/ClosedWindows.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// What the alerts of a shortage share: one component, whose mask darkens the screen once the window has been shown
/// and from then on closes it.
class AlertWindow : public ZoomingWindow {
public:
    static constexpr const char* PACKAGE_NAME = "Item_Component";
    static constexpr const char* NAME = ClosedWindows::Alert;

    virtual void OnDestroy() { _windowFrame->OnDestoryComponent(); }

protected:
    AlertWindow();
    void OnInit() override;
    void OnShown() override;
    void HideMask();

    Own<TipsWindowFrame> _windowFrame = MakeOwn<TipsWindowFrame>();
};

}  // namespace Game
