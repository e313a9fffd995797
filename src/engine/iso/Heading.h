#pragma once

#include <cmath>

namespace Engine::Iso {

/// A heading is an angle about the vertical axis. It is shown by one of eight pictures, which count clockwise on
/// screen: 0 looks at the viewer (-30 degrees), 2 to the left, 4 away, 6 to the right.
inline int PictureOf(float heading) {
    const int picture = static_cast<int>(std::lround(std::fmod(heading + 30, 360) / 45));
    return (picture % 8 + 8) % 8;
}

constexpr bool LooksLeft(int picture) {
    return picture >= 1 && picture <= 3;
}

constexpr bool LooksAway(int picture) {
    return picture >= 3 && picture <= 5;
}

}  // namespace Engine::Iso
