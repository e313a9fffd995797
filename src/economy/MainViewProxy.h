#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/Facade.h"
#include "core/module/Proxy.h"

namespace Game {

class PowerRecovery;
class UnlimitedPower;

/// The player's four balances. Whoever grants or spends raises `MainView_AddUserResource` or
/// `MainView_ReduceUserResource`; this books it, tells the counters and saves. It also runs the two power clocks, and
/// counts the returns to the garden for the raffle. `MainViewFacade` registers it for the whole run.
class MainViewProxy final : public Proxy {
public:
    static constexpr const char* NAME = "MainViewProxy";
    static Ref<MainViewProxy> Find() { return MediatorFacadeHelper::GetProxy<MainViewProxy>(NAME); }

    MainViewProxy();

    void OnRegister() override;
    void OnRemove() override;

    int GetResourceAmount(int resourceType) const;
    int GetResourceAmount(ResourceType type) const { return GetResourceAmount(static_cast<int>(type)); }

    /// Power comes back up to here; rewards may take it higher.
    int PowerLimit() const;
    /// The price of a refill, and what it is paid in.
    int PowerCost() const;
    ResourceType PowerCostType() const;
    bool CanPayRefill() const;

    /// Returns to the garden since the raffle last opened by itself.
    int AutoShowGiftBagPanelCount = 0;

private:
    void OnGetPlayerResourceInfo();
    void RefreshSettings(int language);
    void OnAddUserResource(ResourceType resourceType, int num);
    void OnReduceUserResource(ResourceType resourceType, int num);
    void OnBalanceChanged(ResourceType resourceType, int before);
    void OnAddPowerToMax();
    void OnPlayAdForPowerComplete(ADType adtype, int param);
    void OnAppPause(bool isPause);
    void OnBackMainView(bool resetCount);
    void OnSetUserEvaluated();

    Own<PowerRecovery> recovery_;
    Own<UnlimitedPower> unlimited_;
    int _totalCount = 8;  ///< returns for one opening of the raffle
    Subscriptions subscriptions_;
};

}  // namespace Game
