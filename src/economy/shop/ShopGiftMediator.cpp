#include "economy/shop/ShopGiftMediator.h"

#include "config/WardrobeTables.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "economy/ShopProxy.h"
#include "economy/shop/Goods.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int DaysText = 7010087, HoursText = 7010088, MinutesText = 7010089;
constexpr int TimeLeftText = 7010320;
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

}  // namespace

void ShopGiftMediator::AddEventListener() {
    subscriptions_.Add(Event::Shop_PaymentRequestTimeout, Bind(this, [this] { Close(); }));
    Raise(Event::MainView_MainViewMediatorNoTheTop);
}

void ShopGiftMediator::RemoveEventListener() {
    subscriptions_.RemoveAll();
    Raise(Event::MainView_MainViewMediatorTheTop);
}

void ShopGiftMediator::GetUIElement() {
    UIManager::Instance().LoadPackageAsset(Goods::ClothesPackage);
    PanelView->SetSortingOrder(UI::Window::DefaultSortingOrder);
    Part<UI::Text>("m_leftTitle")->SetText(CommonMethods::ClientString(TimeLeftText));
}

void ShopGiftMediator::InitComplete() {
    ShowOffer();
    _leftSeconds = ShopProxy::Find()->GiftLeftTime;
    ShowTimeLeft();
    StopCountdown();
    _cdTimer = TimeHelper::AddTimer(Bind(this, &ShopGiftMediator::OnMinute), 1, TimeUnit::Minute, -1);
}

void ShopGiftMediator::OnDestoryView() {
    StopCountdown();
    UIManager::Instance().RemovePackageAssets(Goods::ClothesPackage);
}

void ShopGiftMediator::ShowOffer() {
    const auto row = IAPCfgManager::Instance().GetConfigByID(ShopProxy::LX_GIFT_BAG_ID);
    if (!row) return Console::Error("The IAP table has no row {} for the gift bag", ShopProxy::LX_GIFT_BAG_ID);
    Part<UI::Text>("name")->SetText(row->name_cn);
    Part<UI::Text>("pitch")->SetText(row->info_cn);
    Part<UI::Text>("m_goldNum")->Format(ShopProxy::GetItemCount(*row, Goods::GoldId));
    Part<UI::Button>("m_btnBuy")->SetTitle(Goods::SIGN_US + Goods::Price(*row));
    for (int index = 0; index < MostClothesInGiftBag; ++index) {
        const auto label = Part<UI::Label>(Format("m_close_{0}", index));
        const auto piece = ClothesCfgManager::Instance().GetConfigByID(Goods::At(row->itemId, index));
        label->SetVisible(piece != nullptr);
        if (!piece) continue;
        label->SetTitle(piece->name);
        label->SetIcon(Goods::ClothesPicture(piece->iconRes));
    }
}

void ShopGiftMediator::ShowTimeLeft() {
    const auto word = CommonMethods::ClientString;
    Part<UI::Text>("m_leftTime")
        ->SetText(Format("{0}{1}{2:D2}{3}{4:D2}{5}", _leftSeconds / Day, word(DaysText), _leftSeconds % Day / Hour,
                         word(HoursText), _leftSeconds % Hour / Minute, word(MinutesText)));
}

void ShopGiftMediator::OnMinute() {
    _leftSeconds -= Minute;
    _leftSeconds > 0 ? ShowTimeLeft() : StopCountdown();
}

void ShopGiftMediator::StopCountdown() {
    TimeHelper::CancelTimer(std::exchange(_cdTimer, 0));
}

void ShopGiftMediator::OnShown() {
    Part("m_btnBuy")->OnClick().Set(Bind(this, &ShopGiftMediator::OnBuy));
    for (const auto& way : {Child("m_mask"), Part("closeButton")}) way->OnClick().Set(Bind(this, [this] { Close(); }));
}

void ShopGiftMediator::OnBuy() {
    if (std::exchange(_beExecutePay, true) || !ShopProxy::GiftBagCanPurchase()) return;
    Raise(Event::Shop_BuyAGoods, ShopProxy::LX_GIFT_BAG_ID, 0, 0);
    FirebasePoint::LXGiftbagClick();
}

void ShopGiftMediator::OnHidden() {
    Raise(Event::Shop_CloseGiftBagMediator);
}

}  // namespace Game
