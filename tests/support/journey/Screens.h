#pragma once

#include <string_view>
#include <vector>

namespace Game {
class Player;
}

/// Every panel and window of the game, with what a player does there when no goal says otherwise.
namespace Game::Screens {

std::vector<std::string_view> Names();
/// Throws for one that the table lacks.
int IndexOf(std::string_view screen);
/// One touch towards the garden, or none where the screen goes by itself.
void Handle(std::string_view screen, Player& player);

}  // namespace Game::Screens
