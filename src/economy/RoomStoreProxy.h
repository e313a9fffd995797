#pragma once

#include <cstdint>

#include "core/events/Subscriptions.h"
#include "core/module/Facade.h"
#include "core/module/Proxy.h"

namespace Game {
struct RoomstoreConfig;
}

namespace Game::inline Module::inline SpecialShop {

/// The rules of the room store: which goods it offers until midnight, and how they are paid for with diamonds or ads.
/// `RoomStoreFaced` registers it for the whole run.
///
/// Goods are only ever chosen when a synchronisation of the time finds them due. So however many reasons for a refresh
/// come together, there is one.
class RoomStoreProxy final : public Proxy {
public:
    static constexpr const char* NAME = "RoomStoreProxy";

    static Ref<RoomStoreProxy> Find() { return MediatorFacadeHelper::GetProxy<RoomStoreProxy>(NAME); }
    /// Whether the player owns the row's good. Throws for an unknown `itemType`.
    static bool CheckHad(const RoomstoreConfig& row);

    RoomStoreProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// Seconds until the goods change.
    static int64_t RestTime();

private:
    void OnBuyRoomStoreGoods(int id);
    void OnAdCallBack(ADType type, int goodId);

    Subscriptions subscriptions_;
};

}  // namespace Game::inline Module::inline SpecialShop
