#pragma once

#include <array>
#include <string_view>

namespace Engine {

enum class Ease {
    Linear,
    SineIn,
    SineOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    QuintIn,
    CircIn,
    BackInOut,
    BackOut,
    SineInOut
};

/// As content files write them, in the order of the enumeration.
inline constexpr std::array<std::string_view, 13> EaseNames = {"Linear",    "SineIn",  "SineOut",  "QuadIn",  "QuadOut",
                                                               "QuadInOut", "CubicIn", "CubicOut", "QuintIn", "CircIn",
                                                               "BackInOut", "BackOut", "SineInOut"};

inline constexpr Ease DefaultEase = Ease::QuadOut;

/// The progress after the share `t` of the time: exactly 0 up to the start and exactly 1 from the end on.
float Eased(Ease ease, float t);

}  // namespace Engine
