#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(TaskChainChecks, AChainThatWouldStopThePlayerIsRefusedAtItsCell) {
    const std::pair<Edit, const char*> cases[] = {
        {{"Task.csv", ",3020202,,", ",,,"}, "Task.csv:20: .*id.: no task opens it"},
        {{"Task.csv", ",3020108,,", ",3020108;3020111,,"}, "Task.csv:14: .*triggerTaskLst.: 3020111 is opened twice"},
        {{"Task.csv", ",3020206,,,,,1,", ",3020206,,,,,0,"}, "Task.csv:23: .*isChildTask.: 1 is for .*"},
        {{"Task.csv", "0;3020110", "3020110"}, "Task.csv:13: .*childTaskIds.: it begins with 0.*"},
        {{"Task.csv", "facility_lamp_1,2,", "facility_lamp_1,3,"}, "Task.csv:13: .*totalNum.: its progress comes to 2"},
        {{"Task.csv", ",11,20003;2,", ",11,20003;5,"}, "Task.csv:44: .*taskParam.: there are only 4 such pieces"},
        {{"Task.csv", ",10,101;10,", ",10,101;99,"}, "Task.csv:45: .*taskParam.: there are only [0-9]+ such pieces"},
        {{"Task.csv", ",2,0,,,", ",2,,,,"}, "Task.csv:36: .*taskParam.: a task of this type needs one"},
        {{"Task.csv", ",,3050,", ",,,"}, "Task.csv:36: .*plotBeforeId.: without a facility.*"},
        {{"Task.csv", ",1010004,3,", ",1010004,33,"}, "Task.csv:[0-9]+: .*openItemNum.: .* all levels bring [0-9]+"},
        {{"Chapter.csv", ",12,", ",13,"}, "Chapter.csv:2: .*yurbelNum.: its tasks add up to 12 points"},
        {{"Stuff.csv", ",3020401,", ",3020310,"}, "Task.csv:40: .*id.: the last task can't be done.*"},
    };
    for (const auto& [edit, problem] : cases) {
        EXPECT_THAT(ProblemsAfter({{"Table/" + edit.path, edit.from, edit.to}}),
                    testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
