/*
 * Makes a slip for each row of a table, builds once with all of them, and looks for each slip's
 * complaint among the problems. The work goes in three steps: collect the edits, run ProblemsAfter
 * on the whole list, then search its result for every row. The searches stand apart from one
 * another, so one run shows all the slips that went unnoticed.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

// One build with all the slips. It has no pictures or sounds, so it finds much else missing besides.
TEST(StoryChecks, RefuseEverySlipWithItsFileAndLine) {
    const char* const opening = "Story/StoryData_9000.json";
    const char* const cottage = "Story/StoryData_1011.json";
    // Many of the edits share a file, so a new one must not touch the text that another looks for,
    // nor hide the fault that another makes.
    const struct {
        Edit edit;
        // Only the end of the message. The loop below puts the file and a line number before it.
        const char* problem;
    } cases[] = {
        {{cottage, "\"storyId\": 1011", "\"storyId\": 1012"}, "storyId is not that of its name"},
        {{cottage, "\"type\": 24", "\"type\": 20"}, "unknown kind of command 20"},
        {{cottage, "\"needFlip\"", "\"flip\""}, "unknown key \"flip\""},
        {{cottage, "\"fadeType\": 2", "\"fadeType\": 0"}, "请检查配置"},
        {{cottage, "\"6101101\"", "\"6101199\""}, "no line 6101199"},
        {{cottage, "\"6101151\"", "\"Watch!\""}, "\"Watch!\" is no row.*"},
        {{cottage, "\"roleId\": 5010007", "\"roleId\": 5010077"}, "no role 5010077"},
        {{cottage, "\"spin\"", "\"hammer\""}, "no action \"hammer\""},
        {{cottage, "\"roleAction\": \"cheer\"", "\"roleAction\": \"sleep\""}, "\"sleep\" loops.*"},
        {{cottage, "6052001", "6052099"}, "no facility 6052099"},
        {{cottage, "\"Sparkles\"", "\"Sparks\""}, "no template .*/Sparks.prefab"},
        {{cottage, "story_magic", "magic"}, "no sound .*/StoryEffect/magic.mp3"},
        {{opening, "3020101", "3020199"}, "no task 3020199"},
        {{opening, "bg_gate", "bg_wall"}, "no picture .*/bg_wall.png"},
        {{opening, "item_yurbel", "item_pear"}, "no skeleton .*/item_pear.skel.bytes"},
        {{opening, "JQ_arrival", "JQ_leaving"}, "no film .*/JQ_leaving_Video.mp4"},
        {{opening, "\"effectType\": 2", "\"effectType\": 0"}, "a clearing needs a fog before it"},
        {{opening, "\"6900001\"", "\"\""}, "portraits need a text.*"},
        {{opening, "\"sad_talk\"", "\"sulk\""}, "portrait_gardener has no animation \"sulk\""},
        {{"Story/StoryData_1131.json", "\"index\": 2", "\"index\": 9"}, "no cloud 9"},
        {{"Story/StoryData_3050.json", "4020001", "4020999"}, "no group 4020999"},
        {{"Table/StoryChooseOption.csv", "3,1122", "3,1123"}, "no .*StoryData_1123.json"},
    };
    std::vector<Edit> edits;
    for (const auto& slip : cases) edits.push_back(slip.edit);
    // The list holds other findings too, so it can't be compared as a whole.
    const std::vector<std::string> problems = ProblemsAfter(edits, {"Story/", "UI/Res_StorySkeleton/"});
    for (const auto& [edit, problem] : cases) {
        // Problems name a file without its top folder: Story/StoryData_9000.json is reported as
        // StoryData_9000.json.
        const std::string file = edit.path.substr(edit.path.find('/') + 1);
        // Any line number will do, but the file must be the edited one. The pattern covers the
        // whole message, so a text such as "no cloud 9" must also end it.
        const testing::Matcher<std::string> tells = testing::MatchesRegex(file + ":[0-9]+: .*" + problem);
        // The failure text names the slip, which a bare true or false would not.
        EXPECT_TRUE(std::ranges::any_of(problems, [&](const auto& line) { return tells.Matches(line); })) << problem;
    }
}

}  // namespace
}  // namespace ContentBuild
