#pragma once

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

/// Story scripts use the numbers.
enum class RoleAndNPCAIMode { Idle, MoveRandom, MoveWithPath, DoRandomAction };

}  // namespace Game
