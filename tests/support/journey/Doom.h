#pragma once

#include "engine/base/Random.h"
#include "engine/base/Scope.h"

namespace Game {

/// Ends its own process with SIGKILL where a kill does most harm: between two frames, inside a frame between a price
/// and what it buys, or between two steps of writing a save. Each place is found without a clock, so a seed finds it
/// again. A process has one.
class Doom {
public:
    /// Now, or at the next place of the kind that it draws. Later calls change nothing.
    void Seal(Engine::Random& random);
    /// After each frame. Returns when the frame's save is on the disk, unless the kill falls into it.
    void AwaitSave();

private:
    bool isSealed_ = false;
    Engine::Scope scope_;
};

}  // namespace Game
