#pragma once

#include <algorithm>

#include "config/EconomyTables.h"
#include "core/time/TimeHelper.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/ShopDataInfo.h"

// How long the limited offers last, for all who show a way to them.
namespace Game {

/// Also before the offer has first been opened, which is when its end is set.
inline bool IsBeforeEndOfOffer(int64_t end) {
    return end == 0 || end > TimeHelper::TimeStamp();
}

struct RafflePeriod {
    /// Of the wish raffle.
    static bool WithinPeriod() { return IsBeforeEndOfOffer(PlayerFurnishInfo::RaffleEndTime()); }
    static bool CanGoldRaffle() { return IsBeforeEndOfOffer(PlayerFurnishInfo::GoldRaffleEndTime()); }
};

struct GiftBagPeriod {
    /// Its row in the IAP table. It can be bought once.
    static constexpr int LX_GIFT_BAG_ID = 10010005;

    static bool GiftBagCanPurchase() {
        const auto bag = IAPCfgManager::Instance().GetConfigByID(LX_GIFT_BAG_ID);
        const bool hasSomethingNew = !bag || !std::ranges::all_of(bag->itemId, &PlayerClothesInfo::Owns);
        return hasSomethingNew && !ShopDataInfo::HavePurchased(LX_GIFT_BAG_ID) &&
               IsBeforeEndOfOffer(ShopDataInfo::GiftBagEndTime());
    }
};

}  // namespace Game
