/*
 * Sells a number of one item at a unit price worked out from the packs in the shop table.
 * SetWindowData fixes the item, the number and the price; the confirm click pays through ToBuy and
 * hides the window. OnClosed runs after the hide animation and tells from _buySucess and
 * _isBtnClickExecute which events to raise.
 */
#include "economy/shortage/CommonBuyPropWindow.h"

#include <algorithm>

#include "config/EconomyTables.h"
#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "core/types/Pictures.h"
#include "core/ui/UIManager.h"
#include "economy/CurrentScene.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int PurchaseText = 7010008;

}  // namespace

std::optional<CommonBuyPropWindow::Price> CommonBuyPropWindow::GetShopUnitPrice(int id) {
    std::optional<Price> price;
    for (const auto& [goodsId, goods] : ShopCfgManager::Instance().TableDataDict()) {
        // A miss leaves index equal to itemId.size(), which the next line skips.
        const std::size_t index = std::ranges::find(goods->itemId, id) - goods->itemId.begin();
        if (GoodsType{goods->type} != GoodsType::PropGoods || index == goods->itemId.size()) continue;
        // num can be shorter than itemId. A missing count becomes 0 and the row is skipped, which
        // also keeps the division below from dividing by zero.
        const int count = index < goods->num.size() ? goods->num[index] : 0;
        if (count < 1) {
            Console::Error("The goods {} hold the item {} less than once", goodsId, id);
            continue;
        }
        // Integer division rounded up: 3 pieces for 10 give 3 + 1 = 4 each, 5 pieces for 10 give 2
        // + 0 = 2.
        price = {ResourceType{goods->costType}, goods->cost / count + (goods->cost % count > 0)};
    }
    return price;
}

CommonBuyPropWindow::CommonBuyPropWindow() {
    SetContent(UIManager::Instance().CreateUIPanel("CommonBuyPropWindow", "Item_Component"));
}

void CommonBuyPropWindow::OnInit() {
    _panelBase->SetComponent(RequireChild<UI::Component>(Content(), "_baseWindow"));
    SetCloseButton(_panelBase->CloseButton());
}

void CommonBuyPropWindow::SetWindowData(int id, int num) {
    _id = id;
    _num = num;
    const auto item = ItemsCfgManager::Instance().GetConfigByID(id);
    // An unknown item or a number below 1 gets no price, which disables the buy button and selects
    // the "notSold" page.
    const auto price = item && num > 0 ? GetShopUnitPrice(id) : std::nullopt;
    if (price) {
        _costType = price->costType;
        _propUnipPrice = price->amount;
    }

    _panelBase->SetData(PurchaseText, Total(), _costType, true);
    const Ref<UI::Button> buy = _panelBase->ConfirmActionButton();
    buy->OnClick().AddOnce(Bind(this, &CommonBuyPropWindow::OnConfirmButtonClick));
    buy->SetEnabled(price.has_value());
    Content()->GetController("sale")->SetPage(price ? "sold" : "notSold");
    _panelBase->CancelActionButton()->OnClick().AddOnce(Bind(this, &CommonBuyPropWindow::Hide));

    RequireChild<UI::Text>(Content(), "props_num")->Format(num);
    // Comes after the buttons are wired, so that the window can still be cancelled when the item
    // is unknown.
    if (!item) return Console::Error("There is no item {} to buy", id);
    _itemName = item->itemName;
    RequireChild<UI::Text>(Content(), "props_name")->SetText(item->itemName);
    RequireChild<UI::Text>(Content(), "props_desc")->SetText(item->itemContent);
    RequireChild<UI::Loader>(Content(), "props_icon")->SetAddress(GamePicture(item->icon));
}

void CommonBuyPropWindow::OnConfirmButtonClick() {
    // One click buys at most once. The flag also tells OnClosed that a purchase was tried.
    if (std::exchange(_isBtnClickExecute, true)) return;
    _buySucess = ToBuy();
    Hide();
}

int CommonBuyPropWindow::Total() const {
    // Multiplied in 64 bits, since 100000 pieces at 100000 would overflow a 32-bit int, and then
    // brought back to int.
    return StoreHelpers::Saturate(std::int64_t{_num} * _propUnipPrice);
}

bool CommonBuyPropWindow::ToBuy() {
    FirebasePoint::StartPurchaseItems("match", _id, _num, "match", Total());
    // A false result changes no balance and makes OnClosed raise the shortage alert.
    if (PlayerResourceInfo::GetResource(_costType) < Total()) return false;

    FirebasePoint::ShopSpendCash(std::to_string(PlayerMatchInfo::CurrentLevelId()), std::to_string(_id), _itemName,
                                 std::to_string(Total()), IsCurrentScene("Match") ? "match" : "guide");
    FirebasePoint::PurchaseItemsSuccess("match", _id, _num, "match", Total());
    Raise(Event::MainView_ReduceUserResource, _costType, Total());
    RewardItem(_id, _num).Receive();
    return true;
}

void CommonBuyPropWindow::DoShowAnimation() {
    UI::Play(Content()->GetTransition("m_showAnim"));
}

void CommonBuyPropWindow::DoHideAnimation() {
    UI::Play(Content()->GetTransition("m_hideAnim"), Bind(this, &CommonBuyPropWindow::OnClosed));
}

void CommonBuyPropWindow::OnClosed() {
    HideImmediately();
    Dispose();

    // There are three endings: bought, tried with too low a balance, and cancelled, which raises
    // nothing. The members are read after Dispose, so the object has to outlive that call.
    if (_buySucess) {
        Raise(Event::UICommon_ShowRewardWindow, {RewardItem(_id, _num)}, RewardShowType::Normal);
        Raise(Event::User_UpdatePropItem, _id);
        Raise(Event::Match_UpdateHelpfulPropAmount, _id);
    } else if (_isBtnClickExecute) {
        Raise(Event::UICommon_ShowDiamondsLackAlertWinodw, OpenAlertWindowType::CommonBuyProp);
        FirebasePoint::ShowPurchaseGold("guide");
    }
}

}  // namespace Game
