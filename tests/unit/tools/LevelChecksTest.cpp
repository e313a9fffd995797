/*
 * Spoils match levels and expects one complaint per case. The fault is reported where it hurts,
 * which need not be the edited file: two cases change or name a level and expect the complaint in
 * Stuff.csv or Guide.csv.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(LevelChecks, RefuseLevelsThatCouldNotBeWonOrWouldLookWrong) {
    const char* const toadstool = "Data/Match/Level100002.json";
    const struct {
        // A list, because one fault can take several edits. The first case turns the 2s of three
        // rows into 1s before the level counts as having no birth cell.
        std::vector<Edit> edits;
        const char* problem;
    } cases[] = {
        {{{toadstool, "0, 2, 2, 2, 0", "0, 1, 1, 1, 0"},
          {toadstool, "2, 2, 1, 1, 1, 2, 2", "1, 1, 1, 1, 1, 1, 1"},
          {toadstool, "2, 1, 1, 1, 1, 1, 1, 1, 2", "1, 1, 1, 1, 1, 1, 1, 1, 1"}},
         "Level100002.json:7: .*no birth cell"},
        {{{toadstool, "0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0, 0", "0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1"}},
         "Level100002.json:7: .*off centre.*"},
        {{{toadstool, "\"6010008\": 12", "\"6010006\": 12"}}, "Level100002.json:30: .*asked for, but 0 can be.*"},
        {{{toadstool, "0, 2, 4, 1, 0", "0, 33, 4, 1, 0"}}, "Level100002.json:7: .*the dolls have no exit"},
        {{{toadstool, "\"Blue\": 10, \"Green\": 10, \"Red\": 12, \"Yellow\": 10", "\"Red\": 12"}},
         "Level100002.json:31: .*three colours"},
        {{{toadstool, "Dict\": {}", "Dict\": {\"77\": 1}"}}, "Level100002.json:29: .*is no reward"},
        {{{"Data/Match/Level100040.json"}}, "Stuff.csv:.*there is no .*Level100040.json"},
        {{{toadstool, "5, 4, 1, 4, 4", "5, 2, 1, 2, 4"}}, "Guide.csv:.*do not offer this move"},
    };
    for (const auto& [edits, problem] : cases) {
        // One match for the whole list, so the edits of a case must not bring a second complaint.
        EXPECT_THAT(ProblemsAfter(edits), testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
