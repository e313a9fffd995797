#pragma once

#include <string_view>

#include "core/Prelude.h"
#include "engine/scene/SceneObject.h"

namespace Game {

/// Finds the children of scene objects. A missing parent has none.
struct Extension {
    /// The parent itself, else the first match depth first.
    static Ref<SceneObject> FindChildByName(const Ref<SceneObject>& parent, std::string_view Name,
                                            bool showError = false);
};

}  // namespace Game
