#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/PerRun.h"
#include "userdata/records/ShopRecords.h"

namespace Game {

/// What is saved of the shop, for the run: purchases left, what has been bought and the gift bag's end.
class ShopDataInfo {
public:
    /// The goods that can be bought only so often.
    static const RecordList<ShopData>& GoodsList() { return Data()._goodList; }
    static void SetShopGoods(RecordList<ShopData> datas) { Data()._goodList = std::move(datas); }
    /// Keeps the record itself, unless its id is known: then the stored one takes its values.
    static void AddShopGoods(std::shared_ptr<ShopData> data);
    /// Never below 0.
    static void SetGoodsItemPurchasingCount(int id, int count);

    static const std::shared_ptr<ShopVip>& VipData() { return Data()._shopVip; }
    static void SetVipShopData(std::shared_ptr<ShopVip> vip);
    /// The VIP goods that have been tried.
    static const std::vector<int>& TrialList() { return Data()._triallist; }
    static void AddATrial(int id);

    /// Every store good that has ever been bought.
    static const std::vector<int>& PurchasedGifts() { return Data()._giftList; }
    static void AddPurchasedGift(int giftId);
    static bool HavePurchased(int giftId);

    /// The store may hold a purchase that has not been completed.
    static bool PurchaseOpen() { return Data().purchaseOpen; }
    static void SetPurchaseOpen(bool open) { Data().purchaseOpen = open; }
    /// The store's ids of the purchases whose goods the player has got. None is ever dropped, as a store does not
    /// confirm that it has forgotten one.
    static const std::vector<std::string>& GrantedTransactions() { return Data().grantedTransactions; }
    static void AddGrantedTransaction(const std::string& transactionId);

    /// The time stamp of the first run.
    static int64_t FirstEnterTime() { return Data().firstEnterTime; }
    static void SetFirstEnterTime(int64_t time) { Data().firstEnterTime = time; }
    /// The server second at which the daily limits were last restored.
    static int64_t LastRefrenshGoodsTime() { return Data().lastRefrenshGoodsTime; }
    static void SetLastRefrenshGoodsTime(int64_t time) { Data().lastRefrenshGoodsTime = time; }
    /// A time stamp; 0 until the gift bag has been looked at.
    static int64_t GiftBagEndTime() { return Data().giftBagEndTime; }
    static void SetGiftBagEndTime(int64_t time) { Data().giftBagEndTime = time; }
    static bool HadShowRedDotTips() { return Data().hadShowRedDotTips; }
    static void SetHadShowRedDotTips(bool shown) { Data().hadShowRedDotTips = shown; }

private:
    struct State {
        RecordList<ShopData> _goodList;
        std::vector<int> _triallist;
        std::shared_ptr<ShopVip> _shopVip;
        std::vector<int> _giftList;
        std::vector<std::string> grantedTransactions;
        bool purchaseOpen = false;
        int64_t firstEnterTime = 0;
        int64_t lastRefrenshGoodsTime = 0;
        int64_t giftBagEndTime = 0;
        bool hadShowRedDotTips = false;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
