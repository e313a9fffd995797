/*
 * Breaks the chain in which tasks open one another and checks which cell is blamed. The first test
 * makes one slip per case, mostly in the task table, and expects one complaint. The second cuts
 * the link to one task in several ways and compares the complete list, because the point is which
 * rows are named and which are not.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(TaskChainChecks, AChainThatWouldStopThePlayerIsRefusedAtItsCell) {
    // The heading behind the row makes this text fit the last task alone. The final case uses it
    // to open a new task from there and to put that task's row behind it.
    const std::string end = ",0,0,,,,,,0,0\n# Side tasks";  // of the last task
    // Only the first tasks keep their lines when others are added.
    const std::pair<Edit, const char*> cases[] = {
        {{"Task.csv", ",3020102;3020901,", ",3020901,"}, "Task.csv:6: .*id.: no task opens it"},
        {{"Task.csv", ",3020102;", ",3020103;3020102;"}, "Task.csv:[0-9]+: .*triggerTaskLst.: 3020103 is opened twice"},
        {{"Task.csv", ",1020,,,,0,1", ",1020,,,,1,1"}, "Task.csv:6: .*isChildTask.: 1 is for .*"},
        {{"Task.csv", "0;3020110", "3020110"}, "Task.csv:[0-9]+: .*childTaskIds.: it begins with 0.*"},
        {{"Task.csv", "facility_lamp_1,2,", "facility_lamp_1,3,"},
         "Task.csv:[0-9]+: .*totalNum.: its progress comes to 2"},
        {{"Task.csv", ",11,20003;2,", ",11,20003;5,"}, "Task.csv:[0-9]+: .*taskParam.: there are only 4 such pieces"},
        {{"Task.csv", ",10,101;", ",10,101;99"}, "Task.csv:[0-9]+: .*taskParam.: there are only [0-9]+ such pieces"},
        {{"Task.csv", ",2,0,,,", ",2,,,,"}, "Task.csv:[0-9]+: .*taskParam.: a task of this type needs one"},
        {{"Task.csv", ",3050,,,,", ",,,,,"}, "Task.csv:[0-9]+: .*plotBeforeId.: without a facility.*"},
        {{"Task.csv", ",1010004,3,", ",1010004,33,"}, "Task.csv:[0-9]+: .*openItemNum.: .* all levels bring [0-9]+"},
        {{"Chapter.csv", "cottage.,1", "cottage.,9"}, "Chapter.csv:2: .*yurbelNum.: its tasks add up to [0-9]+ points"},
        {{"Task.csv", end, ",0,0,3029999,,,,,0,0\n3029999,3,,,6,,,,task_talk,0,1010004" + end},
         "Task.csv:[0-9]+: .*id.: the last task.* can't be done.*"},
    };
    for (const auto& [edit, problem] : cases) {
        // The cases leave out the folder, so it is put before the path here.
        EXPECT_THAT(ProblemsAfter({{"Table/" + edit.path, edit.from, edit.to}}),
                    testing::ElementsAre(testing::MatchesRegex(problem)));
    }
}

TEST(TaskChainChecks, ALostTaskIsBlamedWhereItsWayBegins) {
    const Edit unhooked{"Table/Task.csv", "3020103,1020", ",1020"};  // line 6 no longer opens line 7
    const std::string below = "\n3020104,1,", added = "\n3029999,3,,,6,,,,task_talk,0,1010004,0,0,3020103,,,,,0,0";
    const std::string lost = "no task opens it", loop = "only tasks that follow it open it";
    const std::pair<std::vector<Edit>, std::vector<std::string>> cases[] = {
        {{unhooked, {"Table/Task.csv", below, added + below}}, {"Task.csv:8: column 1 (id): " + lost}},
        {{unhooked, {"Table/Task.csv", ",3020105,", ",3020103;3020105,"}}, {"Task.csv:7: column 1 (id): " + loop}},
        {{unhooked, {"Table/Task.csv", ",3020102;3020901,", ",3020901,"}},
         {"Task.csv:6: column 1 (id): " + lost, "Task.csv:7: column 1 (id): " + lost}},
    };
    // Equality also fixes the order and rules out complaints about the tasks that follow a lost
    // one.
    for (const auto& [edits, problems] : cases) EXPECT_EQ(ProblemsAfter(edits), problems);
}

}  // namespace
}  // namespace ContentBuild
