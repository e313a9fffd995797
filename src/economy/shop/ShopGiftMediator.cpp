/*
 * Presents the gift bag from its IAP row and passes the purchase on as an event. `InitComplete`
 * fills the panel and starts the countdown, while the buttons are wired only in `OnShowComplete`,
 * when the panel has come in. `OnBuy` does not wait for a result; a payment request that times out
 * hides the panel through the subscription.
 */
#include "economy/shop/ShopGiftMediator.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "economy/ShopProxy.h"
#include "economy/shop/Goods.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int TimeLeftText = 7010320;

}  // namespace

void ShopGiftMediator::AddEventListener() {
    subscriptions_.Add(Event::Shop_PaymentRequestTimeout, Bind(this, [this] { HideMediator(); }));
    OfferPanel::AddEventListener();
}

void ShopGiftMediator::InitComplete() {
    ShowOffer();
    Part<UI::Text>("m_leftTitle")->SetText(CommonMethods::ClientString(TimeLeftText));
    RefrenshSpecialCD("m_leftTime", ShopProxy::Find()->GiftLeftTime);
}

void ShopGiftMediator::ShowOffer() {
    const auto row = IAPCfgManager::Instance().GetConfigByID(ShopProxy::LX_GIFT_BAG_ID);
    // Without the row the texts stay untouched, yet `InitComplete` goes on and starts the
    // countdown.
    if (!row) return Console::Error("The IAP table has no row {} for the gift bag", ShopProxy::LX_GIFT_BAG_ID);
    Part<UI::Text>("name")->SetText(row->name_cn);
    Part<UI::Text>("pitch")->SetText(row->info_cn);
    Part<UI::Text>("m_goldNum")->Format(ShopProxy::GetItemCount(*row, Goods::GoldId));
    Part<UI::Button>("m_btnBuy")->SetTitle(Goods::SIGN_US + Goods::Price(*row));
    ShowPieces("m_close_", MostClothesInGiftBag, row->itemId);
}

void ShopGiftMediator::OnShowComplete() {
    Part("m_btnBuy")->OnClick().Set(Bind(this, &ShopGiftMediator::OnBuy));
    AllowClosing("m_mask");
}

void ShopGiftMediator::OnBuy() {
    // The exchange sets the flag with the first click, so a quick second click cannot raise a
    // second purchase.
    if (std::exchange(_beExecutePay, true) || !ShopProxy::GiftBagCanPurchase()) return;
    // The two zeros stand where goods for gold pass their cost type and cost; the money price
    // stays in the IAP row.
    Raise(Event::Shop_BuyAGoods, ShopProxy::LX_GIFT_BAG_ID, 0, 0);
    FirebasePoint::LXGiftbagClick();
}

void ShopGiftMediator::OnHideComplete() {
    Raise(Event::Shop_CloseGiftBagMediator);
}

}  // namespace Game
