#pragma once

#include <cstdint>
#include <string>

namespace Game {

/// The robot plays a random board in a run of its own, without manners: it also moves while the board is busy, tries
/// what is not allowed, uses boosters, buys steps, and leaves at any moment for another board. Whenever the board is
/// quiet an `Inspector` looks at it. The same seed gives the same frames.
///
/// Answers nothing when all went well, else what went wrong in its first line, then the board and every touch.
std::string SoakOneSeed(std::uint64_t seed);

}  // namespace Game
