#pragma once

#include "engine/base/HandlerList.h"

namespace Engine {

/// The logical frame of 1/60 s, and the one place where its order is written down.
namespace Frame {

/// Runs one frame; nothing while the app is paused or after it has quit.
void Run();

/// Runs what one frame's length of real time asks for: as many frames as the time scale says.
void RunDue();
/// 1 is normal, 3 lets game time pass three times as fast. It is never below 1.
int TimeScale();
void SetTimeScale(int scale);

/// Called in the last step of every frame, after the hooks of the objects destroyed in it and before a quit.
HandlerList<>& AtEnd();

}  // namespace Frame

}  // namespace Engine
