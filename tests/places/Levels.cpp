/*
 * Builds one place for each level from 1 to LEVEL_COUNT during static initialisation, each
 * stopping at the untouched board.
 */
#include <deque>
#include <string>

#include "support/driver/Place.h"
#include "support/driver/Travel.h"
#include "support/robot/Trial.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

// A deque never moves its elements while it grows at the end, so each Place keeps its address.
const std::deque<Place> levels = [] {
    std::deque<Place> places;
    for (int level = 1; level <= LEVEL_COUNT; ++level) {
        // The level is captured by value because the loop variable is gone by the time a place is
        // visited.
        places.emplace_back("level-" + std::to_string(level), "the board before the first move", [level] {
            Trial::StartGame();
            PlayerMatchInfo::SetCurrentLevelIDByGM(level);
            Travel::ToMatch();
            Play::Wait(1);
        });
    }
    return places;
}();

}  // namespace
}  // namespace Game
