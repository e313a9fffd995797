/*
 * Builds the component the alerts share and hands its frame to the frame object.
 */
#include "economy/shortage/AlertWindow.h"

#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"

namespace Game {

AlertWindow::AlertWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
}

void AlertWindow::OnInit() {
    _windowFrame->SetComponent(RequireChild<UI::Component>(Content(), "frame"));
}

void AlertWindow::OnShown() {
    // Hide may already have been called when showing ends; the mask must then neither darken nor
    // take clicks.
    if (IsHiding()) return;
    UI::Play(Content()->GetTransition("darken"));
    RequireChild(Content(), "m_mask")->OnClick().Set(Bind(this, &AlertWindow::Hide));
}

void AlertWindow::HideMask() {
    RequireChild(Content(), "m_mask")->SetVisible(false);
}

}  // namespace Game
