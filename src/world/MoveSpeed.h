#pragma once

#include <array>
#include <cstddef>

#include "core/types/RoleTypes.h"

namespace Game {

namespace MoveSpeed {

/// In iso units a second; 0 for a number that is no type.
constexpr float GetRoleMoveSpeed(RoleMoveSpeedType type) {
    constexpr std::array<float, 10> Speeds{2, 1, 4, 3, 2, 1, 4, 3, 2, 99999};
    const auto index = static_cast<std::size_t>(type);
    return index < Speeds.size() ? Speeds[index] : 0;
}

}  // namespace MoveSpeed

}  // namespace Game
