/*
 * Trades one resource for another at a rate that the constructor takes from a single config row.
 * OnInit shows both amounts and enables the button only for a player who can pay. The click hides
 * the window first, then checks again, reports the spending and raises the events for the cost and
 * the gain, in that order.
 */
#include "economy/shortage/AssetsExchagneWindow.h"

#include <cmath>

#include "config/EconomyTables.h"
#include "config/SystemTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "economy/ResourceTexts.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

constexpr int ExchangeText = 7010032;

}  // namespace

AssetsExchagneWindow::AssetsExchagneWindow(ResourceType targetType) : _targetType(targetType) {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, "Item_Component"));

    const auto rates = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::BUY_POWER_ID);
    // Without the row, or for a target other than power and gold, the cost stays None and both
    // counts stay 0.
    if (rates && targetType == ResourceType::Power) {
        _costRes = ResourceType{rates->config5};
        // config6 is the price of one unit and config4 the number of units. The product is rounded
        // up: 5 units at 0.5 make 2.5, so the cost is 3.
        _costCount = static_cast<int>(std::ceil(rates->config6 * static_cast<float>(rates->config4)));
        _addResCount = rates->config4;
    } else if (rates && targetType == ResourceType::Gold) {
        _costRes = ResourceType{static_cast<int>(rates->config8)};
        _costCount = static_cast<int>(rates->config9);
        _addResCount = static_cast<int>(rates->config7);
    }
}

void AssetsExchagneWindow::OnInit() {
    SetCloseButton(RequireChild(Content(), "btn_close"));
    if (const auto row = UserResourceCfgManager::Instance().GetConfigByID(static_cast<int>(_targetType))) {
        RequireChild<UI::Loader>(Content(), "item_icon")->SetAddress(SysPathDefine::MAIN_RES_PATH + row->iconBig);
    }
    RequireChild<UI::Text>(Content(), "exchange_nbr")->Format(_addResCount);

    const auto exchange = RequireChild<UI::Button>(Content(), "btn_exchange");
    RequireChild<UI::Text>(exchange, "btn_name")->SetText(CommonMethods::ClientString(ExchangeText));
    exchange->Format(_costCount);
    exchange->SetIcon(FairyItemBase::GetCommonResIcon(_costRes, true));
    exchange->SetEnabled(CanPay());
    Content()->GetController("purse")->SetPage(CanPay() ? "enough" : "short");
    exchange->OnClick().Set(Bind(this, &AssetsExchagneWindow::OnExchangeBtnClick));
}

bool AssetsExchagneWindow::CanPay() const {
    // The cost type may be None or a number straight from the table, so it is checked before a
    // balance is read for it.
    return IsResourceId(static_cast<int>(_costRes)) && PlayerResourceInfo::GetResource(_costRes) >= _costCount;
}

void AssetsExchagneWindow::OnExchangeBtnClick() {
    Hide();
    // The balance may have changed since OnInit, so it is asked for again. The order matters: a
    // failed check leaves _hadPay false, while the first click that passes sets it and any later
    // one stops here.
    if (!CanPay() || std::exchange(_hadPay, true)) return;
    FirebasePoint::ShopSpendCash(std::to_string(PlayerMatchInfo::CurrentLevelId()),
                                 std::to_string(static_cast<int>(_targetType)), ResourceName(_targetType),
                                 std::to_string(_addResCount), "guide");
    Raise(GameEventType::MainView_ReduceUserResource, _costRes, _costCount);
    Raise(GameEventType::MainView_AddUserResource, _targetType, _addResCount);
    ShowReceivedTip(_targetType);
}

void AssetsExchagneWindow::OnGone() {
    Raise(GameEventType::UICommon_CloseWindowPanel, NAME);
}

}  // namespace Game
