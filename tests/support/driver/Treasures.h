#pragma once

#include <string_view>
#include <vector>

#include "config/EconomyTables.h"
#include "core/types/ShopTypes.h"

/// The raffles and the room store in places and tests.
namespace Game::Treasures {

/// For this run, every row of the raffle gives what this one does.
void Rig(RaffleType type, RaffleConfig prize, int rate = 1);
/// Puts these rows on the room store's shelves, until its next refresh.
void Offer(const std::vector<int>& ids);
/// Taps a row of a list, and waits for what that opens.
void TapRow(std::string_view list, int index);

}  // namespace Game::Treasures
