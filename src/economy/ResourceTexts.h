#pragma once

#include <string>

#include "core/types/ResourceType.h"

namespace Game {

/// In the player's language; empty for an id without a row.
std::string ResourceName(ResourceType type);
/// "Energy received!" in the middle of the screen.
void ShowReceivedTip(ResourceType type);

}  // namespace Game
