/*
 * Moves the package, shop, room store and `ADDataInfo` data between their static stores and the
 * save records. Each `Collect` gathers a store into a record, and the matching `Deserialize`
 * method reads the record back and passes it on through setters. The two sides are kept in step by
 * hand: a field that only `Collect` names would be saved and then dropped at the next load.
 * Without a record, the shop and the room store call their own init functions, while the other two
 * stores are left as they are.
 */
#include "userdata/ADDataInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/RoomStoreInfo.h"
#include "userdata/ShopDataInfo.h"
#include "userdata/save/Loading.h"

// From the stores to the records of ShopRecords.h, and back.
namespace Game::inline Module::inline UserSystem {

UserPackageData UserPackageDataFactory::Collect() {
    return {.PackageItemList = PlayerPackageInfo::PackageList()};
}

void UserDataManager::DeserializePackageData() {
    // The record is not const, so its list can be moved out instead of copied.
    if (auto record = DeserializeData<UserPackageDataFactory>()) {
        PlayerPackageInfo::SetPackageDatas(std::move(record->PackageItemList));
    }
}

UserShopData ShopDataFactory::Collect() {
    return {.FirstEnterTime = ShopDataInfo::FirstEnterTime(),
            .LastRefrenshGoodsTime = ShopDataInfo::LastRefrenshGoodsTime(),
            .GoodsList = ShopDataInfo::GoodsList(),
            .VipData = ShopDataInfo::VipData(),
            .Triallist = ShopDataInfo::TrialList(),
            .HadShowRedDotTips = ShopDataInfo::HadShowRedDotTips(),
            .PurchasedGifts = ShopDataInfo::PurchasedGifts(),
            .GiftBagEndTime = ShopDataInfo::GiftBagEndTime(),
            .PurchaseOpen = ShopDataInfo::PurchaseOpen(),
            .GrantedTransactions = ShopDataInfo::GrantedTransactions()};
}

void UserDataManager::DeserializeShopData() {
    auto record = DeserializeData<ShopDataFactory>();
    // The early return keeps the setters below from reading a record that is not there.
    if (!record) return InitShopData();

    ShopDataInfo::SetFirstEnterTime(record->FirstEnterTime);
    ShopDataInfo::SetShopGoods(std::move(record->GoodsList));
    ShopDataInfo::SetVipShopData(std::move(record->VipData));
    ShopDataInfo::SetLastRefrenshGoodsTime(record->LastRefrenshGoodsTime);
    ShopDataInfo::SetHadShowRedDotTips(record->HadShowRedDotTips);
    ShopDataInfo::SetGiftBagEndTime(record->GiftBagEndTime);
    // The store takes these ids one by one; an empty list adds nothing.
    for (const int id : record->Triallist) ShopDataInfo::AddATrial(id);
    for (const int id : record->PurchasedGifts) ShopDataInfo::AddPurchasedGift(id);
    ShopDataInfo::SetPurchaseOpen(record->PurchaseOpen);
    for (const std::string& id : record->GrantedTransactions) ShopDataInfo::AddGrantedTransaction(id);
}

UserRoomStoreData RoomStoreDataFactory::Collect() {
    return {.CurGoods = RoomStoreInfo::CurRoomStoreGoods(),
            .NextRefreshTime = RoomStoreInfo::NextRefreshTime(),
            .ADGoodsRecord = RoomStoreInfo::AdGoodsRecord()};
}

void UserDataManager::DeserializeRoomStoreData() {
    auto record = DeserializeData<RoomStoreDataFactory>();
    // Only `InitAdGoodsRecord` runs in this case; the setters for the goods and the refresh time
    // are skipped.
    if (!record) return RoomStoreInfo::InitAdGoodsRecord();

    RoomStoreInfo::SetAdGoodsRecord(std::move(record->ADGoodsRecord));
    RoomStoreInfo::SetCurGoods(std::move(record->CurGoods));
    RoomStoreInfo::SetNextRefreshTime(record->NextRefreshTime);
}

UserADData UserADDataFactory::Collect() {
    return {.LastRefrenshTime = ADDataInfo::LastRefrenshTime(), .AdList = ADDataInfo::ADList()};
}

void UserDataManager::DeserializeAdData() {
    auto record = DeserializeData<UserADDataFactory>();
    if (!record) return;

    ADDataInfo::SetRefrenshTime(record->LastRefrenshTime);
    ADDataInfo::SetADList(std::move(record->AdList));
}

}  // namespace Game::inline Module::inline UserSystem
