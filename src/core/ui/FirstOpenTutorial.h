#pragma once

#include <string>

namespace Game {

/// The first time that a panel of this name is opened, starts the tutorial that the Guide table has for it, if any.
void CheckOpenBeginnerTutorial(const std::string& panelName);

}  // namespace Game
