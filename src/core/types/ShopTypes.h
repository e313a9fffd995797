#pragma once

namespace Game {

/// The kind of a shop good, and the page of the shop that lists it.
enum class GoodsType { None = 0, PropGoods = 1, RechargeGoods = 2, VipGoods = 3, SpecialGoods = 4 };

/// What a good of the IAP table holds. Hidden clothes are granted like the others, but no page of the shop lists them.
enum class ChargeRewardType { Single = 1, Pack = 2, HiddenClothesBag = 3, ClothesBag = 4 };

/// As many as its panel has room for.
inline constexpr int MostClothesInGiftBag = 4;

/// How often a good can be bought.
enum class ChargeLimitType { Unlimited = 0, EveryDay = 1, Forever = 2 };

enum class VipRightType {
    Composite = 0,
    Reward_Immediately = 1,
    Reward_EveryDay = 2,
    AD_Rights = 3,
    FirstCharge_Add = 4,
    First_Renewal = 5,
    FirstMatchReward_Add = 6,
    HarvestAllPlants = 7,
    ReducePlantGrowthTime = 8,
};

enum class VipPhaseState { None = 0, Trial = 1, Bought = 2, Renew = 4 };

/// The wish raffle, paid with ads, and the gold raffle.
enum class RaffleType { AD = 0, Gold = 1 };

/// What the player wanted to buy when the diamonds ran short.
enum class OpenAlertWindowType { MatchBuyStep = 0, FurnishBuyFurniture = 1, CommonBuyProp = 2 };

/// The main view's entrances that are only there for a while.
enum class SpecialEntranceType { RaffleAd = 0, RaffleGold = 1, ShopGiftBag = 2 };

}  // namespace Game
