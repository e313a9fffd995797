/*
 * Lets the garden's characters live on in steps of a quarter second and checks them after each
 * step: where they stand, how near they come to one another, how long they stay busy or idle, and
 * whether an acting one is at its act's spot. Two suites share that loop, Follow. One enters the
 * garden at a given point of progress and, in a restored garden, also compares the acts seen in
 * played_ with those the game draws at random. The other begins wherever a skipped story has left
 * people.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "config/WorldTables.h"
#include "engine/ai/BehaviourTree.h"
#include "engine/base/Random.h"
#include "play/world/CharactersFixture.h"
#include "support/driver/Stories.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/records/FacilityGround.h"
#include "world/characters/RoleAIAction.h"
#include "world/characters/RoleAIState.h"

namespace Game {
namespace {

/// Follows the people of the garden through their own life. Any fault is a failure of the test.
class LongLife : public CharactersFixture {
protected:
    void Follow(double seconds) {
        constexpr double Step = 0.25, LongestWalkOrRest = 150;
        std::map<int, std::pair<bool, double>> changes;
        // Taken once, before the first step, so the walk is checked against the facilities as they
        // stand at the start.
        const auto ground = FacilityGround();
        // A failed ASSERT in ExpectAtSpot returns only from that helper, so the loop has to ask
        // for it here.
        for (double now = 0; now < seconds && !HasFatalFailure(); now += Step) {
            Play::Wait(Step);
            const std::vector<Role> people = Characters().Everybody();
            for (const Role& role : people) {
                SCOPED_TRACE(fmt::format("{} after {} s", role->Owner().Name(), now));
                const BehaviourTree& tree = *role->Owner().Find<BehaviourTree>();
                const bool isBusy = tree.Get(RoleVariable::StartAIFlag) != 0;
                // try_emplace leaves an existing entry alone, so a role's clock starts when it is
                // first seen. If its flag flips at 10.25 and then stays, the limit of 150 is
                // broken at 160.25.
                auto& [wasBusy, since] = changes.try_emplace(role->GetRoleId(), isBusy, now).first->second;
                if (std::exchange(wasBusy, isBusy) != isBusy) since = now;
                ASSERT_LT(now - since, LongestWalkOrRest);
                if (AIStateOf(tree) == RoleAIState::DoAction) ExpectAtSpot(role);
                if (Flies(role)) continue;
                for (const auto& [name, area] : ground) ASSERT_FALSE(area.Contains(PlaceOf(role).XY())) << name;
                for (const Role& other : people) {
                    if (other == role || Flies(other)) continue;
                    ASSERT_GT((PlaceOf(other) - PlaceOf(role)).Length(), 0.3f) << other->Owner().Name();
                }
            }
        }
    }

    std::set<int> played_;

private:
    static bool Flies(const Role& role) { return role->RoleUnitType() == RoleComponent::UnitType::Butterfly; }

    void ExpectAtSpot(const Role& role) {
        const NpcActConfig& act = *role->GetRoleActConfig();
        const Vec3 spot{std::stof(act.actCoordinate[0]), std::stof(act.actCoordinate[1]), 0};
        ASSERT_TRUE(IsAt(role, spot)) << act.comment;
        // An act counts as played only once the role has reached the last state in its list, not
        // on arrival at the spot.
        if (StateOf(role) == act.ActName.back()) played_.insert(act.id);
    }

    static std::map<std::string, Rect> FacilityGround() {
        std::map<std::string, Rect> ground;
        // The guid keeps two facilities of one prefab apart, and the whole key names the culprit
        // when a check fails.
        for (const auto& [guid, facility] : PlayerFacilityInfo::FacilityModelDict()) {
            const auto area = GroundOf(*facility);
            if (area && !facility->IsHide) ground[fmt::format("{} {}", facility->PrefabName, guid)] = *area;
        }
        return ground;
    }
};

class LongLifeAt : public LongLife, public testing::WithParamInterface<int> {};

TEST_P(LongLifeAt, EveryActIsPlayedAtItsSpotAndNobodyIsInTheWay) {
    const bool isRestored =
        GetParam() == Garden::YardRestored || GetParam() == Garden::LakeRestored || GetParam() == Garden::AllRestored;
    Garden::Enter(GetParam());
    Follow(isRestored ? 3600 : 600);

    std::set<int> acts;
    for (const Role& role : Characters().Everybody()) {
        // The draws gather the acts a role can be given. Before a restoration the set stays empty,
        // and the comparison below then holds for whatever was played.
        for (int i = 0; isRestored && i < 200; ++i) acts.insert(RoleAIAction::GetRandomActId(role->GetRoleId()));
    }
    EXPECT_THAT(played_, testing::IsSupersetOf(acts));
}

INSTANTIATE_TEST_SUITE_P(, LongLifeAt,
                         testing::Values(0, 3020103, 3020108, Garden::YardRestored, 3020202, 3020205, 3020208,
                                         Garden::LakeRestored, 3020303, Garden::AllRestored),
                         testing::PrintToStringParamName());

class LongLifeAfter : public LongLife, public testing::WithParamInterface<int> {};

TEST_P(LongLifeAfter, PeopleGoOnFromWhereverASkippedStoryLeavesThem) {
    Stories::EnterAt(GetParam());
    // The wait is derived from the story's id, so a failing case can be repeated.
    Stories::WatchFor(Random(GetParam()).Float(0, 25));
    Stories::Finish();
    // Where a style had to be chosen, the story may go on afterwards and is finished once more.
    if (Stories::ChooseStyle()) Stories::Finish();
    Follow(60);
}

INSTANTIATE_TEST_SUITE_P(, LongLifeAfter, testing::ValuesIn(Stories::All()), testing::PrintToStringParamName());

}  // namespace
}  // namespace Game
