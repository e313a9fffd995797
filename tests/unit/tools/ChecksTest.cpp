#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(Checks, RefuseRowsThatTheGameCouldNotPlayWith) {
    const char* const world = "Data/World/worldFacilityData.json";
    const struct {
        Edit edit;
        const char* problem;
    } cases[] = {
        {{"Table/Stuff.csv", "\n1040001,", "\n1040999,"}, "Stuff.csv:1: there is no row 1040001, which src/.* names"},
        {{"Table/ClientString.csv", "\n7010181,", "\n#"}, "ClientString.csv:1: there is no row 7010181, which .*"},
        {{"Table/Roomtask.csv", "levels,1,", "levels,99,"}, "Roomtask.csv:3: .*taskType.: the kinds run from 1 to 5"},
        {{"Table/FacilityChange.csv", ",6060100,", ",6060100;6,"},
         "FacilityChange.csv:3: .* there is no facility 6 in .*"},
        {{"Table/FacilityChange.csv", ",6060100,", ",6060110,"}, ".*:3: .* belongs to the option 4030011"},
        {{world, "4030010, \"IsHide\": false", "4030010, \"IsHide\": true"}, ".*:3: .* is hidden, so no save keeps it"},
        {{world, "\"GUID\": 6052002", "\"GUID\": true"}, "worldFacilityData.json:32: .*GUID: an integer is expected"},
    };
    for (const auto& [edit, problem] : cases) {
        EXPECT_THAT(ProblemsAfter({edit}), testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
