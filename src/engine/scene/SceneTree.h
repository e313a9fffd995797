#pragma once

#include <vector>

#include "engine/base/PerRun.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// The owner of all objects without a parent. It belongs to the run and destroys them at its end. Only the engine's
/// scene code looks at it; the game uses `Scenes`.
struct SceneTree {
    using Family = std::vector<Own<SceneObject>>;

    static SceneTree& Instance() { return PerRun<SceneTree>(); }
    /// For objects that the hooks of older states have made after `OnRunEnding`.
    ~SceneTree() { OnRunEnding(); }
    void OnRunEnding();

    /// Calls `visit` for each object, an object before its children, and goes below those for which it answers true.
    /// It must not run game code.
    template <class Visit>
    static void Walk(const Family& family, Visit&& visit) {
        for (const auto& object : family) {
            if (visit(*object)) Walk(object->OwnedChildren(), visit);
        }
    }

    Family roots;
    Family apart;
};

}  // namespace Engine
