/*
 * Plays the opening of the game by automatic journeys until the task Naming is finished. The first
 * test notes, frame by frame, which screens and tutorial steps come to the front and compares
 * their order with a fixed list. The second plays on past level 2 with fumbled touches under
 * several seeds, to show that stray taps don't block the way.
 */
#include <gmock/gmock.h>

#include "support/EngineTest.h"
#include "support/driver/Tutorial.h"
#include "support/journey/Journey.h"
#include "support/journey/Sight.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

constexpr int Naming = 3020102;

using FirstMinutes = EngineTest;

TEST_F(FirstMinutes, TheFingerLeadsFromTheOpeningToTheCottageTheFirstLevelAndTheName) {
    std::vector<std::string> road;
    // A screen is noted at its first sighting alone. While the finger is in front, the tutorial's
    // step number stands for it, hence entries such as 9010101.
    const auto note = [&](double) {
        std::string screen = Sight::FrontScreen();
        if (screen == Sight::Finger) screen = std::to_string(Tutorial::Step());
        if (!screen.empty() && std::ranges::count(road, screen) == 0) road.push_back(screen);
    };
    Journey journey({.habits = {.readsStories = true}, .onFrame = note});
    journey.PlayUntil([] { return PlayerTaskInfo::IsTaskFinished(Naming); });

    const std::vector<std::string> sights = {
        "LoginViewMediator", "StoryMediator", "9010101",    "9010102", "BuildingMediator",
        "9010201",           "9010301",       "9010401",    "9010402", "MatchResultMediator",
        "RewardWindow",      "9010501",       "NamedWindow"};
    // Unlisted screens are dropped, but numbers stay, so an unexpected tutorial step fails the
    // comparison.
    std::erase_if(road, [&](const std::string& screen) {
        return !std::isdigit(screen[0]) && std::ranges::count(sights, screen) == 0;
    });
    EXPECT_EQ(road, sights);
    EXPECT_EQ(journey.SoFar().attempts, 1);
    journey.GetPlayer().ReturnToGarden();
    journey.Book().Audit();
}

class FirstMinutesFumbled : public EngineTest, public testing::WithParamInterface<int> {};

TEST_P(FirstMinutesFumbled, StrayAndDoubleTapsAlwaysLeaveAWayOn) {
    Journey journey({.habits = {.seed = std::uint64_t(GetParam()), .fumbles = true}});
    journey.PlayUntil([] { return PlayerTaskInfo::IsTaskFinished(Naming) && PlayerMatchInfo::CurrentLevelId() > 2; });
    journey.GetPlayer().ReturnToGarden();
    TakeMessages("The purchase alert");  // there is no network
}
// Range leaves out its end, so the seeds are 1 to 8.
INSTANTIATE_TEST_SUITE_P(Seeds, FirstMinutesFumbled, testing::Range(1, 9));

}  // namespace
}  // namespace Game
