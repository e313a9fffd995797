#include <gmock/gmock.h>

#include "config/WorldTables.h"
#include "support/EngineTest.h"
#include "support/journey/Journey.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/StillToCome.h"

namespace Game {
namespace {

using namespace testing;

struct Variant {
    const char* name;
    Habits habits;
    Interruptions::When interruptions = Interruptions::When::Never;
};

class LongChain : public EngineTest, public WithParamInterface<Variant> {};

// The journey's audits hold every box, gift and style against the balances, so none is paid twice or not at all.
// It also sees to it that both areas are celebrated, and that the garden's buttons work at the end.
TEST_P(LongChain, SpendsEveryYurbelAndRestoresTheWholeGarden) {
    Habits habits = GetParam().habits;
    habits.isHandedYurbels = true;
    habits.runsErrands = false;
    Journey journey({.habits = habits, .interruptions = GetParam().interruptions});
    journey.PlayToEnd();

    EXPECT_EQ(journey.SoFar().yurbels.came, journey.SoFar().yurbels.went);
    EXPECT_EQ(StillToCome::Yurbels(), 0);
    for (const auto& [id, group] : FacilityGroupCfgManager::Instance().TableDataDict()) {
        EXPECT_TRUE(PlayerBuildingInfo::HadBought(PlayerFacilityInfo::GetFacilityCurrentOptionID(id))) << id;
    }
    const std::vector<int>& finished = PlayerTaskInfo::FinishedTaskIdList();
    EXPECT_EQ(std::ranges::find(finished, 3020307) < std::ranges::find(finished, 3020302), habits.goesBackwards);
    if (GetParam().interruptions != Interruptions::When::Never) EXPECT_GT(journey.SoFar().restarts, 50);
}

INSTANTIATE_TEST_SUITE_P(Whole, LongChain,
                         Values(Variant{"BeesFirstAndFlowers", {.seed = 1, .thanks = 0}},
                                Variant{"WindmillFirstAndAPicnic", {.seed = 2, .goesBackwards = true, .thanks = 1}},
                                Variant{"BoxesLeftAndAHammer", {.seed = 3, .leavesBoxes = true, .thanks = 2}},
                                Variant{"CancelsAndRestarts",
                                        {.seed = 4, .cancelsStyles = true, .thanks = 2},
                                        Interruptions::When::EveryTaskAndStory}),
                         [](const auto& variant) { return variant.param.name; });

}  // namespace
}  // namespace Game
