#pragma once

#include "core/Prelude.h"
#include "engine/base/Task.h"

namespace Game {

/// Deals the movable pieces anew until the board has a plain move and no match, and lets them glide to their places.
/// When no deal will do, they are made again from the level's layout. Either way it ends in the progress check.
Task RewashCurrentInstanceAsync();

}  // namespace Game
