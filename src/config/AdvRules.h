#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "config/EconomyTables.h"
#include "core/types/ADType.h"

namespace Game {

/// Why an ad of this row could not be paid properly. The content build refuses such a row; the game, which may get
/// its tables from an update, does not offer it.
inline std::optional<std::string_view> FaultOfAdvRow(const AdvConfig& row) {
    if (row.paramId.empty() || row.paramNum.empty()) return "paramId and paramNum must not be empty";
    if (row.id != static_cast<int>(ADType::RewardPower)) return std::nullopt;
    if (row.paramId != std::vector{0}) return "paramId must be 0, or the power ad is paid twice";
    if (row.paramNum.size() != 2) return "paramNum of the power ad must be a resource and its amount";
    return std::nullopt;
}

}  // namespace Game
