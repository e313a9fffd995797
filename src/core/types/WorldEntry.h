#pragma once

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/PerRun.h"

namespace Game {

/// Hands the home world to the player. The characters' controller binds this when it is set up, so it is silent while
/// that is not there. One for the run.
struct WorldEntry {
    static WorldEntry& Instance() { return PerRun<WorldEntry>(); }

    /// Sets the characters' `IsInCharacterScene`.
    Delegate<> enterCharacterScene;
};

}  // namespace Game
