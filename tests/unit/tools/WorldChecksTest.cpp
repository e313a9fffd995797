/*
 * Breaks the links between options and facilities one edit at a time, in the table or in the world
 * data, and expects exactly one problem for each edit.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(WorldChecks, AnOptionAndItsFacilitiesNameEachOther) {
    const char* const world = "Data/World/worldFacilityData.json";
    const struct {
        Edit edit;
        const char* problem;
    } cases[] = {
        {{"Table/FacilityChange.csv", ",6060100,", ",6060100;6,"},
         "FacilityChange.csv:3: .* there is no facility 6 in .*"},
        {{"Table/FacilityChange.csv", ",6060100,", ",6060110,"}, ".*:3: .* belongs to the option 4030011"},
        {{world, "4030010, \"IsHide\": false", "4030010, \"IsHide\": true"}, ".*:3: .* is hidden, so no save keeps it"},
        {{world, "\"GUID\": 6052002", "\"GUID\": true"}, "worldFacilityData.json:32: .*GUID: an integer is expected"},
    };
    for (const auto& [edit, problem] : cases) {
        // ElementsAre with a single matcher also fails on a second message, so one broken link
        // must not be reported twice.
        EXPECT_THAT(ProblemsAfter({edit}), testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
