#pragma once

#include <memory>
#include <string>

#include "core/events/Subscriptions.h"
#include "core/module/Facade.h"
#include "core/module/Proxy.h"
#include "economy/shop/OfferTime.h"
#include "userdata/RafflePeriod.h"

namespace Game {

class IAPTools;
struct IAPConfig;
struct ShopConfig;

/// The rules of buying: the goods of the Shop table for gold, those of the IAP table for money, their limits, and the
/// time of the gift bag. `ShopFacade` registers it for the whole run.
class ShopProxy final : public Proxy {
public:
    static constexpr const char* NAME = "ShopProxy";
    static constexpr const char *CNY = "CNY", *TWD = "TWD", *HKD = "HKD", *USD = "USD";
    /// Of the prices for money in the Shop table.
    static constexpr const char* CurrencyCode = CNY;
    static constexpr int LX_GIFT_BAG_ID = GiftBagPeriod::LX_GIFT_BAG_ID;

    static Ref<ShopProxy> Find() { return MediatorFacadeHelper::GetProxy<ShopProxy>(NAME); }
    static bool GiftBagCanPurchase() { return GiftBagPeriod::GiftBagCanPurchase(); }
    /// How many of an item or a resource a good holds.
    static int GetItemCount(const IAPConfig& row, int id);

    ShopProxy();
    ~ShopProxy() override;

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// The limited goods: the save's own records, so there is no second count to keep in step.
    static const RecordList<ShopData>& GoodsList() { return ShopDataInfo::GoodsList(); }
    /// None for a good without a limit.
    static std::shared_ptr<ShopData> LimitOf(int id);

    /// Sets `GiftLeftTime`. The gift bag's days begin at the first call.
    void RecordLXGiftEndTime();

    int GiftLeftTime = 0;  ///< seconds
    /// The shop was opened over another panel, and does not lead back to the menu.
    bool WitOutMainFlag = false;

private:
    void OnInitShopData();
    OfferTime GiftTime() const;
    void OnServerTime();
    void OnBuyAShopGoods(int id, int costType, int costNum);

    void OfferForGold(int id, int costNum);
    void PayGold(int id, int costNum);
    void BuyGoodsItemSucess(const ShopConfig& row);

    void BuyForMoney(int id);
    void OnAndroidPayBack(const std::string& productId, bool success, const std::string& info);
    void OnApplePayBack(const std::string& productId, int code, int iapOrsub, int subCount);
    void ChargeGoodsItemSucess(const IAPConfig& row);

    int GIFT_LEFT_DAYS = 7;
    bool isBuyingOfYesterday_ = false;  ///< the purchase that is under way began before the daily limits returned
    Own<IAPTools> _androidIAPTools;     ///< one for the run: the store reports to whoever connected
    Subscriptions subscriptions_;
};

}  // namespace Game
