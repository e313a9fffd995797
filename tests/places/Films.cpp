/*
 * Runs the story's film and night commands ahead of a line of talk in the fully restored garden,
 * each stopped after a time of its own to catch a chosen moment.
 */
#include "support/driver/Garden.h"
#include "support/driver/Place.h"
#include "support/driver/Talk.h"

namespace Game {
namespace {

void Watch(std::shared_ptr<StoryConfig> command, double seconds) {
    Garden::Enter(Garden::AllRestored);
    Play::Wait(2);  // until the login's tip has gone
    Talk::Begin(Talk::BeforeALine({std::move(command)}, 7));
    Play::Wait(seconds);
}

const Place film("story-film", "the film of the arrival, one second in",
                 [] { Watch(Talk::Film("JQ_arrival_Video"), 1.1); });
const Place night("story-night", "the night, at the beginning of its film", [] { Watch(Talk::Night(), 2); });

}  // namespace
}  // namespace Game
