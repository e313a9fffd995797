#pragma once

#include "engine/render/Pixels.h"

/// One buffer for each thread, through which textures pass on their way to the driver. Fresh memory from the system
/// takes longer than the unpacking itself.
namespace Engine::SparePixels {

/// With whatever the last user has left in them.
Pixels Take(int width, int height);
/// Keeps the larger of the two buffers, up to the size of a usual page.
void Give(Pixels pixels);

}  // namespace Engine::SparePixels
