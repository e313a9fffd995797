/*
 * Changes one place in Adv.csv per case and expects exactly one problem, naming the line and the
 * column at fault. The cases cover a missing paramId, a missing or altered paramNum and a paramId
 * that is used twice.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(AdChecks, ARowThatCannotBePaidProperlyIsRefusedAtItsCell) {
    const struct {
        const char *from, *to, *problem;
    } cases[] = {
        {"8010002,1,5,1010002,100,", "8010002,1,5,,100,", "Adv.csv:6: .*paramId.*"},
        {"8010002,1,5,1010002,100,", "8010002,1,5,1010002,,", "Adv.csv:6: .*paramNum.*"},
        {"8010001,1,3,0,", "8010001,1,3,1010003,", "Adv.csv:4: .*paramId.*twice"},
        {"1010003;1,", "1,", "Adv.csv:4: .*paramNum.*"},
    };
    for (const auto& [from, to, problem] : cases) {
        EXPECT_THAT(ProblemsAfter({{"Table/Adv.csv", from, to}}), testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
