/*
 * Shows a title, a text and one button, all set by SetData.
 */
#include "economy/purchases/IAPAlterWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"

namespace Game {

IAPAlterWindow::IAPAlterWindow() {
    SetContent(UIManager::Instance().CreateUIPanel("IPAAlertWindow", "Item_Component"));
    MakeFullSize();
}

void IAPAlterWindow::SetData(int title, int text, int button, const Delegate<>& action) {
    RequireChild<UI::Text>(Content(), "m_title")->SetText(CommonMethods::ClientString(title));
    RequireChild<UI::Text>(Content(), "m_decs")->SetText(CommonMethods::ClientString(text));
    const auto ok = RequireChild<UI::Button>(Content(), "m_okBtn");
    ok->SetTitle(CommonMethods::ClientString(button));
    // Set replaces the handler of an earlier call, so only the latest action runs. The action is
    // captured by value, because the caller's reference may be gone by the time of the click.
    ok->OnClick().Set(Bind(this, [this, action] {
        action();
        Hide();
    }));
}

}  // namespace Game
