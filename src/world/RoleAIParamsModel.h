#pragma once

#include <string>

#include "core/types/RoleTypes.h"
#include "engine/base/Math.h"

namespace Game {

/// What a story may say about a character's own life. The characters don't read it: their acts come from the tables.
struct RoleAIParamsModel {
    std::string actionName;
    RoleAndNPCAIMode aiMode = RoleAndNPCAIMode::Idle;
    Engine::Vec3 orginalPosition;  ///< isometric
    float radius = 0;
    float minWaitTime = 0;
    float maxWaitTime = 0;
};

}  // namespace Game
