#pragma once

namespace Game {

/// The mask that covers the screen between two scenes of a story.
enum class CameraFadeType { None = 0, ExpandFade = 1, LessenFade = 2, TextFade = 3 };

}  // namespace Game
