#pragma once

#include <string>
#include <vector>

#include "config/CfgManager.h"

namespace Game {

/// One of the four resources: diamonds, gold, power and Yurbel (ids 1010001 to 1010004).
struct UserResourceConfig {
    int id = 0;
    std::string name;
    std::string desc;
    std::string icon;
    std::string iconBig;
    int upperlimit = 0;
    FIELDS(UserResourceConfig, id, name, desc, icon, iconBig, upperlimit)
};
using UserResourceCfgManager = CfgManager<UserResourceConfig, "UserResource", TableTexts::Translated>;

/// Something that goes into the backpack.
struct ItemsConfig {
    int id = 0;
    int type = 0;  ///< Sorts the backpack and tells what using it does.
    std::string icon;
    int unlockLevel = 0;
    int isPiled = 0;
    int maxPildNum = 0;  ///< The most that one cell holds.
    int isUse = 0;       ///< 1: can be used from the backpack.
    int shopId = 0;
    std::vector<int> itemParams;
    std::string itemName;
    std::string itemContent;
    FIELDS(ItemsConfig, id, type, icon, unlockLevel, isPiled, maxPildNum, isUse, shopId, itemParams, itemName,
           itemContent)
};
using ItemsCfgManager = CfgManager<ItemsConfig, "Items", TableTexts::Translated>;

/// A bundle of resources and items that other tables name.
struct RewardConfig {
    int id = 0;
    std::vector<int> itemId;
    std::vector<int> num;  ///< The count of each.
    FIELDS(RewardConfig, id, itemId, num)
};
using RewardCfgManager = CfgManager<RewardConfig, "Reward">;

/// Goods sold for a resource, and the VIP goods.
struct ShopConfig {
    int id = 0;
    std::string name;
    int type = 0;  ///< A `GoodsType`.
    std::vector<int> itemId;
    std::vector<int> num;  ///< The count of each.
    int resourceId = 0;
    int resourceNum = 0;
    int costType = 0;  ///< The resource paid.
    std::string signRMB;
    int cost = 0;
    int origCost = 0;
    int numMax = 0;  ///< Nothing reads it.
    int tag = 0;
    int nextGoods = 0;  ///< Nothing reads it.
    std::string icon;
    std::string idProduct;  ///< Store product of goods paid with money.
    std::string signTWD;
    int costTWD = 0;
    int origCostTWD = 0;
    std::string signHKD;
    int costHKD = 0;
    int origCostHKD = 0;
    FIELDS(ShopConfig, id, name, type, itemId, num, resourceId, resourceNum, costType, signRMB, cost, origCost, numMax,
           tag, nextGoods, icon, idProduct, signTWD, costTWD, origCostTWD, signHKD, costHKD, origCostHKD)
};
using ShopCfgManager = CfgManager<ShopConfig, "Shop", TableTexts::Translated>;

/// Goods of the charge shop and gift bags, sold for money.
struct IAPConfig {
    int id = 0;
    std::string name_cn;
    int price_NT = 0;
    float price_US = 0;   ///< The price that is shown.
    int limitedType = 0;  ///< 0: no limit.
    int limitedNum = 0;
    int rewardType = 0;
    std::vector<int> itemId;
    std::vector<int> itemNum;
    std::vector<int> resourceId;
    std::vector<int> resourceNum;
    std::string icon;
    std::string brandIcon;
    std::string AndroidKey;
    std::string IosKey;
    std::string info_cn;
    FIELDS(IAPConfig, id, name_cn, price_NT, price_US, limitedType, limitedNum, rewardType, itemId, itemNum, resourceId,
           resourceNum, icon, brandIcon, AndroidKey, IosKey, info_cn)
};
using IAPCfgManager = CfgManager<IAPConfig, "IAP", TableTexts::Translated>;

/// A right of VIP players.
struct VipConfig {
    int id = 0;
    int type = 0;
    std::vector<int> itemId;
    std::vector<int> num;
    int resourceId = 0;
    int resourceNum = 0;
    int typeVip = 0;
    int times = 0;  ///< Claims before it resets.
    int param = 0;
    std::string name;
    FIELDS(VipConfig, id, type, itemId, num, resourceId, resourceNum, typeVip, times, param, name)
};
using VipCfgManager = CfgManager<VipConfig, "Vip">;

/// A jackpot of one of the two raffles.
struct RaffleConfig {
    int id = 0;
    std::string name;
    int rate = 0;                 ///< Its weight in the draw.
    std::vector<int> rewardType;  ///< `AwardType`s, of which one is drawn.
    std::vector<int> rewardIClothes;
    int resourceIds = 0;
    int resourceNum = 0;
    std::vector<int> rewardItems;
    std::vector<int> itemNum;  ///< The count of each item.
    FIELDS(RaffleConfig, id, name, rate, rewardType, rewardIClothes, resourceIds, resourceNum, rewardItems, itemNum)
};
using RaffleCfgManager = CfgManager<RaffleConfig, "Raffle">;
using GoldRaffleConfig = RaffleConfig;
using GoldRaffleCfgManager = CfgManager<GoldRaffleConfig, "GoldRaffle">;

/// A kind of rewarded ad; the id is its `ADType`.
struct AdvConfig {
    int id = 0;
    int type = 0;
    int adTmies = 0;            ///< Views a day; 0 is no limit.
    std::vector<int> paramId;   ///< What it grants.
    std::vector<int> paramNum;  ///< The amount of each.
    int paramPremise = 0;
    FIELDS(AdvConfig, id, type, adTmies, paramId, paramNum, paramPremise)
};
using AdvCfgManager = CfgManager<AdvConfig, "Adv">;

/// Goods of the room store.
struct RoomstoreConfig {
    int id = 0;
    std::string name;
    int itemType = 0;  ///< 1 special facility, 2 clothes, 3 avatar frame.
    int buyType = 0;   ///< 1 diamonds, 2 ads.
    int buyNum = 0;    ///< Diamonds, or ads to watch.
    std::string picRes;
    int itemId = 0;
    int unlockLevel = 0;
    FIELDS(RoomstoreConfig, id, name, itemType, buyType, buyNum, picRes, itemId, unlockLevel)
};
using RoomstoreCfgManager = CfgManager<RoomstoreConfig, "Roomstore", TableTexts::Translated>;

}  // namespace Game
