/*
 * Feeds single faulty edits of the content tables to the checks and expects a message that names
 * the file, the row and the fault. ProblemsAfter takes the edits and returns the problems found.
 * Contains lets other problems stand beside the expected one, while MatchesRegex must match a
 * whole message, so the patterns have .* wherever the wording is left open.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

using testing::Contains;
using testing::MatchesRegex;

TEST(WardrobeChecks, RefuseRowsThatTheWardrobeCouldNotKeep) {
    const char* const clothes = "Table/Clothes.csv";
    // The row number stays open because edits in several tables share this pattern. Even when the
    // edit is in a shop or raffle table, the fault is reported at the piece's row in Clothes.csv.
    const char* const notOffered = "Clothes.csv:[0-9]+: .*geType.*does not offer the piece";
    const struct {
        Edit edit;
        const char* problem;
    } cases[] = {
        {{clothes, "Lace Fan,6,", "Lace Fan,7,"}, "Clothes.csv:17: .*type.*from 1 to 6"},
        {{clothes, "Lace Fan,6,1,", "Lace Fan,6,9,"}, "Clothes.csv:17: .*geType.*from 1 to 8"},
        {{clothes, ",tea_hand,", ",rain_hand,"}, "Clothes.csv:17: .*an earlier row has this skin"},
        {{clothes, "Dress,2,4,", "Dress,1,4,"}, "Clothes.csv:4: .*two pieces in this slot"},
        {{clothes, "Braid,1,4,", "Braid,1,2,"}, "Clothes.csv:3: .*wears 10001.*"},
        {{clothes, "Bob,1,5,7,", "Bob,1,5,8,"}, notOffered},
        {{"Table/Roomstore.csv", ",10013,", ",10012,"}, notOffered},
        {{"Table/Raffle.csv", "10019;", ""}, notOffered},
        {{"Table/GoldRaffle.csv", "10023;", ""}, notOffered},
        {{"Table/IAP.csv", "10028;", "10029;"}, notOffered},
        {{"Table/Roomstore.csv", ",10028,24", ",10029,24"}, "Clothes.csv:[0-9]+: .*can be missed for good"},
        {{"Table/Roomstore.csv", ",10033,40", ",10033,999"}, "Clothes.csv:[0-9]+: .*can be missed for good"},
        {{"Table/Brand.csv", ",10037", ",0"}, notOffered},
        {{"Table/Brand.csv", ";brand_dew_back", ""}, "Brand.csv:3: .*six banners"},
        {{"Table/Brand.csv", "\n30004,", "\n30005,五,Five,20001,1,a;b;c;d;e;f,0\n30004,"}, "Brand.csv:6: .*four tabs"},
        {{"Table/Task.csv", ",5,2;5010004,", ",5,3;5010004,"}, "Task.csv:[0-9]+: .*0 names the heroine.*"},
    };
    for (const auto& [edit, problem] : cases) {
        EXPECT_THAT(ProblemsAfter({edit}), Contains(MatchesRegex(problem))) << edit.path << " " << edit.to;
    }
}

TEST(WardrobeChecks, RefuseASkinThatTheHeroineLacks) {
    const auto problems = ProblemsAfter({{"Table/Clothes.csv", ",tea_hand,", ",tea_cup,"}},
                                        {"Characters/Hostess/", "Prefabs/Furnish/nvzhu"});
    // The dots round tea_cup stand for whichever quotation marks the message uses.
    EXPECT_THAT(problems, Contains(MatchesRegex("Clothes.csv:17: .*has no skin .tea_cup.")));
}

}  // namespace
}  // namespace ContentBuild
