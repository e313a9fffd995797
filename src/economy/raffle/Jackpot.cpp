/*
 * Draws a raffle prize in up to three steps: a row by its share of the rates, an award kind of
 * that row, then a prize of that kind. The constructor prepares the running sums that
 * `GetRandomIndex` searches. `IsUsable` has to be true before `Draw`, since the sums stay empty
 * when no rate is above zero.
 */
#include "economy/raffle/Jackpot.h"

#include <algorithm>

#include "config/EconomyTables.h"
#include "core/Prelude.h"
#include "economy/shop/Goods.h"
#include "engine/base/Random.h"

namespace Game {
namespace {

float RateOf(const RaffleConfig& row) {
    return static_cast<float>(std::max(row.rate, 0));
}

/// 0 from an empty list.
int RandomAReward(const std::vector<int>& ids) {
    return ids.size() > 1 ? *Random::Rules().Pick(ids) : Goods::At(ids, 0);
}

Prize RewardPackaging(const RaffleConfig& row) {
    Prize prize{.RaffleId = row.id, ._currentAwardType = AwardType{RandomAReward(row.rewardType)}};
    if (prize._currentAwardType == AwardType::Clothe) {
        prize.clothesId = RandomAReward(row.rewardIClothes);
    } else if (prize._currentAwardType == AwardType::Resource && row.resourceIds != 0 && row.resourceNum != 0) {
        prize._rewards.emplace_back(row.resourceIds, row.resourceNum);
    } else if (prize._currentAwardType == AwardType::MatchProp && !row.rewardItems.empty()) {
        const int id = RandomAReward(row.rewardItems);
        // `itemNum` runs parallel to `rewardItems`: with items {7, 9} and numbers {2, 5}, a drawn
        // 9 stands at position 1 and comes as 5.
        const auto position = std::ranges::find(row.rewardItems, id) - row.rewardItems.begin();
        prize._rewards.emplace_back(id, Goods::At(row.itemNum, position));
    }
    return prize;
}

}  // namespace

Jackpot::Jackpot(Rows rows) : rows_(std::move(rows)) {
    float total = 0, sum = 0;
    for (const auto& row : rows_) total += RateOf(*row);
    // Dividing by a total of zero would fill the list with NaN.
    if (total == 0) return;
    // Rates 1 and 3 give the sums 0.25 and 1.
    for (const auto& row : rows_) _probSumList.push_back(sum += RateOf(*row) / total);
}

bool Jackpot::IsUsable() const {
    return std::ranges::any_of(rows_, [](const auto& row) { return row->rate > 0 && !row->rewardType.empty(); });
}

Prize Jackpot::Draw() const {
    return RewardPackaging(*rows_[GetRandomIndex()]);
}

std::size_t Jackpot::GetRandomIndex() const {
    const float drawn = Random::Rules().Float(0, _probSumList.back());
    // With sums 0.25 and 1, a roll of 0.2 finds row 0 and 0.6 finds row 1. The last entry is left
    // out of the search, so whatever lies above the others falls to the last row and the index
    // stays in range.
    return std::lower_bound(_probSumList.begin(), _probSumList.end() - 1, drawn) - _probSumList.begin();
}

std::vector<int> Jackpot::Clothes() const {
    std::vector<int> ids;
    for (const auto& row : rows_) std::ranges::copy(row->rewardIClothes, std::back_inserter(ids));
    return ids;
}

}  // namespace Game
