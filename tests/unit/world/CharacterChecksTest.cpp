/*
 * Breaks the content in seven places at once, builds it, and expects the checks on characters and
 * their ways to report the faults. Each edit names a file, a text in it and the replacement, so
 * rewording those files means adapting the edits here as well.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

using testing::ContainsRegex;

// One build for all faults: it has to draw the figures.
TEST(CharacterChecks, MissingStatesAndBrokenWaysAreRefusedWithFileAndLine) {
    const std::string ways = "Prefabs/RoleModule/AIPathRoot.prefab";
    const auto problems = ProblemsAfter(
        {
            {"Table/Role.csv", "idle;walk;flap;peck", "idle;walk;flap;peck;juggle"},
            {"Table/NpcAct.csv", "roll;sleep", "roll;snore"},
            {"Prefabs/RoleAndNPC/role_hazel.prefab", "loops=\"sit\"", ""},
            {"Table/NpcAct.csv", "-25.8;27;0", "-15.8;27;0"},
            {ways, "North FairyAtTree", "FairyAtTree Nowhere"},
            {ways, "Cottage RowanAtSwing", "Cottage RowanAtSwing GardenerAtTree"},
            {"Story/StoryData_3100.json", "\"x\": -31.2, \"y\": 35.7", "\"x\": -31.2, \"y\": 36.7"},
        },
        {"Prefabs/RoleModule/", "Prefabs/RoleAndNPC/", "Characters/", "Story/StoryData_3100"});
    // Order does not matter and further problems are allowed, since one edit can upset several
    // rows. The tables are matched by exact line, so a row inserted above one of these shifts the
    // expected number; for the prefab and the story any line will do.
    EXPECT_THAT(problems, testing::IsSupersetOf({
                              ContainsRegex("Role.csv:4: .*role_pigeon.*\"juggle\""),
                              ContainsRegex("NpcAct.csv:13: .*role_panda.*\"snore\""),
                              ContainsRegex("Role.csv:6: .*\"sit\" does not loop"),
                              ContainsRegex("NpcAct.csv:19: .*no way of RoleRP"),
                              ContainsRegex("NpcAct.csv:23: .*no way of RoleRP"),
                              ContainsRegex("AIPathRoot.prefab:[0-9]+: .*\"Nowhere\""),
                              ContainsRegex("AIPathRoot.prefab:[0-9]+: .*through the facility .*cottage"),
                              ContainsRegex("StoryData_3100.json:[0-9]+: .*through the facility .*yurbeltree"),
                          }));
}

}  // namespace
}  // namespace ContentBuild
