/*
 * Spoils the content in one place per case and expects a single complaint that names the file and
 * line. A row of the table pairs an edit with a pattern, and the loop hands the edit to
 * ProblemsAfter on its own, so no case sees the slip of another.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(Checks, RefuseRowsThatTheGameCouldNotPlayWith) {
    const char* const world = "Data/World/worldFacilityData.json";
    const struct {
        // Path, text to find and text to put there. A leading line break ties the text to the
        // start of a row. The last case gives a path alone and expects that file to be missing.
        Edit edit;
        // The pattern must cover the whole message, so one that leaves its end open closes with a
        // wildcard.
        const char* problem;
    } cases[] = {
        {{"Table/Stuff.csv", "\n1040001,", "\n1040999,"}, "Stuff.csv:1: there is no row 1040001, which src/.* names"},
        {{"Table/ClientString.csv", "\n7010181,", "\n#"}, "ClientString.csv:1: there is no row 7010181, which .*"},
        {{"Table/Task.csv", ",5,0,", ",0,0,"}, "Task.csv:6: .*taskType.: the kinds run from 1 to 11"},
        {{"Table/Roomtask.csv", "levels,1,", "levels,99,"}, "Roomtask.csv:3: .*taskType.: the kinds run from 1 to 5"},
        {{"Table/Roomtask.csv", ",2,1,30", ",2,2,30"}, "Roomtask.csv:3: .*rewardType.: only 1.*"},
        {{"Table/StoryChooseOption.csv", "1010002,100,", "1010002,lots,"}, ".*Option.csv:3: .*Param2.: an amount.*"},
        {{"Table/StoryChooseOption.csv", "1,100\"", "1,\""}, ".*Option.csv:3: .*Result2.: a result.*"},
        {{"Table/FacilityChange.csv", ",6060100,", ",6060100;6,"},
         "FacilityChange.csv:3: .* there is no facility 6 in .*"},
        {{"Table/FacilityChange.csv", ",6060100,", ",6060110,"}, ".*:3: .* belongs to the option 4030011"},
        {{world, "4030010, \"IsHide\": false", "4030010, \"IsHide\": true"}, ".*:3: .* is hidden, so no save keeps it"},
        {{world, "\"GUID\": 6052002", "\"GUID\": true"}, "worldFacilityData.json:32: .*GUID: an integer is expected"},
        {{world, "\"GUID\": 6052002", "\"GUID\": 6052001"}, ".*json:32: an earlier record has this GUID"},
        {{world, "CJ_1_picnic", "CJ_8_picnic"}, ".*json:32: the name .CJ_8_picnic. holds none of CJ_0 to CJ_7"},
        {{world, "\"FacilityRotation\": [0, 0, 0]", "\"FacilityRotation\": [0, 0]"},
         ".*json:3: FacilityRotation needs three numbers"},
        {{"Prefabs/Facility/CJ_1_picnic.prefab"}, ".*json:32: there is no template .*/CJ_1_picnic.prefab"},
    };
    for (const auto& [edit, problem] : cases) {
        // A second complaint that merely follows from the first would fail the case too.
        EXPECT_THAT(ProblemsAfter({edit}), testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
