/*
 * Tests the dialog that follows story 1120 and lets the player pick how a task goes on.
 * ReachDialog starts the task and ends that story, and Pick taps one of the rows. Travel::ToTask
 * has to come first, since it brings the player to where the task can be started. The tests then
 * compare stories, gold and panels with what the picked option should lead to.
 */
#include "TaskFixture.h"
#include "config/WorldTables.h"
#include "engine/ui/List.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

constexpr int ThankRowan = 3020112;

class TaskChoice : public TaskFixture {
protected:
    static void ReachDialog() {
        Tasks::Start(ThankRowan);
        EXPECT_EQ(EndStory(), 1120);
        Play::Wait(0.5);
    }
    // Options count from 0. The tap goes to the middle of the row once it can be heard: a row of
    // 200 by 100 is hit at (100, 50), converted to global coordinates.
    static void Pick(int option) {
        const auto row = Play::Find("m_chooseList").As<UI::List>()->RowOf(option);
        Play::AwaitHearing(row);
        Play::Tap(row->LocalToGlobal(row->Size() / 2));
    }
};

// The row to pick and the story set after the task, then the stories and the gold expected from
// them.
struct Option {
    int index, storyAfter;
    std::vector<int> stories;
    int goldSpent;
};
class TaskChoiceOptions : public TaskChoice, public testing::WithParamInterface<Option> {};

TEST_P(TaskChoiceOptions, ClosesTheDialogFirstAndFinishesTheTask) {
    Edit(ThankRowan, [](TaskConfig& task) { task.plotAfterId = GetParam().storyAfter; });
    Travel::ToTask(ThankRowan);
    const int gold = Balance(Gold);
    ReachDialog();
    EXPECT_FALSE(Play::Find("m_closeBtn") || Play::Find("m_taskBtn"));
    // Added only after 1120 has ended, so it hears the stories that follow the pick. The dialog
    // must be gone before any of them starts.
    EventCenter::Instance().AddEventListener(Event::Story_StartStoryProcess,
                                             Bind(scope_, [](int) { EXPECT_FALSE(Play::Find("m_chooseList")); }));
    Pick(GetParam().index);

    Ids stories;
    while (!StorySource::StoryStoped()) stories.push_back(EndStory());
    EXPECT_EQ(stories, GetParam().stories);
    EXPECT_TRUE(PlayerTaskInfo::IsTaskFinished(ThankRowan));
    EXPECT_EQ(gold - Balance(Gold), GetParam().goldSpent);
    EXPECT_TRUE(HasHud());
}
// Option 1 brings its own story 1122, which plays before the task's 1121, or alone if the task has
// none. Option 2 adds no story but costs 100 gold.
INSTANTIATE_TEST_SUITE_P(Each, TaskChoiceOptions,
                         testing::Values(Option{0, 1121, {1121}, 0}, Option{1, 1121, {1122, 1121}, 0},
                                         Option{1, 0, {1122}, 0}, Option{2, 1121, {1121}, 100}));

TEST_F(TaskChoice, AnOptionWaitsForItsConditionAndAClosedDialogKeepsThePrice) {
    // Without this the dialog has no close button, as the test above checks.
    EditRow<StoryChooseOptionCfgManager>(5070001, [](auto& choice) { choice.canClose = true; });
    Travel::ToTask(ThankRowan);
    // Leaves 99 gold, one less than option 2 costs, so the first pick must leave the dialog open.
    Raise(Event::MainView_ReduceUserResource, Gold, Balance(Gold) - 99);
    ReachDialog();
    Pick(2);
    Play::Press("m_closeBtn");

    ReachDialog();
    EXPECT_EQ(Balance(Yurbel), 0);
    Give(Gold, 1);
    Pick(2);
    EXPECT_EQ(Balance(Gold), 0);
}

TEST_F(TaskChoice, GoldComesBackWhenTheGameEndsBeforeTheTaskDoes) {
    Travel::ToTask(ThankRowan);
    const int gold = Balance(Gold);
    ReachDialog();
    Pick(2);
    // The story after the task is still playing, so the 100 gold return. In the second round it
    // has ended and they stay spent.
    Restart();
    EXPECT_EQ(Balance(Gold), gold);

    ReachDialog();
    Pick(2);
    EndStory();
    Restart();
    EXPECT_EQ(Balance(Gold), gold - 100);
}

TEST_F(TaskChoice, ItsBarLeadsToALevelAndBackAndItDoesNotStayBehindOne) {
    Travel::ToTask(ThankRowan);
    ReachDialog();
    const auto toLevelInfo = [] {
        for (const char* button : {"m_resYurbelLabel", "btn_getYurbel"}) {
            Play::Press(button);
            Play::Wait(1.5);
        }
    };
    toLevelInfo();
    Play::Press("m_closeBtn");
    Play::Wait(1);
    EXPECT_TRUE(Play::Find("m_chooseList") && Play::Find("m_resGoldLabel") && !Play::Find("m_taskBtn"));

    // This time the level is started, which must remove the dialog. It can be reached and used
    // again afterwards.
    toLevelInfo();
    Play::Press("m_startBtn");
    Travel::WaitForDoors();
    EXPECT_FALSE(Facade::Instance().HasMediator("TaskChooseMediator"));
    Travel::ToMain();
    ReachDialog();
    Pick(0);
}

}  // namespace
}  // namespace Game
