/*
 * Shows one card of the shop, be it a prop, a good for money or the ad, and turns a click on it
 * into an event. A `SetData` overload stores the kind and its source before it calls
 * `SetDataComplete`. `InitComplete` then picks the method that draws this kind, and `OnClick`
 * switches on the same kind. Both the drawing and the click rely on the parts that `GetUIElement`
 * has found.
 */
#include "economy/shop/SingleGoodViewItem.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "economy/ShopProxy.h"
#include "economy/shop/Goods.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr int FreeText = 7010208;
constexpr const char* IconRootPath = "ui://Panel_Shop/";
constexpr const char* _adIcon = "WP_shop_lingshi1";

// An empty name stays empty, since the root path alone would name no picture.
std::string PictureAt(const std::string& name) {
    return name.empty() ? "" : IconRootPath + name;
}

/// All but the gold, which has a line of its own on the card.
std::vector<RewardItem> ContentsOf(const IAPConfig& row) {
    // For these kinds `itemId` holds ids of the clothes table, so `ItemsOf` would read them as the
    // wrong sort of thing.
    const bool holdsClothes = Goods::HoldsClothes(Goods::Kind{row.rewardType});
    std::vector<RewardItem> entries = holdsClothes ? Goods::ClothesOf(row) : Goods::ItemsOf(row.itemId, row.itemNum);
    // A lone resource already stands on the amount line, which shows the first one, so only rows
    // with two or more add any here. Gold and two other resources add two entries.
    if (row.resourceId.size() < 2) return entries;
    for (const RewardItem& resource : Goods::ResourcesOf(row)) {
        if (resource.Id != Goods::GoldId) entries.push_back(resource);
    }
    return entries;
}

/// A single piece shows no count.
void ShowEntry(UI::Label& label, const RewardItem& entry) {
    label.SetIcon(entry.ItemIcon);
    entry.Count > 1 ? label.Format(entry.Count) : label.SetTitle("");
}

}  // namespace

// The result refers to the card itself and not to its place in `cards`, so it outlasts the adding
// of more cards, but not their clearing.
SingleGoodViewItem& SingleGoodViewItem::Add(Cards& cards, UI::List& list) {
    const auto& card = cards.emplace_back(MakeOwn<SingleGoodViewItem>());
    card->SetComponent(list.AddRow());
    return *card;
}

void SingleGoodViewItem::SetData(std::shared_ptr<const ShopConfig> row, bool isBigPackage) {
    _currentType = GoodsInfoType::PropGoods;
    // The id must be read before the move below, which leaves `row` empty.
    _itemId = row->id;
    _shopCfg = std::move(row);
    _isBigPackage = isBigPackage;
    SetDataComplete();
}

void SingleGoodViewItem::SetData(std::shared_ptr<const IAPConfig> row, bool isBigPackage) {
    _currentType = GoodsInfoType::ChargeGoods;
    _itemId = row->id;
    _iapCfg = std::move(row);
    _isBigPackage = isBigPackage;
    SetDataComplete();
}

void SingleGoodViewItem::SetData(AdOffer ad) {
    _currentType = GoodsInfoType::ADGoods;
    // An ad has no table row, so `_itemId` is left alone, and `OnClick` does not use it for this
    // kind.
    _adItem = std::move(ad);
    SetDataComplete();
}

void SingleGoodViewItem::GetUIElement() {
    card_ = _viewItem.As<UI::Button>();
    price_ = Child<UI::Button>("m_priceInfoBtn");
    card_->OnClick().Set(Bind(this, &SingleGoodViewItem::OnClick));
}

void SingleGoodViewItem::InitComplete() {
    // Goods for money and the ad share the "gold" layout, since both show an amount on a line of
    // its own.
    card_->GetController("m_goodsType")->SetPage(_currentType == GoodsInfoType::PropGoods ? "prop" : "gold");
    switch (_currentType) {
        case GoodsInfoType::PropGoods: return ShowPropGoods();
        case GoodsInfoType::ChargeGoods: return ShowChargeGoods();
        case GoodsInfoType::ADGoods: return ShowAd();
    }
}

void SingleGoodViewItem::ShowPropGoods() {
    const ShopConfig& row = *_shopCfg;
    card_->SetTitle(row.name);
    price_->GetController("m_type")->SetPage("gold");
    price_->SetIcon(GetCommonResIcon(ResourceType{row.costType}, true));
    price_->SetTitle(std::to_string(row.cost));
    // A single prop gets its picture through "content" below, so the large picture is emptied for
    // it.
    Child<UI::Loader>("item_icon")->SetAddress(_isBigPackage ? PictureAt(row.icon) : "");

    const std::vector<RewardItem> items = Goods::ItemsOf(row.itemId, row.num);
    if (_isBigPackage) return ShowContents(items);
    // A row without items shows a blank entry, because `front` may not be called on an empty
    // vector.
    ShowEntry(*Child<UI::Label>("content"), items.empty() ? RewardItem() : items.front());
}

void SingleGoodViewItem::ShowChargeGoods() {
    const IAPConfig& row = *_iapCfg;
    card_->SetTitle(row.name_cn);
    price_->GetController("m_type")->SetPage("money");
    RequireChild<UI::Text>(price_, "price_single")->SetText(Format("{0} {1}", Goods::SIGN_US, Goods::Price(row)));
    // The amount line takes the first resource of the row. The counts {500, 3} show "x500", and a
    // row without counts shows "x0".
    ShowAmount(ResourceType{Goods::At(row.resourceId, 0)}, Format("x{0}", Goods::At(row.resourceNum, 0)));
    Child<UI::Loader>("m_labelIcon")->SetAddress(PictureAt(row.brandIcon));
    Child<UI::Loader>("item_icon")->SetAddress(PictureAt(row.icon));
    // A single good has said all with its amount; a package also lists what else it holds.
    if (_isBigPackage) ShowContents(ContentsOf(row));

    // A good without a limit entry can be bought at any time. One with an entry needs an amount
    // above 0, so 1 leaves the card open and 0 greys it.
    const auto limit = ShopProxy::LimitOf(row.id);
    SetAvailable(!limit || limit->PurchasingAmount > 0);
}

void SingleGoodViewItem::ShowAd() {
    const std::string free = CommonMethods::ClientString(FreeText);
    const bool isAvailable = _adItem.HasViewsLeft();
    // There is no row to take a name from, so the card goes back to its authored title.
    card_->SetTitle(card_->AuthoredTitle());
    price_->GetController("m_type")->SetPage("ad");
    const auto label = RequireChild<UI::Label>(price_, "m_adLabel");
    label->SetTitle(free);
    // This label has a gray state of its own beside that of the price button, which `SetAvailable`
    // sets; both use 0 for available and 1 for gray.
    label->GetController("m_gray")->SetPage(isAvailable ? 0 : 1);
    ShowAmount(ResourceType::Gold, free);
    // A list row can have served another good before, whose label must not remain on the ad.
    Child<UI::Loader>("m_labelIcon")->Clear();
    Child<UI::Loader>("item_icon")->SetAddress(PictureAt(_adIcon));
    SetAvailable(isAvailable);
}

void SingleGoodViewItem::ShowAmount(ResourceType resource, const std::string& text) {
    const auto label = Child<UI::Label>("m_diamondLabel");
    label->SetIcon(GetCommonResIcon(resource, true));
    label->SetTitle(text);
}

void SingleGoodViewItem::ShowContents(const std::vector<RewardItem>& entries) {
    const auto list = Child<UI::List>("m_contentList");
    // A card that is drawn again would otherwise add its contents to those already listed.
    list->ReturnAllRows();
    // Four stand better in a square than three above one.
    list->SetColumns(entries.size() == 4 ? 2 : std::clamp<int>(entries.size(), 1, 3));
    for (const RewardItem& entry : entries) ShowEntry(*list->AddRow().As<UI::Label>(), entry);
}

void SingleGoodViewItem::SetAvailable(bool isAvailable) {
    // `OnClick` does not look at the availability itself; a card that takes no touch is what keeps
    // it from being called.
    card_->SetTouchable(isAvailable);
    card_->SetGreyed(!isAvailable);
    price_->GetController("m_gray")->SetPage(isAvailable ? 0 : 1);
}

void SingleGoodViewItem::OnClick() {
    switch (_currentType) {
        case GoodsInfoType::PropGoods:
            // The report names the first item of the row and its count, also for a package.
            // Missing entries are reported as 0.
            FirebasePoint::StartPurchaseItems("shop", Goods::At(_shopCfg->itemId, 0), Goods::At(_shopCfg->num, 0),
                                              "shop", _shopCfg->cost);
            return Raise(GameEventType::Shop_BuyAGoods, _itemId, _shopCfg->costType, _shopCfg->cost);
        // A good for money sends its id alone and zeros for cost type and cost, as
        // `ShopGiftMediator` does.
        case GoodsInfoType::ChargeGoods: return Raise(GameEventType::Shop_BuyAGoods, _itemId, 0, 0);
        case GoodsInfoType::ADGoods:
            return Raise(GameEventType::Furnish_ShowFreeVoucherWindow, false, ResourceType::Gold);
    }
}

}  // namespace Game
