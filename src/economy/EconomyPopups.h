#pragma once

namespace Game {

/// Gives the `PopupManager` the makers of the windows for rewards, resources and what the player is short of.
void SupplyEconomyPopups();

}  // namespace Game
