#pragma once

#include <memory>
#include <string>
#include <vector>

#include "config/EconomyTables.h"
#include "core/types/RewardItem.h"
#include "core/types/ShopTypes.h"

/// Reads the rows of the Shop and IAP tables, for the model and the panels alike.
namespace Game::Goods {

using Kind = ChargeRewardType;

inline constexpr int GoldId = static_cast<int>(ResourceType::Gold);
inline constexpr const char* SIGN_US = "US$";

/// The first row that a store knows by this id.
template <class Manager, class Row>
std::shared_ptr<const Row> OfProduct(std::string Row::* key, const std::string& productId) {
    if (productId.empty()) return nullptr;
    for (const auto& [id, row] : Manager::Instance().TableDataDict()) {
        if ((*row).*key == productId) return row;
    }
    return nullptr;
}

inline int At(const std::vector<int>& list, std::size_t index, int otherwise = 0) {
    return index < list.size() ? list[index] : otherwise;
}

constexpr bool HoldsClothes(Kind kind) {
    return kind == Kind::HiddenClothesBag || kind == Kind::ClothesBag;
}
bool HoldsGold(const IAPConfig& row);
/// In dollars: "0.99".
std::string Price(const IAPConfig& row);

/// One of each where the counts are missing.
std::vector<RewardItem> ItemsOf(const std::vector<int>& ids, const std::vector<int>& counts);
std::vector<RewardItem> ResourcesOf(const IAPConfig& row);
/// Only to be shown, with their small pictures: the wardrobe grants them.
std::vector<RewardItem> ClothesOf(const IAPConfig& row);

}  // namespace Game::Goods
