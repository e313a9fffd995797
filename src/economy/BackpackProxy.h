#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/Facade.h"
#include "core/module/Proxy.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {

/// The player's items. Whoever gives or takes one raises `User_AddPackageItem` or `User_ReducePackageItem`; this books
/// it, tells the tasks and saves. `BackpackFacade` registers it for the whole run.
class BackpackProxy final : public Proxy {
public:
    static constexpr const char* NAME = "BackpackProxy";
    static Ref<BackpackProxy> Find() { return MediatorFacadeHelper::GetProxy<BackpackProxy>(NAME); }

    BackpackProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// The store's own list, so there is nothing to rebuild when a save is loaded.
    const RecordList<PackageItem>& PackageItems() const { return PlayerPackageInfo::PackageList(); }
    /// Applies an item that is never stored.
    void UseItem(int itemId, int num);

private:
    void OnAddPackageItem(int id, int num);
    void OnReducePackageItem(int id, int num);

    Subscriptions subscriptions_;
};

}  // namespace Game
