/*
 * Shows the currency page of the shared alert and plays its own transitions for showing and
 * hiding. The button only sets a flag and hides; OnClosed reads the flag when the hide transition
 * has ended, and raises the shop event after Dispose.
 */
#include "economy/shortage/DiamondAlertWindow.h"

#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"

namespace Game::inline Module::inline Common {
namespace {

constexpr int ShopText = 7010037;
constexpr int NotEnoughText = 7010220;
constexpr int ShopHintText = 7010221;
constexpr int CurrencyPage = 2;

}  // namespace

void DiamondAlertWindow::OnInit() {
    AlertWindow::OnInit();
    Content()->GetController("m_resType")->SetPage(CurrencyPage);
    _windowFrame->SetData(CommonMethods::ClientString(NotEnoughText), false);
    RequireChild<UI::Text>(Content(), "m_continue_1")->SetText(CommonMethods::ClientString(ShopHintText));
    const auto shop = RequireChild<UI::Button>(Content(), "m_btn");
    shop->SetTitle(CommonMethods::ClientString(ShopText));
    shop->OnClick().Set(Bind(this, &DiamondAlertWindow::OnClickGotoBtn));
}

void DiamondAlertWindow::DoShowAnimation() {
    // OnShown is the callback of this transition, so the mask takes clicks only when it has ended.
    // The gold transition has no callback and nothing waits for it.
    UI::Play(Content()->GetTransition("m_showAnim"), Bind(this, &DiamondAlertWindow::OnShown));
    UI::Play(Content()->GetTransition("m_goldShow"), {}, {.delay = 0.1});
}

void DiamondAlertWindow::OnClickGotoBtn() {
    _hadExecuteGoShop = true;
    Hide();
}

void DiamondAlertWindow::DoHideAnimation() {
    HideMask();
    _windowFrame->PlayHide();
    UI::Play(Content()->GetTransition("m_goldHide"));
    // Only the end of m_hideAnim closes the window; the frame and the gold play alongside it.
    UI::Play(Content()->GetTransition("m_hideAnim"), Bind(this, &DiamondAlertWindow::OnClosed));
}

void DiamondAlertWindow::OnClosed() {
    HideImmediately();
    Dispose();
    if (!_hadExecuteGoShop) return;

    Raise(GameEventType::Shop_BuildShopWithOutMain, GoodsType::RechargeGoods);
    // The shop opens for every open type, but only the step purchase is reported.
    if (_curOpenType == OpenAlertWindowType::MatchBuyStep) {
        FirebasePoint::ShowShopGold("match");
        FirebasePoint::ShopGoShop("guide");
    }
}

}  // namespace Game::inline Module::inline Common
