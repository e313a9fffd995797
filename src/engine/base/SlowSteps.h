#pragma once

#include <cstdint>

#include "engine/base/Math.h"

/// Whoever breathes or sways moves by a tenth of a pixel a frame, and would have all that lies round it drawn anew. So
/// what is slow moves in fewer frames, and in the same ones as all others: every second, fourth or eighth.
namespace Engine::SlowSteps {

inline constexpr int LongestPause = 8;

/// The last frame, up to this one, in which all that moves every so many frames does so.
constexpr std::int64_t LastStep(std::int64_t frame, int pause) {
    return frame - (frame % pause + pause) % pause;
}

/// How many frames lie between the steps of something that moves so many pixels in the longest pause. The rarer they
/// are, the finer they must be.
int PauseFor(float pixels);

/// How far a picture seems to move when these maps and tints show its area one after the other. One that is enlarged is
/// soft, and seems to move less; another tint counts like a way.
float WayBetween(const Affine& from, const Affine& to, const Rect& area);
float WayBetween(Color from, Color to);

}  // namespace Engine::SlowSteps
