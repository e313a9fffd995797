#include "engine/scene/SceneTree.h"

namespace Engine {

void SceneTree::OnRunEnding() {
    // Hooks may make further objects, and nodes come up from their destroyed parents.
    while (!roots.empty() || !apart.empty()) (roots.empty() ? apart : roots).back()->DestroyNow();
}

}  // namespace Engine
