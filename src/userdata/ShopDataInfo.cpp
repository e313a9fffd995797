/*
 * Maintains the saved purchase limits, VIP data and purchase histories of the shop. Goods are
 * matched by id, and the histories take each id once, so reporting a purchase again leaves them
 * unchanged.
 */
#include "userdata/ShopDataInfo.h"

#include "config/EconomyTables.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

// Refills daily limits only: with `limitedNum` 3, an amount of 0 becomes 3 again. Goods with
// another kind of limit, or without a table row, keep their amount.
void ShopData::Reset() {
    const auto row = IAPCfgManager::Instance().GetConfigByID(Id);
    if (row && ChargeLimitType{row->limitedType} == ChargeLimitType::EveryDay && row->limitedNum > 0) {
        PurchasingAmount = row->limitedNum;
    }
}

void ShopDataInfo::AddShopGoods(std::shared_ptr<ShopData> data) {
    if (!data) return;
    if (ShopData* good = FindBy(GoodsList(), &ShopData::Id, data->Id)) {
        *good = *data;
    } else {
        Data()._goodList.push_back(std::move(data));
    }
}

void ShopDataInfo::SetGoodsItemPurchasingCount(int id, int count) {
    if (ShopData* good = FindBy(GoodsList(), &ShopData::Id, id)) good->PurchasingAmount = std::max(count, 0);
}

void ShopDataInfo::SetVipShopData(std::shared_ptr<ShopVip> vip) {
    Data()._shopVip = std::move(vip);
    // `vip` has been moved from, so the test must read the stored pointer; nullptr clears the VIP
    // data.
    if (!VipData()) return;
    for (const auto& right : VipData()->VipRightsList) right->Init(right->Id);
}

void ShopDataInfo::AddATrial(int id) {
    AddOnce(Data()._triallist, id);
}

void ShopDataInfo::AddPurchasedGift(int giftId) {
    AddOnce(Data()._giftList, giftId);
}

bool ShopDataInfo::HavePurchased(int giftId) {
    return Contains(PurchasedGifts(), giftId);
}

void ShopDataInfo::AddGrantedTransaction(const std::string& transactionId) {
    AddOnce(Data().grantedTransactions, transactionId);
}

}  // namespace Game
