#pragma once

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/PerRun.h"

namespace Game {

/// Hands the home world to the player. Its controllers bind these when they are set up, so each is silent while its
/// controller is not there. One for the run.
struct WorldEntry {
    static WorldEntry& Instance() { return PerRun<WorldEntry>(); }

    /// Clears the camera's `IsLockCamera`.
    Delegate<> unlockCamera;
    /// Sets the characters' `IsInCharacterScene`.
    Delegate<> enterCharacterScene;
};

}  // namespace Game
