#pragma once

#include "engine/base/HandlerList.h"

namespace Engine {

/// Pause, resume and quit. The window reports them between frames; tests call the same functions.
namespace Lifecycle {

/// Hears `true` at once on a pause, and `false` before the first step of the frame that follows it.
HandlerList<bool>& OnPause();
/// Hears once, in the last step of the last frame.
HandlerList<>& OnQuit();

void Pause();
void Resume();
/// Also ends a pause.
void RequestQuit();

/// No frame runs while this is true.
bool IsPaused();
bool HasQuit();

// For the frame loop.
void AnnounceResume();
void AnnounceQuit();

}  // namespace Lifecycle

}  // namespace Engine
