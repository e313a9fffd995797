#pragma once

namespace Game {

/// The player's four balances. The values are their row ids in the resource table.
enum class ResourceType { None = 0, Diamond = 1010001, Gold = 1010002, Power = 1010003, Yurbel = 1010004 };

constexpr bool IsResourceId(int id) {
    return id >= static_cast<int>(ResourceType::Diamond) && id <= static_cast<int>(ResourceType::Yurbel);
}

}  // namespace Game
