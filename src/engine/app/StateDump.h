#pragma once

#include <string>

namespace Engine {

/// The whole state of the run as text: scene and UI objects, tweens, tasks and both random streams. With the virtual
/// clock and without a network, the same seed and the same input at the same frames give the same bytes.
std::string DumpState();

}  // namespace Engine
