#pragma once

#include <cstdint>
#include <string>

#include "support/robot/Trial.h"

/// The `Rascal` at large, and what must hold whatever it does: no error line, no balance overdrawn, and whenever it is
/// stopped, closing what is open leads back to a whole HUD whose level button works. In the end the story goes on.
namespace Game::Mischief {

inline constexpr int InputsOfASeed = 1000;

/// Plays the journey up to that level, and fills the folder anew with its saves. No run may be open.
void MakeSaves(const std::string& folder, int level = Trial::CountLevels() + 1);
std::string SaveOf(const std::string& folder, int level);

/// In a run of its own. Odd seeds take the journey's saves in turn, from a new one on: seed 7 that of level 4. Even
/// ones begin at any task, with money to spend. Two in four have a server. The same seed and saves give the same
/// frames.
///
/// Answers nothing when all went well, else what went wrong in its first line, then the last inputs. With a path for
/// the picture of a fault, every input is printed as it is made instead.
std::string PlaySeed(std::uint64_t seed, const std::string& saves, const std::string& picture = {});

}  // namespace Game::Mischief
