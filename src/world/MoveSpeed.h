#pragma once

#include <array>
#include <cstddef>

namespace Game {

/// Story scripts use the numbers.
enum class RoleMoveSpeedType {
    ManWalk,
    ManSlowlyWalk,
    ManRun,
    ManSlowlyRun,
    WomanWalk,
    WomanSlowlyWalk,
    WomanRun,
    WomanSlowlyRun,
    ButterflyFly,
    Teleport,
};

namespace MoveSpeed {

/// In iso units a second; 0 for a number that is no type.
constexpr float GetRoleMoveSpeed(RoleMoveSpeedType type) {
    constexpr std::array<float, 10> Speeds{2, 1, 4, 3, 2, 1, 4, 3, 2, 99999};
    const auto index = static_cast<std::size_t>(type);
    return index < Speeds.size() ? Speeds[index] : 0;
}

}  // namespace MoveSpeed

}  // namespace Game
