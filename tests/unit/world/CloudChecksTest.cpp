/*
 * Spoils one place in the content per case and expects a problem that names the file and line.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(CloudChecks, RefuseAnAreaWithoutAMask) {
    const std::pair<Edit, const char*> cases[] = {
        {{"Table/Shade.csv", "4060003,3,", "4060003,4,"}, ".*Shade.csv:3: .*no mask 4.*"},
        {{"Table/TaskFeedback.csv", "3020113,,,1,2,", "3020113,,,1,5,"}, ".*TaskFeedback.csv:3: .*no mask 5.*"},
        {{"Prefabs/Cloud/SceneMask.prefab", "<object>", "<object><CloudSort/>"}, ".*SceneMask.prefab:1: .*rename.*"},
    };
    // Each edit gets its own build, so one fault cannot hide another. MatchesRegex compares the
    // whole message, hence the .* at both ends.
    for (const auto& [edit, problem] : cases) {
        EXPECT_THAT(ProblemsAfter({edit}), testing::Contains(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
