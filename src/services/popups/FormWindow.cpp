/*
 * Puts a named component into the shared tip frame and connects the frame's buttons. The confirm
 * button leads to the derived class, and the window's name goes out with the closing event.
 */
#include "services/popups/FormWindow.h"

#include "core/events/EventCenter.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"

namespace Game {

FormWindow::FormWindow(const char* name, int titleId, int confirmTextId) : name_(name) {
    SetContent(UIManager::Instance().CreateUIPanel(name, "Item_Component"));
    if (!Content()) return;
    _panelBase->SetComponent(RequireChild<UI::Component>(Content(), "tipBaseItem"));
    // The call is virtual and is made only on a click, when the derived window has been fully
    // built.
    _panelBase->SetData(titleId, {CommonMethods::ClientString(confirmTextId)},
                        Bind(this, &FormWindow::OnConfirmButtonClick));
    SetCloseButton(_panelBase->CloseButton());
}

void FormWindow::OnDestory() {
    _panelBase->OnDestoryComponent();
}

void FormWindow::OnGone() {
    Raise(GameEventType::UICommon_CloseWindowPanel, name_);
}

}  // namespace Game
