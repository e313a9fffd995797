/*
 * Changes one passage of the guide table per case and expects a complaint about the step that can
 * no longer be done. For example, a hole moved from 3;4 to 9;4 lies off the board.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(GuideChecks, RefuseStepsThatCouldNeverBeCompleted) {
    const struct {
        const char *before, *after, *problem;
    } cases[] = {
        {"3;5;4;5,", "3;5;4,", "Guide.csv:.*two rows and columns"},
        {"hole_cells_2x3,3;4,", "hole_cells_2x3,9;4,", "Guide.csv:.*off the board"},
        {"3;5;4;5,,4,", "3;5;4;5,,5,", "Guide.csv:.*needs a hole there"},
        {"MemoriesMediator,,,0,,,3,", "MemoriesMediator,,,0,,,5,", "Guide.csv:.*only the kinds 1 to 3.*"},
        {"MainViewMediator;m_levelBtn", "m_levelBtn", "Guide.csv:.*a panel and a widget.*"},
        {",2,2;8,2,", ",2,2;37,2,", "Guide.csv:.*two fields of the nursery"},
        {",1,4;4,", ",1,4;3,", "Guide.csv:.*do not offer this move"},
    };
    for (const auto& [before, after, problem] : cases) {
        // Other complaints may stand beside the expected one, since Contains asks only for one
        // that matches as a whole.
        EXPECT_THAT(ProblemsAfter({{"Table/Guide.csv", before, after}}),
                    testing::Contains(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
