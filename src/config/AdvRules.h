#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "config/EconomyTables.h"
#include "core/types/ADType.h"

namespace Game {

struct AdvFault {
    std::string_view column;
    std::string_view why;
};

/// Why an ad of this row could not be paid properly. The content build refuses such a row; the game, which may get
/// its tables from an update, does not offer it.
inline std::optional<AdvFault> FaultOfAdvRow(const AdvConfig& row) {
    if (row.paramId.empty()) return AdvFault{"paramId", "an ad needs a reward, or 0 for none"};
    if (row.paramNum.empty()) return AdvFault{"paramNum", "an ad needs an amount, or 0 for none"};
    if (row.id != static_cast<int>(ADType::RewardPower)) return std::nullopt;
    if (row.paramId != std::vector{0}) return AdvFault{"paramId", "anything but 0 pays the power ad twice"};
    if (row.paramNum.size() != 2) return AdvFault{"paramNum", "the power ad needs a resource and its amount"};
    return std::nullopt;
}

}  // namespace Game
