#pragma once

#include <string_view>

#include "core/Prelude.h"
#include "engine/services/PlatformServices.h"

namespace Game {

/// Sends the player to the platform's store. It keeps no state.
struct JumpAppstore {
    static bool IsPossible() { return Service<StorePage>().Exists(); }
    /// Always opens the app's own page: an address from a table or the server never decides where the player lands.
    static void JumpAppstoreScenes(std::string_view /*storeAddress*/) { Service<StorePage>().Open(); }
};

}  // namespace Game
