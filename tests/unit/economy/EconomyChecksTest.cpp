/*
 * Checks that the content build refuses table edits that would cheat the player. Each case
 * replaces one piece of text in a shipped table and expects a problem that names the file, the
 * line and the column.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(EconomyChecks, ARowThatWouldCostThePlayerIsRefusedAtItsCell) {
    // An edit should break one rule only. The case for more than four items adds a fifth count
    // along with the fifth item, so the two lists still match in length.
    const std::pair<Edit, const char*> cases[] = {
        {{"Table/Items.csv", "1;1010003;900", "1;1010003"}, "Items.csv:[0-9]+: .*itemParams.*seconds.*"},
        {{"Table/Items.csv", "1;1010002;200", "1;1010002"}, "Items.csv:[0-9]+: .*itemParams.*usable.*"},
        {{"Table/Items.csv", "item_berry,,1,99", "item_berry,,1,0"}, "Items.csv:[0-9]+: .*maxPildNum.*"},
        {{"Table/Shop.csv", ",1,1020004,3,", ",1,1020004,0,"}, "Shop.csv:[0-9]+: .*num.*"},
        {{"Table/Shop.csv", ",1020001;1020005;1020402,1;1;1,", ",,,"}, "Shop.csv:[0-9]+: .*itemId.*"},
        {{"Table/Shop.csv", ",1010002,,300,", ",1010001,,300,"}, "Shop.csv:[0-9]+: .*costType.*"},
        {{"Table/Shop.csv", "×3,1,1020004,3,", "×3,1,1020004;1020402,3;1,"},
         "Shop.csv:[0-9]+: .*itemId.*follow the pack"},
        {{"Table/IAP.csv", ",1010002,3300,", ",,,"}, "IAP.csv:[0-9]+: .*resourceId.*card.*"},
        {{"Table/IAP.csv", "plain,yurbel.gold.3300,", "plain,,"}, "IAP.csv:[0-9]+: .*AndroidKey.*"},
        {{"Table/IAP.csv", "plain,yurbel.gold.3300,", "plain,yurbel.gold.1000,"}, "IAP.csv:[0-9]+: .*AndroidKey.*"},
        {{"Table/IAP.csv", "1;1;1;1,1010002", "1;1;1;1,1010001"}, "IAP.csv:[0-9]+: .*resourceId.*gold.*"},
        {{"Table/IAP.csv", "10031,1;1;1;1", "10031;10001,1;1;1;1;1"}, "IAP.csv:[0-9]+: .*itemId.*four.*"},
        {{"Table/Raffle.csv", "金币,28,", "金币,-1,"}, "Raffle.csv:[0-9]+: .*rate.*negative.*"},
        {{"Table/GoldRaffle.csv", ",3,2,,1010002,400", ",3,2;1,,1010002,400"}, "GoldRaffle.csv:[0-9]+: .*rewardType.*"},
        {{"Table/Roomstore.csv", "1002,", "1102,"}, "Roomstore.csv:[0-9]+: .*1001 and 1002.*"},
        {{"Table/Roomstore.csv", "Swan Boat,1,1", "Swan Boat,4,1"}, "Roomstore.csv:[0-9]+: .*itemType.*"},
        {{"Table/Roomstore.csv", "Lace Fan,2,1", "Lace Fan,2,3"}, "Roomstore.csv:[0-9]+: .*buyType.*"},
        {{"Table/Stuff.csv", "1040005,5,5,600", "1040005,5,0,600"}, "Stuff.csv:[0-9]+: .*config2.*"},
        {{"Table/Stuff.csv", "1040005,5,5,600", "1040005,5,5,0"}, "Stuff.csv:[0-9]+: .*config3.*"},
    };
    for (const auto& [edit, problem] : cases) {
        // ElementsAre with one matcher demands exactly one problem, so a fault reported twice
        // fails too. The pattern has to match the whole message.
        EXPECT_THAT(ProblemsAfter({edit}), testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

TEST(EconomyChecks, ATableWithTooLittleToDrawIsRefused) {
    std::vector<Edit> edits;
    // The six rates add up to 100 and all become 0. The one with the longer pattern has to put
    // back the 2 that it matched.
    for (const char* rate : {",12,", ",30,2", ",8,", ",28,", ",17,", ",5,"}) {
        edits.push_back({"Table/Raffle.csv", rate, rate == std::string(",30,2") ? ",0,2" : ",0,"});
    }
    // Raises the goods from need level 0 to 9, so none is left at level 0. A single rate of 0 or a
    // higher level is no fault in itself, hence just two problems.
    for (const char* good : {"10004", "10009", "10010", "10011", "10012"}) {
        edits.push_back({"Table/Roomstore.csv", good + std::string(",0"), good + std::string(",9")});
    }
    EXPECT_THAT(ProblemsAfter(edits),
                testing::UnorderedElementsAre(testing::HasSubstr("add up to 0"), testing::HasSubstr("need level 0")));
}

}  // namespace
}  // namespace ContentBuild
