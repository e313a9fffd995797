/*
 * Fills the slots of the room store from the saved goods and sends purchases on as events; it
 * changes no goods itself. `ShowGoods` draws the slots on opening and again on each refresh event,
 * and a timer keeps the countdown moving. A purchase goes from the slot's button through a
 * confirmation box to `RoomStore_BuyGoods`. What opening takes, namely the timer and the clothes
 * package, `OnDestoryView` gives back.
 */
#include "economy/roomstore/RoomStoreMediator.h"

#include "core/services/FirebasePoint.h"
#include "core/time/TimeHelper.h"
#include "core/types/Pictures.h"
#include "core/types/RoomStoreTypes.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "core/ui/UIManager.h"
#include "economy/RoomStoreProxy.h"
#include "economy/TimeText.h"
#include "economy/shop/Goods.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerSettingInfo.h"
#include "userdata/RoomStoreInfo.h"

namespace Game::inline Module::inline SpecialShop {
namespace {

using Event = GameEventType;

constexpr int OwnedText = 7010150, RefreshText = 7010241, BuyText = 7010242, RestTimeText = 7010254;
constexpr int TitleText = 7010259;
// `ShowGoods` looks for "Item0" up to one less than this, so the view must have as many slots.
constexpr std::size_t Slots = std::size(FixedRoomStoreGoods) + DrawnRoomStoreGoods;
constexpr double CloseSeconds = 0.4;

}  // namespace

void RoomStoreMediator::AddEventListener() {
    subscriptions_.Add(Event::RoomStore_RefreshGoods, Bind(this, &RoomStoreMediator::ShowGoods));
    Raise(Event::Furnish_ShowTopView);
    FirebasePoint::ShowPreciousSoom();
}

void RoomStoreMediator::RemoveEventListener() {
    subscriptions_.RemoveAll();
    // Gives the top place back to the main view, but just when `isMain_` says so.
    if (isMain_) Raise(Event::MainView_MainViewMediatorTheTop);
}

void RoomStoreMediator::GetUIElement() {
    // Needed before the first slot is drawn, since clothes take their pictures from it.
    // `OnDestoryView` releases it.
    UIManager::Instance().LoadPackageAsset(ClothesPackage);
    view_ = Child<UI::Component>("View");
    RequireChild(view_, "btn_Close")->OnClick().Set(Bind(this, &RoomStoreMediator::OnClickClose));
    RequireChild<UI::Text>(view_, "txt-ZBG")->SetText(CommonMethods::ClientString(TitleText));

    const auto refresh = RequireChild<UI::Button>(view_, "btn_Refresh");
    refresh->SetTitle(CommonMethods::ClientString(RefreshText));
    refresh->OnClick().Set(Bind(this, [] { Raise(Event::RoomStore_RequestRefreshGoods); }));

    const auto caption = RequireChild<UI::Text>(view_, "txt_Rt");
    caption->SetText(CommonMethods::ClientString(RestTimeText));
    if (PlayerSettingInfo::CurrentLanguageType() == LanguageType::English) {
        // The English caption gets its own size, place and smaller font; other languages keep the
        // layout of the view.
        caption->SetSize({520, 68});
        caption->SetPosition({209, 813});
        caption->SetFontSize(25);
    }
}

void RoomStoreMediator::InitComplete() {
    ShowGoods();
    // Repeats each second until `OnDestoryView` cancels it, as `ShowTime` writes into the view.
    timer_ = TimeHelper::AddRealTimer(Bind(this, &RoomStoreMediator::ShowTime), 1, TimeUnit::Second, -1);
    UI::Play(PanelView->GetTransition("show"));
}

void RoomStoreMediator::OnDestoryView() {
    TimeHelper::CancelTimer(timer_);
    UIManager::Instance().RemovePackageAssets(ClothesPackage);
}

void RoomStoreMediator::ShowGoods() {
    // The refresh event is subscribed to separately from the view's setup and may arrive while
    // there is no view to fill.
    if (!view_) return;
    const auto& goods = RoomStoreInfo::CurRoomStoreGoods();
    for (std::size_t index = 0; index < Slots; ++index) {
        const auto slot = RequireChild<UI::Component>(view_, Format("Item{0}", index));
        // There may be fewer saved goods than slots; the rest get no row and are hidden below.
        const bool isFilled = index < goods.size();
        const auto row = isFilled ? RoomstoreCfgManager::Instance().GetConfigByID(goods[index]->Id) : nullptr;
        if (row) {
            // For goods paid with ads the saved `Cost` is the number of ads watched so far.
            GoodsRender(slot, *row, goods[index]->Cost);
        } else if (isFilled && slot->IsVisible()) {
            Console::Warning("The saved good {} has no Roomstore row", goods[index]->Id);
        }
        slot->SetVisible(row != nullptr);
    }
    // Brings the countdown up to date at once instead of with the next tick of the timer.
    ShowTime();
}

void RoomStoreMediator::GoodsRender(const Ref<UI::Component>& slot, const RoomstoreConfig& row, int adsWatched) {
    const bool isClothes = RoomStoreItem{row.itemType} == RoomStoreItem::Clothes;
    RequireChild<UI::Loader>(slot, "Icon")
        ->SetAddress(isClothes ? SmallClothesPicture(row.picRes) : GamePicture(row.picRes));
    RequireChild<UI::Text>(slot, "Name")->SetText(row.name);

    const bool isOwned = RoomStoreProxy::CheckHad(row);
    const auto price = RequireChild<UI::Button>(slot, "btn_Buy");
    // Page 1 shows the text for goods already owned, page 0 the price.
    price->GetController("CostOrAD")->SetPage(isOwned ? 1 : 0);
    price->SetEnabled(!isOwned);
    RequireChild<UI::Text>(price, "Txt_AD")->SetText(CommonMethods::ClientString(OwnedText));

    const bool costsAds = RoomStorePrice{row.buyType} == RoomStorePrice::Ads;
    RequireChild<UI::Loader>(price, "Img_CostIcon")
        ->SetAddress(costsAds ? "ui://Panel_RoomStore/ADIcon" : FairyItemBase::GetCommonResIcon(ResourceType::Diamond));
    // Ads read as progress, such as "2/5" after two of five; other prices are the bare number.
    RequireChild<UI::Text>(price, "Txt_Cost")
        ->SetText(costsAds ? Format("{0}/{1}", adsWatched, row.buyNum) : std::to_string(row.buyNum));

    // Both buttons lead to the same purchase. Slots are drawn again on each refresh, so owned
    // goods must have their handler cleared, or the one from an earlier drawing would still sell
    // them. The id is bound, not the row, and looked up again on the click.
    for (const char* name : {"btn_Buy", "btn_Buy1"}) {
        auto& clicks = RequireChild(slot, name)->OnClick();
        isOwned ? clicks.Clear() : clicks.Set(Bind(this, &RoomStoreMediator::OnClickBuyItem, row.id));
    }
}

void RoomStoreMediator::ShowTime() const {
    const TimeLeft left(RoomStoreProxy::RestTime());
    // Pads to two digits: 1 hour, 2 minutes and 5 seconds read "01:02:05".
    RequireChild<UI::Text>(view_, "txt_RefreshTime")
        ->SetText(Format("{0:D2}:{1:D2}:{2:D2}", left.hours, left.minutes, left.seconds));
}

void RoomStoreMediator::OnClickBuyItem(int id) {
    const auto row = RoomstoreCfgManager::Instance().GetConfigByID(id);
    // Nothing is bought yet; the purchase waits for the confirmation. `pays` is true for diamonds
    // alone, so goods for ads are not announced as a payment.
    PopupManager::Instance().ShowCommonBoxWindow(BuyText, "", true,
                                                 Bind(this, &RoomStoreMediator::OnClickBuyItemConfirm, id), {}, row,
                                                 /*pays=*/RoomStorePrice{row->buyType} == RoomStorePrice::Diamonds);
}

void RoomStoreMediator::OnClickBuyItemConfirm(int id) {
    Raise(Event::RoomStore_BuyGoods, id);
}

void RoomStoreMediator::OnClickClose() {
    // Keeps taps from buying or closing again while the view is on its way out.
    view_->SetTouchable(false);
    UI::Play(PanelView->GetTransition("show"), {}, {.reversed = true});
    Raise(Event::Furnish_HideTopView);
    // The close event is held back for 0.4 seconds so that the reversed "show" can be seen before
    // the view goes.
    TimeHelper::AddTimer(Bind(this, [] { Raise(Event::UI_CloseRoomStoreView); }), CloseSeconds, TimeUnit::Second, 1);
}

}  // namespace Game::inline Module::inline SpecialShop
