#pragma once

#include "engine/base/HandlerList.h"

namespace Engine {

/// The logical frame of 1/60 s, and the one place where its order is written down.
namespace Frame {

/// Runs one frame; nothing while the app is paused or after it has quit.
void Run();

/// Called in the last step of every frame, after the hooks of the objects destroyed in it and before a quit.
HandlerList<>& AtEnd();

}  // namespace Frame

}  // namespace Engine
