#pragma once

#include <memory>
#include <vector>

#include "core/types/AwardType.h"
#include "core/types/RewardItem.h"

namespace Game {

struct RaffleConfig;

/// What one draw has won.
struct Prize {
    int RaffleId = 0;
    AwardType _currentAwardType = AwardType::None;
    int clothesId = 0;
    std::vector<RewardItem> _rewards;
};

/// The rows of one raffle's table, and the draw from them: a row by its rate, then one of its award kinds, then one
/// prize of that kind.
class Jackpot {
public:
    using Rows = std::vector<std::shared_ptr<const RaffleConfig>>;

    Jackpot() = default;
    explicit Jackpot(Rows rows);

    /// Whether any row can be drawn and gives something.
    bool IsUsable() const;
    /// Only from a usable one.
    Prize Draw() const;
    /// All that can be won, in the table's order.
    std::vector<int> Clothes() const;

private:
    std::size_t GetRandomIndex() const;

    Rows rows_;
    std::vector<float> _probSumList;  ///< for each row, its share of the rates and those of the rows before it
};

}  // namespace Game
