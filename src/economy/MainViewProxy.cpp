/*
 * Books the player's balances and drives the power clocks. Gains and costs arrive as events, pass
 * HasBalance, change PlayerResourceInfo and end in OnBalanceChanged, which saves, announces the
 * new amount and informs the recovery clock. The clocks are subscribed to the server time's event,
 * are suspended when the app pauses, and wait for a new server time afterwards. Refills and
 * recovered power use the same booking handlers.
 */
#include "economy/MainViewProxy.h"

#include "config/EconomyTables.h"
#include "config/SystemTables.h"
#include "core/GameLoopEvents.h"
#include "core/defines/SysStuffIdDefine.h"
#include "economy/ResourceTexts.h"
#include "economy/power/PowerRecovery.h"
#include "economy/power/UnlimitedPower.h"
#include "engine/base/Console.h"
#include "net/SynServerTime.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/RafflePeriod.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

// Guards both booking handlers: a type without a balance is logged and the change dropped, with
// nothing saved or raised.
bool HasBalance(ResourceType type) {
    if (IsResourceId(static_cast<int>(type))) return true;
    Console::Warning("There is no balance of the id {}", static_cast<int>(type));
    return false;
}

}  // namespace

// Recovery pays out through OnAddUserResource with the type bound to Power, so its points are
// saved and announced like any other gain. Without the config row _totalCount keeps its default.
MainViewProxy::MainViewProxy()
    : Proxy(NAME),
      recovery_(MakeOwn<PowerRecovery>(PowerTerms::Read(),
                                       Bind(this, &MainViewProxy::OnAddUserResource, ResourceType::Power))),
      unlimited_(MakeOwn<UnlimitedPower>()) {
    if (const auto row = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::SHOP_GIFT_lEFT)) {
        _totalCount = row->config2;
    }
}

void MainViewProxy::OnRegister() {
    subscriptions_.Add(Event::MainView_GetPlayerResourceInfo, Bind(this, &MainViewProxy::OnGetPlayerResourceInfo));
    subscriptions_.Add(Event::MainView_AddUserResource, Bind(this, &MainViewProxy::OnAddUserResource));
    subscriptions_.Add(Event::MainView_ReduceUserResource, Bind(this, &MainViewProxy::OnReduceUserResource));
    subscriptions_.Add(Event::MainView_AddPowerToMax, Bind(this, &MainViewProxy::OnAddPowerToMax));
    subscriptions_.Add(Event::GameraControl_SynServerTimeComplete,
                       Bind(recovery_.Get(), &PowerRecovery::PerCheckPower));
    subscriptions_.Add(Event::GameraControl_SynServerTimeComplete,
                       Bind(unlimited_.Get(), &UnlimitedPower::OnLoadSetUnLimitPower));
    subscriptions_.Add(Event::MainView_UnLimitPowerItemUse,
                       Bind(unlimited_.Get(), &UnlimitedPower::OnUseUnLimitPowerItem));
    subscriptions_.Add(Event::UICommon_SwitchingLanguage, Bind(this, &MainViewProxy::RefreshSettings));
    subscriptions_.Add(Event::MainView_Back2MainView, Bind(this, &MainViewProxy::OnBackMainView));
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &MainViewProxy::OnPlayAdForPowerComplete));
    subscriptions_.Add(Event::MainView_SetUserEvaluated, Bind(this, &MainViewProxy::OnSetUserEvaluated));
    GameLoopEvents::OnAppPause().Add(Bind(this, &MainViewProxy::OnAppPause));
}

void MainViewProxy::OnRemove() {
    subscriptions_.RemoveAll();
    // This handler is not held by subscriptions_, so it has to be removed by hand, with a Bind of
    // the same object and method.
    GameLoopEvents::OnAppPause().Remove(Bind(this, &MainViewProxy::OnAppPause));
    recovery_->Suspend();
    unlimited_->Suspend();
}

int MainViewProxy::GetResourceAmount(int resourceType) const {
    return PlayerResourceInfo::GetResource(resourceType);
}

int MainViewProxy::PowerLimit() const {
    return recovery_->Terms().limit;
}

int MainViewProxy::PowerCost() const {
    return recovery_->Terms().refillPrice;
}

ResourceType MainViewProxy::PowerCostType() const {
    return recovery_->Terms().refillCurrency;
}

// A balance equal to the price is enough.
bool MainViewProxy::CanPayRefill() const {
    return recovery_->Terms().offersRefill && GetResourceAmount(PowerCostType()) >= PowerCost();
}

void MainViewProxy::OnGetPlayerResourceInfo() {
    using enum ResourceType;
    Raise(Event::MainView_UpdatePlayerResourceInfo, GetResourceAmount(Power), GetResourceAmount(Gold),
          GetResourceAmount(Diamond), GetResourceAmount(Yurbel));
}

// No balance has changed; the amounts are raised again so that listeners can redraw them.
void MainViewProxy::RefreshSettings(int /*language*/) {
    OnGetPlayerResourceInfo();
}

void MainViewProxy::OnAddUserResource(ResourceType resourceType, int num) {
    if (!HasBalance(resourceType)) return;
    // Read before the booking, because OnBalanceChanged can no longer find out the old amount.
    const int before = GetResourceAmount(resourceType);
    PlayerResourceInfo::AddResource(resourceType, num);
    OnBalanceChanged(resourceType, before);
}

void MainViewProxy::OnReduceUserResource(ResourceType resourceType, int num) {
    if (!HasBalance(resourceType)) return;
    // While unlimited power runs, spending power costs nothing and raises no update. Other
    // resources are charged as usual.
    if (resourceType == ResourceType::Power && PlayerResourceInfo::UnLimitPowerTime() > 0) return;
    const int before = GetResourceAmount(resourceType);
    PlayerResourceInfo::ReduceResource(resourceType, num);
    OnBalanceChanged(resourceType, before);
}

// Listeners get the new balance, not the difference. Only power has a clock that depends on its
// amount, so only there is the old value passed on.
void MainViewProxy::OnBalanceChanged(ResourceType resourceType, int before) {
    UserDataManager::Instance().SerializeResourceUserData();
    Raise(Event::MainView_UpdateSingleResource, resourceType, GetResourceAmount(resourceType));
    if (resourceType == ResourceType::Power) recovery_->OnPowerChanged(before);
}

void MainViewProxy::OnAddPowerToMax() {
    // Power may have filled up while the window that offers the refill was open.
    const int missing = PowerLimit() - GetResourceAmount(ResourceType::Power);
    // With a limit of 30 and 22 power, missing is 8. At 30 or more it is zero or negative, and the
    // player is not charged.
    if (missing <= 0 || !CanPayRefill()) return;

    // The price is the same however few points are missing.
    OnReduceUserResource(PowerCostType(), PowerCost());
    OnAddUserResource(ResourceType::Power, missing);
    ShowReceivedTip(ResourceType::Power);
}

void MainViewProxy::OnPlayAdForPowerComplete(ADType adtype, int /*param*/) {
    if (adtype != ADType::RewardPower) return;
    const auto row = AdvCfgManager::Instance().GetConfigByID(static_cast<int>(adtype));
    // The list holds the resource id first and the amount second. A shorter one is refused before
    // the play count is reset or anything is granted.
    if (!row || row->paramNum.size() < 2) {
        return Console::Error("The Adv row {} names no resource and amount", static_cast<int>(adtype));
    }
    PlayerResourceInfo::SetPowerADPlayTimes(0);
    const RewardItem reward(row->paramNum[0], row->paramNum[1]);
    reward.Receive();
    Raise(Event::UICommon_ShowRewardWindow, {reward}, RewardShowType::Normal);
}

void MainViewProxy::OnAppPause(bool isPause) {
    if (!isPause) return SynServerTime::Instance().SynchroniseAfresh();  // its answer sets both clocks going
    recovery_->Suspend();
    unlimited_->Suspend();
}

// With _totalCount at 8, seven returns only count; the eighth sets the count back to 0 and opens
// the raffle. Outside the raffle's period the count stays as it is, even when resetCount is true.
void MainViewProxy::OnBackMainView(bool resetCount) {
    if (!RafflePeriod::WithinPeriod()) return;
    if (resetCount) {
        AutoShowGiftBagPanelCount = 0;
    } else if (++AutoShowGiftBagPanelCount == _totalCount) {
        AutoShowGiftBagPanelCount = 0;
        Raise(Event::Raffle_BuildRaffleMediator);
    }
}

void MainViewProxy::OnSetUserEvaluated() {
    PlayerBaseInfo::SetUserEvaluated(true);
    UserDataManager::Instance().SerializeBaseUserData();
}

}  // namespace Game
