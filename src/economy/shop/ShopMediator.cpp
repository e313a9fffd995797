/*
 * Opens the shop on a chosen page and fills both pages. `InitComplete` selects the page, lets
 * `ShopChargeGoodsView` fill the goods for money and fills the props itself. The controller
 * "m_type" holds the page in view, and a click on a page button is read back from it. The resource
 * bar is attached in `InitComplete` and let go in `OnDestoryView`. When the panel has gone, an
 * event that depends on `WitOutMainFlag` reports it.
 */
#include "economy/shop/ShopMediator.h"

#include "config/EconomyTables.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "economy/ShopProxy.h"
#include "economy/TopFixedItem.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr int MAX_COLUMN = 3;
constexpr float ITEM_HEIGHT_LITTLE = 408, ITEM_HEIGHT_BIG = 804;

constexpr int ShopText = 7010071;
constexpr int NoteText = 7010086;
constexpr std::pair<const char*, int> PageButtons[] = {
    {"btn_special", 7010081}, {"btn_diamond", 7010082}, {"btn_props", 7010083}, {"btn_vip", 7010084}};

void HidePlusButtons() {
    TopFixedItem::Instance().ShowAddBtn(false, false, false);
}

/// Gives the list the room for all its cards, so that it is the page that scrolls.
void Spread(UI::List& list, float top, float width, float cardHeight, float lineGap) {
    // Rounds up, so that a line begun counts in full: 7 cards give (7 + 2) / 3 = 3 lines.
    const int lines = (list.ItemCount() + MAX_COLUMN - 1) / MAX_COLUMN;
    list.SetColumns(MAX_COLUMN);
    list.SetPosition({0, top});
    // There is one gap fewer than lines, hence the subtraction. Without cards it would leave a
    // negative height, which the maximum turns into 0.
    list.SetSize({width, std::max(lines * (cardHeight + lineGap) - lineGap, 0.0f)});
}

}  // namespace

void ShopMediator::ShowMediator(GoodsType page) {
    // `InitComplete` reads this page, so it has to be stored before the panel is filled.
    _currentShowGoodsType = page;
    ShopPanel::ShowMediator();
}

void ShopMediator::GetUIElement() {
    _chargeView = MakeOwn<ShopChargeGoodsView>(Child<UI::Component>("m_listDiamond"));
    Child<UI::Text>("m_thsi")->SetText(CommonMethods::ClientString(NoteText));
    for (const auto& [name, title] : PageButtons) {
        const auto button = Child<UI::Button>(name);
        button->SetTitle(CommonMethods::ClientString(title));
        button->OnClick().Set(Bind(this, &ShopMediator::OnPageClicked));
    }
    const auto close = Child<UI::Button>("closeButton");
    close->SetTitle(CommonMethods::ClientString(ShopText));
    close->OnClick().Set(Bind(this, [this] { HideMediator(); }));

    frame_->SetComponent(Child<UI::Component>("frame"));
    frame_->SetData();
    frame_->SetCloseButtonVisible(false);
}

void ShopMediator::InitComplete() {
    TopFixedItem::Instance().AttachToView(
        {Child<UI::Graph>("m_fixedItemPos"), this, Bind(this, [] { HidePlusButtons(); })});
    HidePlusButtons();
    // The enum's value serves as the controller's page index, and `OnPageClicked` casts it back,
    // so the order of the pages and the enum must agree.
    PanelView->GetController("m_type")->SetPage(static_cast<int>(_currentShowGoodsType));
    _chargeView->Fill();
    FillPropsPage();
}

void ShopMediator::FillPropsPage() {
    const auto page = Child<UI::Component>("m_listContet");
    const auto little = RequireChild<UI::List>(page, "m_littleList"), big = RequireChild<UI::List>(page, "m_bigList");
    // The shop may be filled again while it stands, so the old cards and rows go first; otherwise
    // the goods would appear twice.
    CommonMethods::ClearViewList(propCards_);
    little->ReturnAllRows();
    big->ReturnAllRows();
    for (const auto& [id, row] : ShopCfgManager::Instance().TableDataDict()) {
        if (GoodsType{row->type} != GoodsType::PropGoods) continue;
        // The number of counts decides, not the number of pieces: a row with the counts {1, 1} is
        // a package, one with {10} a single good.
        const bool isPackage = row->num.size() > 1;
        SingleGoodViewItem::Add(propCards_, isPackage ? *big : *little).SetData(row, isPackage);
    }
    page->GetController("m_state")->SetPage(big->ItemCount() == 0 ? 1 : 0);
    Spread(*little, 0, page->Width(), ITEM_HEIGHT_LITTLE, little->LineGap());
    // The big list begins where the little one ends, so the little one must have its height first.
    // With 5 little cards and a gap of 20 that is 2 * 428 - 20 = 836, and the big list starts at
    // 836. Both use the little list's gap.
    Spread(*big, little->Height(), page->Width(), ITEM_HEIGHT_BIG, little->LineGap());
}

void ShopMediator::OnPageClicked() {
    const GoodsType page{PanelView->GetController("m_type")->PageIndex()};
    // Reports pages reached by a click; the page that `ShowMediator` opens is not reported here.
    if (page == GoodsType::PropGoods) FirebasePoint::ShowShopItems("shop");
    if (page == GoodsType::RechargeGoods) FirebasePoint::ShowShopGold("shop");
}

void ShopMediator::OnHideComplete() {
    Raise(ShopProxy::Find()->WitOutMainFlag ? GameEventType::Shop_CloseShopMediatorWithOutMain
                                            : GameEventType::Shop_CloseShopMediator);
}

void ShopMediator::OnDestoryView() {
    TopFixedItem::Instance().RemoveFormView(this);
    CommonMethods::ClearViewList(propCards_);
    frame_->OnDestoryComponent();
    // The view is made in `GetUIElement`, so there is none to end if that has not run.
    if (_chargeView) _chargeView->OnDestory();
}

}  // namespace Game
