#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(EconomyChecks, ARowThatWouldCostThePlayerIsRefusedAtItsCell) {
    const std::pair<Edit, const char*> cases[] = {
        {{"Table/Items.csv", "1;1010003;900", "1;1010003"}, "Items.csv:[0-9]+: .*itemParams.*seconds.*"},
        {{"Table/Items.csv", "1;1010002;200", "1;1010002"}, "Items.csv:[0-9]+: .*itemParams.*usable.*"},
        {{"Table/Items.csv", "item_berry,,1,99", "item_berry,,1,0"}, "Items.csv:[0-9]+: .*maxPildNum.*"},
        {{"Table/Shop.csv", ",1,1020004,3,", ",1,1020004,0,"}, "Shop.csv:[0-9]+: .*num.*"},
        {{"Table/Stuff.csv", "1040005,5,5,1200", "1040005,5,0,1200"}, "Stuff.csv:[0-9]+: .*config2.*"},
        {{"Table/Stuff.csv", "1040005,5,5,1200", "1040005,5,5,0"}, "Stuff.csv:[0-9]+: .*config3.*"},
    };
    for (const auto& [edit, problem] : cases) {
        EXPECT_THAT(ProblemsAfter({edit}), testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
