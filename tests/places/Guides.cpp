/*
 * Makes one place for each road of the tutorial, named after its guide id, which is copied into
 * the function that later plays the game up to that step.
 */
#include <deque>
#include <string>

#include "core/Prelude.h"
#include "support/driver/GuideRoads.h"
#include "support/driver/Place.h"

namespace Game {
namespace {

const std::deque<Place> guides = [] {
    std::deque<Place> places;
    for (const auto& road : Tutorial::Roads()) {
        places.emplace_back("guide-" + std::to_string(road.guideId), "a step of the tutorial",
                            [id = road.guideId] { Tutorial::Reach(id); });
    }
    return places;
}();

}  // namespace
}  // namespace Game
