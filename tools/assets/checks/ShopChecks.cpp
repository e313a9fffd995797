/*
 * Checks the rows of the shop tables, both the goods paid in gold and the products bought for
 * money, and reports each fault under its row and column. CheckShop runs three passes: the first
 * looks at each prop good by itself, the second at the order of goods that hold the same prop, the
 * third at the money products. They share only the Inspection, and none uses what another has
 * found.
 */
#include <algorithm>
#include <map>
#include <set>

#include "assets/checks/Checks.h"
#include "config/EconomyTables.h"
#include "core/types/ResourceType.h"
#include "core/types/RewardTypes.h"
#include "core/types/ShopTypes.h"
#include "userdata/RafflePeriod.h"

namespace ContentBuild {
namespace {

using namespace Game;

constexpr int Gold = static_cast<int>(ResourceType::Gold);

void CheckGoodsForGold(const Inspection& inspection) {
    for (const auto& [id, goods] : inspection.Rows<ShopCfgManager>()) {
        if (GoodsType{goods.type} != GoodsType::PropGoods) continue;
        if (goods.itemId.empty()) inspection.Problem<ShopCfgManager>(id, "itemId", "a good of type 1 holds an item");
        // An empty num passes here, since any_of is false when there are no elements.
        if (std::ranges::any_of(goods.num, [](int num) { return num < 1; })) {
            inspection.Problem<ShopCfgManager>(id, "num", "a prop is sold at least once");
        }
        if (goods.costType != Gold) inspection.Problem<ShopCfgManager>(id, "costType", "type 1 is paid in gold");
    }
}

// The quick-buy window divides the price of the last goods that hold a prop by its count there.
void CheckPricesOfProps(const Inspection& inspection) {
    const auto shop = inspection.Rows<ShopCfgManager>();
    const auto items = inspection.Rows<ItemsCfgManager>();
    std::map<int, int> lastGoods;
    for (const auto& [id, goods] : shop) {
        if (GoodsType{goods.type} != GoodsType::PropGoods) continue;
        // Later rows overwrite earlier ones, so the map ends up with the last goods in the table
        // for each prop.
        for (const int item : goods.itemId) lastGoods[item] = id;
    }
    for (const auto& [id, goods] : shop) {
        const auto pricesProp = [&, goodsId = id](int itemId) {
            const ItemsConfig* item = items.TryGet(itemId);
            return item && PackageItemType{item->type} <= PackageItemType::EliminateProps_Passive &&
                   lastGoods[itemId] == goodsId;
        };
        // Suppose goods 5 hold prop 2 alone and goods 9 hold props 2 and 3. Then lastGoods[2] is
        // 9, a pack, and 9 is reported, because dividing its price by the count of prop 2 would
        // charge for prop 3 as well.
        if (goods.itemId.size() > 1 && std::ranges::any_of(goods.itemId, pricesProp)) {
            inspection.Problem<ShopCfgManager>(id, "itemId", "goods with one prop alone have to follow the pack");
        }
    }
}

void CheckGoodsForMoney(const Inspection& inspection) {
    std::set<std::string> products;
    for (const auto& [id, goods] : inspection.Rows<IAPCfgManager>()) {
        const auto problem = [&](const char* column, const char* why) {
            inspection.Problem<IAPCfgManager>(id, column, why);
        };
        // An empty key is caught before the insert, so it never enters the set. Of two equal keys,
        // the later row is reported.
        if (goods.AndroidKey.empty() || !products.insert(goods.AndroidKey).second) {
            problem("AndroidKey", "each good needs a product id of its own");
        }
        const bool isGiftBag = id == GiftBagPeriod::LX_GIFT_BAG_ID;
        if (goods.resourceId.empty() && ChargeRewardType{goods.rewardType} != ChargeRewardType::HiddenClothesBag) {
            // Because of the else below, a gift bag refused here for having no resource is not
            // refused again for lacking gold.
            problem("resourceId", "its card shows the first resource");
        } else if (isGiftBag && std::ranges::count(goods.resourceId, Gold) == 0) {
            problem("resourceId", "the gift bag holds gold");
        }
        if (isGiftBag && goods.itemId.size() > MostClothesInGiftBag) {
            problem("itemId", "the gift bag holds at most four clothes");
        }
    }
}

}  // namespace

void CheckShop(const Inspection& inspection) {
    CheckGoodsForGold(inspection);
    CheckPricesOfProps(inspection);
    CheckGoodsForMoney(inspection);
}

}  // namespace ContentBuild
