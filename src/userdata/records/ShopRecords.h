#pragma once

#include <cstdint>
#include <string>

#include "core/types/ShopTypes.h"
#include "userdata/records/UserData.h"

// The backpack, the two stores and the rewarded ads.
namespace Game {

/// One entry of the backpack. `Id` and `Consumables` are only carried along.
struct PackageItem {
    int Id = 0;
    int ItemTypeID = 0;  ///< the item's row in the items table
    int Count = 0;
    bool Consumables = false;
    FIELDS(PackageItem, PROP(Id), PROP(ItemTypeID), PROP(Count), PROP(Consumables))
};

/// A good that can be bought only so often.
struct ShopData {
    int Id = 0;
    int PurchasingAmount = 0;  ///< purchases left
    ChargeLimitType ChargeType = ChargeLimitType::Unlimited;
    FIELDS(ShopData, Id, PurchasingAmount, ChargeType)

    /// Gives a daily good its purchases back.
    void Reset();
};

/// One right of a VIP subscription.
struct VipRights {
    int Id = 0;
    VipRightType RightsType = VipRightType::Composite;
    bool HadAccessRights = false;  ///< the right has been used up
    int Count = 0;
    int Param = 0;
    int Times = 0;
    FIELDS(VipRights, Id, RightsType, HadAccessRights, Count, Param, Times)

    void Init(int id) { Id = id; }
};

/// A VIP subscription. The game sells none, but one found in a save is written back as it was.
struct ShopVip : VipRights {
    int64_t BuyTime = 0;
    int64_t LastReceiveTime = 0;
    RecordList<VipRights> VipRightsList;
    VipPhaseState VipState = VipPhaseState::None;
    FIELDS(ShopVip, BASE(VipRights), PROP(BuyTime), PROP(LastReceiveTime), VipRightsList, VipState)
};

/// A good of the room store.
struct RoomStoreGoodData {
    int Id = 0;
    int Cost = 0;  ///< ads watched for it so far
    FIELDS(RoomStoreGoodData, Id, PROP(Cost))
};

/// The views left today for one `ADType`.
struct ADData {
    int Id = 0;
    int Times = 0;
    FIELDS(ADData, Id, Times)
};

}  // namespace Game

namespace Game::inline Module::inline UserSystem {

struct UserPackageData : UserData {
    RecordList<PackageItem> PackageItemList;
    FIELDS(UserPackageData, PackageItemList)
};

struct UserShopData : UserData {
    int64_t FirstEnterTime = 0;
    int64_t LastRefrenshGoodsTime = 0;
    RecordList<ShopData> GoodsList;
    std::shared_ptr<ShopVip> VipData;
    std::vector<int> Triallist;
    bool HadShowRedDotTips = false;
    std::vector<int> PurchasedGifts;
    int64_t GiftBagEndTime = 0;
    bool PurchaseOpen = false;
    std::vector<std::string> GrantedTransactions;
    FIELDS(UserShopData, FirstEnterTime, LastRefrenshGoodsTime, GoodsList, VipData, REQUIRED(Triallist),
           HadShowRedDotTips, PurchasedGifts, GiftBagEndTime, LOCAL(PurchaseOpen), LOCAL(GrantedTransactions))
};

struct UserRoomStoreData : UserData {
    RecordList<RoomStoreGoodData> CurGoods;
    int64_t NextRefreshTime = 0;
    RecordList<RoomStoreGoodData> ADGoodsRecord;
    FIELDS(UserRoomStoreData, CurGoods, NextRefreshTime, ADGoodsRecord)
};

struct UserADData : UserData {
    int64_t LastRefrenshTime = 0;
    std::vector<ADData> AdList;
    FIELDS(UserADData, LastRefrenshTime, AdList)
};

}  // namespace Game::inline Module::inline UserSystem
