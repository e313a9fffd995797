#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Game {
class Player;
}

/// What a player wants. Whether a goal is due is read from the game each time, so none is ever half done.
namespace Game::Goals {

/// What to do when that screen is in front.
struct Stop {
    Stop(std::string_view itsScreen, std::function<void(Player&)> action) : screen(itsScreen), act(std::move(action)) {}
    /// Taps the button.
    Stop(std::string_view itsScreen, const char* button);

    std::string_view screen;
    std::function<void(Player&)> act;
};

struct Goal {
    std::string_view name;
    std::function<bool(const Player&)> isDue;
    std::vector<Stop> stops;
};

/// None when the game has been played through.
const Goal* FirstDue(const Player& player);

/// What a player with nothing left to do has not done, which would be a fault of the game or of a goal.
std::optional<std::string> Missed(const Player& player);

/// Those that the story can do without, in their order.
std::span<const Goal> Errands();
/// For the side tasks that are left when tasks and levels have ended.
std::span<const Goal> LastErrands();

/// Furnishing, as long as that task is open and the next piece can be paid.
Goal Furnish(int taskId);
inline constexpr int FirstFurniture = 3020106, LivingRoom = 3020902, TeaParty = 3020901;

}  // namespace Game::Goals
