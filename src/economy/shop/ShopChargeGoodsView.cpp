/*
 * Fills the shop's page of goods for money, with the ad card in front. The constructor sorts the
 * IAP rows into single goods and packages once, and `Fill` builds the cards anew from these two
 * lists. Between fills, events redraw single cards in place. `OnDestory` ends the subscriptions,
 * clears the cards and gives back the clothes package if it was loaded.
 */
#include "economy/shop/ShopChargeGoodsView.h"

#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "economy/ShopProxy.h"
#include "economy/shop/Goods.h"
#include "engine/ui/Controller.h"

namespace Game {
namespace {

using Event = GameEventType;

/// With the gift bag, so many of the dearest goods keep the little list; the others stand beside the last package.
constexpr int GoodsOnTheirOwn = 2;

}  // namespace

// The answer about the gift bag is kept, so loading and removing the clothes package stay paired
// even if the bag is bought while the page stands.
ShopChargeGoodsView::ShopChargeGoodsView(Ref<UI::Component> page)
    : page_(std::move(page)), _hasClothesGiftBag(ShopProxy::GiftBagCanPurchase()) {
    if (_hasClothesGiftBag) UIManager::Instance().LoadPackageAsset(ClothesPackage);
    for (const auto& [id, row] : IAPCfgManager::Instance().TableDataDict()) {
        const Goods::Kind kind{row->rewardType};
        if (kind == Goods::Kind::Single) {
            // Rows of other kinds get no card, and neither does a clothes bag that cannot be
            // bought now.
            _singleGoodsList.push_back(row);
        } else if (kind == Goods::Kind::Pack || (kind == Goods::Kind::ClothesBag && _hasClothesGiftBag)) {
            _goodsPkgList.push_back(row);
        }
    }
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &ShopChargeGoodsView::OnADPlayComplete));
    subscriptions_.Add(Event::Shop_UpdateAGoodsInfo, Bind(this, &ShopChargeGoodsView::OnUpdateAGoodsInfo));
}

void ShopChargeGoodsView::Fill() {
    CommonMethods::ClearViewList(cards_);
    const auto big = EmptiedList("m_bigList"), little = EmptiedList("m_littleList");
    const auto bottom = EmptiedList("m_littleList_bottom");
    // Without the gift bag both names lead to the little list, so the split below has no effect.
    UI::List& first = _hasClothesGiftBag ? *bottom : *little;

    _adViewItem = &SingleGoodViewItem::Add(cards_, first);
    ShowAdOffer();
    // Counts down the goods still to place, in table order. With six of them and the gift bag,
    // `left` runs from 6 to 1: the first four go to the bottom list, the last two to the little
    // one.
    auto left = std::ssize(_singleGoodsList);
    for (const auto& row : _singleGoodsList) {
        SingleGoodViewItem::Add(cards_, left-- > GoodsOnTheirOwn ? first : *little).SetData(row, false);
    }
    for (const auto& row : _goodsPkgList) SingleGoodViewItem::Add(cards_, *big).SetData(row, true);
    page_->GetController("m_state")->SetPage(_goodsPkgList.empty() ? 1 : 0);
    page_->GetController("m_giftState")->SetPage(_hasClothesGiftBag ? 1 : 0);
}

// The offer gets this same method as its callback, so that the ad card can be filled again with a
// new offer.
void ShopChargeGoodsView::ShowAdOffer() {
    const AdOffer ad(SingleGoodViewItem::ADId, Bind(this, &ShopChargeGoodsView::ShowAdOffer));
    if (_adViewItem) _adViewItem->SetData(ad);
}

Ref<UI::List> ShopChargeGoodsView::EmptiedList(std::string_view name) const {
    const auto list = RequireChild<UI::List>(page_, name);
    list->ReturnAllRows();
    return list;
}

void ShopChargeGoodsView::OnDestory() {
    subscriptions_.RemoveAll();
    CommonMethods::ClearViewList(cards_);
    if (_hasClothesGiftBag) UIManager::Instance().RemovePackageAssets(ClothesPackage);
}

void ShopChargeGoodsView::OnADPlayComplete(ADType type, int param) {
    if (_adViewItem && type == SingleGoodViewItem::ADId && param == Goods::GoldId) _adViewItem->Redraw();
}

// The event's data serves only to find the card by id; a card for money asks `ShopProxy` for its
// limit when it is shown.
void ShopChargeGoodsView::OnUpdateAGoodsInfo(const std::shared_ptr<ShopData>& limit) {
    for (const auto& card : cards_) {
        if (card->ItemId() == limit->Id) card->Redraw();
    }
}

}  // namespace Game
