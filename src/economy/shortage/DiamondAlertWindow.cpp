#include "economy/shortage/DiamondAlertWindow.h"

#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"

namespace Game::inline Module::inline Common {
namespace {

constexpr int ShopText = 7010037;
constexpr int NotEnoughText = 7010220;
constexpr int ShopHintText = 7010221;
constexpr int CurrencyPage = 2;

}  // namespace

DiamondAlertWindow::DiamondAlertWindow(OpenAlertWindowType openType) : _curOpenType(openType) {
    SetContent(UIManager::Instance().CreateUIPanel("EnergyAlertWindow", "Item_Component"));
}

void DiamondAlertWindow::OnInit() {
    Content()->GetController("m_resType")->SetPage(CurrencyPage);
    frame_->SetComponent(RequireChild<UI::Component>(Content(), "frame"));
    frame_->SetData(CommonMethods::ClientString(NotEnoughText), false);
    RequireChild<UI::Text>(Content(), "m_continue_1")->SetText(CommonMethods::ClientString(ShopHintText));
    const auto shop = RequireChild<UI::Button>(Content(), "m_btn");
    shop->SetTitle(CommonMethods::ClientString(ShopText));
    shop->OnClick().Set(Bind(this, &DiamondAlertWindow::OnClickGotoBtn));
}

void DiamondAlertWindow::DoShowAnimation() {
    UI::Play(Content()->GetTransition("m_showAnim"), Bind(this, &DiamondAlertWindow::OnShown));
    UI::Play(Content()->GetTransition("m_goldShow"), {}, {.delay = 0.1});
}

void DiamondAlertWindow::OnShown() {
    if (IsHiding()) return;
    UI::Play(Content()->GetTransition("darken"));
    RequireChild(Content(), "m_mask")->OnClick().Set(Bind(this, &DiamondAlertWindow::Hide));
}

void DiamondAlertWindow::OnClickGotoBtn() {
    _hadExecuteGoShop = true;
    Hide();
}

void DiamondAlertWindow::DoHideAnimation() {
    RequireChild(Content(), "m_mask")->SetVisible(false);
    frame_->PlayHide();
    UI::Play(Content()->GetTransition("m_goldHide"));
    UI::Play(Content()->GetTransition("m_hideAnim"), Bind(this, &DiamondAlertWindow::OnClosed));
}

void DiamondAlertWindow::OnClosed() {
    HideImmediately();
    Dispose();
    if (!_hadExecuteGoShop) return;

    Raise(GameEventType::Shop_BuildShopWithOutMain, GoodsType::RechargeGoods);
    if (_curOpenType == OpenAlertWindowType::MatchBuyStep) {
        FirebasePoint::ShowShopGold("match");
        FirebasePoint::ShopGoShop("guide");
    }
}

}  // namespace Game::inline Module::inline Common
