#pragma once

#include <span>
#include <string_view>

namespace Game {

/// What a blast reaches, as a picture round its centre. Digits are the rings that it destroys, in their order. Letters
/// are the outer ring, whose pieces are only knocked back: 'o' straight, 't' tilted a little and 'T' more.
using BlastArea = std::span<const std::string_view>;

// clang-format off
inline constexpr std::string_view CrossArea[] = {
    "..o..",
    ".o1o.",
    "o1.1o",
    ".o1o.",
    "..o..",
};

inline constexpr std::string_view LanternArea[] = {
    "111",
    "1.1",
    "111",
};

inline constexpr std::string_view BigArea[] = {
    "..tot..",
    ".T222T.",
    "t22122t",
    "o21112o",
    "t22122t",
    ".T222T.",
    "..tot..",
};

inline constexpr std::string_view YurbelArea[] = {
    "..ooooo..",
    ".oo333oo.",
    "oo33233oo",
    "o3321233o",
    "o3211123o",
    "o3321233o",
    "oo33233oo",
    ".oo333oo.",
    "..ooooo..",
};

inline constexpr std::string_view BigAndBigArea[] = {
    "....tot....",
    "...T444T...",
    "..T43334T..",
    ".T4322234T.",
    "t432212234t",
    "o4321.1234o",
    "t432212234t",
    ".T4322234T.",
    "..T43334T..",
    "...T444T...",
    "....tot....",
};
// clang-format on

}  // namespace Game
