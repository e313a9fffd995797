#pragma once

#include <string_view>

#include "core/scenes/SceneController.h"

namespace Game {

/// "Login", "Main" or "Match".
inline bool IsCurrentScene(std::string_view name) {
    const auto scenes = SceneController::Instance();
    return scenes && scenes->Scene() && scenes->Scene()->SceneName == name;
}

}  // namespace Game
