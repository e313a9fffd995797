/*
 * Searches a scene object's tree by name; a miss gives an empty reference and, if asked for, a
 * console error.
 */
#include "core/ui/Extension.h"

#include "engine/base/Console.h"

namespace Game {

Ref<SceneObject> Extension::FindChildByName(const Ref<SceneObject>& parent, std::string_view Name, bool showError) {
    if (!parent) return {};
    const Ref<SceneObject> found = parent->Descendant(Name);
    if (!found && showError) Console::Error("{} Can't find: {}", parent->Name(), Name);
    return found;
}

}  // namespace Game
