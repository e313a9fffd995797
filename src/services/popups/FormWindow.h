#pragma once

#include "core/ui/frames/PanelTipsBaseItem.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// What the contact and the phone window share: a component of "Item_Component" in the tip frame "tipBaseItem", with
/// one button that confirms. The `PopupManager` opens them, and calls `OnDestory` when they have left the stage.
class FormWindow : public ZoomingWindow {
public:
    void OnDestory();

protected:
    /// Without its component the window has no content.
    FormWindow(const char* name, int titleId, int confirmTextId);

    virtual void OnConfirmButtonClick() = 0;

private:
    void OnGone() final;

    const char* name_;
    Own<PanelTipsBaseItem> _panelBase = MakeOwn<PanelTipsBaseItem>();
};

}  // namespace Game
