#pragma once

#include <string>

namespace Game {

/// For a panel that is being opened. The first time ever, this is saved and the tutorial that the Guide table has for
/// the panel begins. Answers whether one did.
bool CheckOpenBeginnerTutorial(const std::string& panelName);

}  // namespace Game
