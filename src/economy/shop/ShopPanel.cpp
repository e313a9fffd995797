/*
 * Plays a panel's way in and out. `_hadExit` tells that it is leaving, which lets either direction
 * stop the other.
 */
#include "economy/shop/ShopPanel.h"

#include "engine/ui/Root.h"
#include "engine/ui/Transition.h"

namespace Game {

void ShopPanel::ShowMediator() {
    if (!PanelView) return;
    if (std::exchange(_hadExit, false)) PanelView->GetTransition("m_hide")->Stop();
    UI::Root::Instance().AddChild(PanelView);
    ChangeVisible(true);
    SetDataComplete();
    UI::Play(PanelView->GetTransition("m_show"), Bind(this, &ShopPanel::OnShowComplete));
}

void ShopPanel::HideMediator() {
    if (!PanelView || std::exchange(_hadExit, true)) return;
    PanelView->GetTransition("m_show")->Stop();
    UI::Play(PanelView->GetTransition("m_hide"), Bind(this, [this] {
                 // Opening the panel again clears the flag, so a hide transition that was cut
                 // short does not get the panel removed.
                 if (_hadExit) OnHideComplete();
             }));
}

}  // namespace Game
