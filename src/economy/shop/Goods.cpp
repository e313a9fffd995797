/*
 * Turns the parallel id and count columns of shop rows into reward items that the cards and panels
 * can show, and answers small questions about an IAP row's price and gold. The functions keep no
 * state and leave the rows as they are.
 */
#include "economy/shop/Goods.h"

#include "config/WardrobeTables.h"
#include "core/types/Pictures.h"
#include "engine/text/Format.h"
#include "userdata/StoreHelpers.h"

namespace Game::Goods {

bool HoldsGold(const IAPConfig& row) {
    return StoreHelpers::Contains(row.resourceId, GoldId);
}

std::string Price(const IAPConfig& row) {
    return Engine::Format("{0}", row.price_US);
}

std::vector<RewardItem> ItemsOf(const std::vector<int>& ids, const std::vector<int>& counts) {
    std::vector<RewardItem> items;
    for (std::size_t index = 0; index < ids.size(); ++index) {
        // An id of 0 marks an empty slot. The ids {5, 0, 7} with the counts {2} give two of 5 and
        // one of 7.
        if (ids[index] != 0) items.emplace_back(ids[index], At(counts, index, 1));
    }
    return items;
}

std::vector<RewardItem> ResourcesOf(const IAPConfig& row) {
    std::vector<RewardItem> resources;
    for (std::size_t index = 0; index < row.resourceId.size(); ++index) {
        // A missing count reads as 0 here, so an id without one is dropped, unlike in `ItemsOf`.
        const int id = row.resourceId[index], count = At(row.resourceNum, index);
        if (id != 0 && count != 0) resources.emplace_back(id, count);
    }
    return resources;
}

std::vector<RewardItem> ClothesOf(const IAPConfig& row) {
    std::vector<RewardItem> clothes;
    for (const int id : row.itemId) {
        // An id that the clothes table lacks is skipped, so the result can be shorter than
        // `itemId`.
        if (const auto piece = ClothesCfgManager::Instance().GetConfigByID(id)) {
            clothes.emplace_back(id, 1, SmallClothesPicture(piece->iconRes), piece->name, RewardType::Cloth);
        }
    }
    return clothes;
}

}  // namespace Game::Goods
