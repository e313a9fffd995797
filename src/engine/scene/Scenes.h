#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Operation.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// The scene as a whole: which one is loaded, and what is in it. The scene "Main" is authored in
/// `Assets/Scenes/Main.scene`.
namespace Scenes {

/// Loads in the background. In the last step of a later frame all objects but the survivors are destroyed and the new
/// ones created; then the answer is `true`. It is `false`, with a console line, when the scene can't be read or another
/// one is being loaded; the old scene then stays. Silencing the operation does not stop the load.
Operation<bool> Load(std::string name);
/// The same inside the call, for the first scene.
bool LoadNow(std::string name);
bool IsLoading();
/// Empty before the first load.
const std::string& ActiveName();

// These find active objects only, depth first, those shown in the UI included.

/// By name anywhere, or with "Map/MediumShot" by path from the scene root.
Ref<SceneObject> Find(std::string_view nameOrPath);
Ref<SceneObject> FindByTag(std::string_view tag);

/// All objects with their placements and components, for the state dump.
void Dump(std::string& out);

/// For the frame loop: a scene that has been read takes over.
void TakeOver();

}  // namespace Scenes

}  // namespace Engine
