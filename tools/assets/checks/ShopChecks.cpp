#include <algorithm>
#include <set>

#include "assets/checks/Checks.h"
#include "config/EconomyTables.h"
#include "core/types/ResourceType.h"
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
        if (std::ranges::any_of(goods.num, [](int num) { return num < 1; })) {
            inspection.Problem<ShopCfgManager>(id, "num", "a prop is sold at least once");
        }
        if (goods.costType != Gold) inspection.Problem<ShopCfgManager>(id, "costType", "type 1 is paid in gold");
    }
}

void CheckGoodsForMoney(const Inspection& inspection) {
    std::set<std::string> products;
    for (const auto& [id, goods] : inspection.Rows<IAPCfgManager>()) {
        const auto problem = [&](const char* column, const char* why) {
            inspection.Problem<IAPCfgManager>(id, column, why);
        };
        if (goods.AndroidKey.empty() || !products.insert(goods.AndroidKey).second) {
            problem("AndroidKey", "each good needs a product id of its own");
        }
        const bool isGiftBag = id == GiftBagPeriod::LX_GIFT_BAG_ID;
        if (goods.resourceId.empty() && ChargeRewardType{goods.rewardType} != ChargeRewardType::HiddenClothesBag) {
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
    CheckGoodsForMoney(inspection);
}

}  // namespace ContentBuild
