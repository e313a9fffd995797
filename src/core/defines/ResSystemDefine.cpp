/*
 * Takes the bundle folder from the engine at each call.
 */
#include "core/defines/ResSystemDefine.h"

#include "engine/io/Folders.h"

namespace Game {

std::string ResSystemDefine::BUNDLE_TARGET_PATH() {
    return Engine::Folders::Content();
}

}  // namespace Game
