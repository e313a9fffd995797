/*
 * Follows tasks from their start through the story before them, their work and the story after
 * them to the tasks they open. Some tests press cards and buttons, while others raise the events
 * directly to reach one step of the chain. EndStory gives the id of the story it ended, or 0 if
 * none was playing, so a row of calls checks which stories play and in which order. Collect fills
 * a list with the ids an event carries, and has to be called before the step whose events are of
 * interest.
 */
#include "TaskFixture.h"
#include "core/types/TaskStorySource.h"
#include "core/ui/reddot/RedDotManager.h"
#include "support/driver/Rooms.h"
#include "support/driver/StandIns.h"
#include "support/driver/Tutorial.h"
#include "task/TaskProxy.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

constexpr auto IsFinished = PlayerTaskInfo::IsTaskFinished;
using testing::ElementsAre;
using testing::IsEmpty;

class TaskChainTest : public TaskFixture {
protected:
    /// Starts a task as its card does, but for free.
    static void Begin(int taskId) {
        // The task has to be set first, because neither event below names it. A plotBeforeId of 0
        // means that there is no story to wait for.
        Raise(Event::Task_SetCurrentTaskInfo, taskId);
        const int story = TaskCfgManager::Instance().GetConfigByID(taskId)->plotBeforeId;
        story != 0 ? Raise(Event::Story_StartStoryProcess, story) : Raise(Event::Task_ExecuteWithoutPlotBefore);
    }
    // Reports the work as done without doing it. The type matters: a report of another type leaves
    // a task as it was, as the GiveName report further down shows.
    static void Build(int taskId) { Raise(Event::Task_TaskFinished, TaskType::BuildModel, taskId); }

    static constexpr int TeaParty = 3020901, Second = 3020902;
    /// Opens these tasks, all of which ask for two pieces of one suit, with the stories after them.
    static void AskForTeaParty(const std::vector<std::pair<int, int>>& tasks) {
        for (const auto& [id, story] : tasks) {
            // Each row becomes a copy of the tea-party row with its own id and story. For TeaParty
            // itself only the story changes.
            Edit(id, [id, story](TaskConfig& task) {
                task = *TaskCfgManager::Instance().GetConfigByID(TeaParty);
                task.id = id;
                task.plotAfterId = story;
            });
            // An entry that is already open is dropped, so that the new one is made from the
            // edited row.
            OpenTasks::All().erase(id);
            OpenTasks::Add(*TaskCfgManager::Instance().GetConfigByID(id));
        }
    }
    // Only reports the number of pieces of the suit; no clothes are collected.
    static void OwnTeaParty(int pieces) {
        ClothesTaskProgressInfo suit;
        suit.SuitId = 20003;
        suit.Progress = pieces;
        Raise(Event::Task_TaskDataProgress, TaskType::Clothes, suit);
    }
};

TEST_F(TaskChainTest, TheOpeningPlaysUntilItHasBeenSeenToItsEndAndASecondLoginKnowsNothingOfIt) {
    Raise(Event::Task_InitTaskChapterData);
    EXPECT_EQ(StorySource::StoryId(), 9000);
    EXPECT_EQ(OpenTasks::All().size(), 1u);
    // The opening belongs to no task, although the first task is already open while it plays.
    EXPECT_EQ(TaskProxy::Find()->CurrentTaskID(), 0);
    // An interrupted opening does not count as seen, so the next call plays 9000 again.
    StorySource::Stop(/*interrupt=*/true);

    Raise(Event::Task_InitTaskChapterData);
    EXPECT_EQ(TaskStorySource::GetCurrentTaskStoryId(), 9000);
    EXPECT_EQ(EndStory(), 9000);

    Travel::ThroughLogin();
    EXPECT_EQ(EndStory(), 0);
    // Going back to the login scene gives a second login within the same run, where leftovers of
    // the opening could still block the first card.
    Raise(Event::SwitchScene_SwitchToLoginScene);
    Travel::ThroughLogin();
    Tasks::Start(3020101);
}

TEST_F(TaskChainTest, ATaskIsFinishedAfterItsStoryAndOneThatIsCutOffIsRefundedAndDoneAgain) {
    Travel::ToTask(3020101);
    Tasks::Start(3020101);
    Tasks::ConfirmStyle();
    EXPECT_EQ(Balance(Yurbel), 0);
    EXPECT_EQ(StorySource::StoryId(), 1011);
    // The task is cut off while story 1011 plays. The price of 1 returns and the task stays
    // unfinished, so it can be started again below.
    Restart();
    EXPECT_EQ(Balance(Yurbel), 1);
    EXPECT_FALSE(IsFinished(3020101));

    Tasks::Start(3020101);
    Raise(Event::Task_TaskFinished, TaskType::GiveName, 3020101);
    EXPECT_EQ(EndStory(), 0) << "a report of another type";
    Tasks::ConfirmStyle();
    EndStory();
    EXPECT_THAT(Play::RecordedEvents(), testing::Contains(testing::HasSubstr("task_id=3020101")));
    Restart();
    EXPECT_EQ(Balance(Yurbel), 0);
    EXPECT_THAT(PlayerTaskInfo::FinishedTaskIdList(), ElementsAre(3020101));
    EXPECT_EQ(PlayerTaskInfo::ChapterPoint(), 1);
    EXPECT_TRUE(OpenTasks::Find(3020102) && OpenTasks::Find(3020901));
}

TEST_F(TaskChainTest, EveryKindOfTaskReachesWhoeverDoesItsWork) {
    // Adds a task only if the chain has not opened it yet, so that the progress of an open one is
    // kept.
    const auto open = [](int id) {
        if (!OpenTasks::Find(id)) OpenTasks::Add(*TaskCfgManager::Instance().GetConfigByID(id));
    };
    Travel::ToTask(3020104);
    Tasks::Start(3020104);
    EXPECT_EQ(EndStory(), 1040);
    Play::Wait(2);
    Play::Tap({100, 1000});
    // The task is not finished by the tap itself but some time later, so the test waits for the
    // result.
    Play::WaitUntil("the power to land", [] { return IsFinished(3020104); });

    Give(Yurbel, 1);
    open(3020105);
    Tasks::Start(3020105);
    EXPECT_EQ(EndStory(), 1051);
    // This task needs no call to open, since finishing 3020105 has opened it.
    Tasks::Start(3020106);
    EXPECT_TRUE(Facade::Instance().HasMediator("FurnishMediator"));
    Furnish(2);
    EXPECT_FALSE(IsFinished(3020106));
    Furnish(4);
    EXPECT_TRUE(IsFinished(3020106));
    EXPECT_TRUE(RedDotManager::Instance().Check({RedDotType::Task_EnterPlant}));

    open(3020201);
    Begin(3020201);
    // The end of a story that is not the task's own must not finish it; only the end of 2010 does.
    Raise(Event::Story_StoryFinished, 1011);
    EXPECT_FALSE(IsFinished(3020201));
    EXPECT_EQ(EndStory(), 2010);
    EXPECT_TRUE(IsFinished(3020201));

    open(3020206);
    Begin(3020206);
    EndStory();
    Play::Wait(2);
    Play::Press("m_continueBtn");
    Play::WaitUntil("the coins to land", [] { return IsFinished(3020206); });
}

TEST_F(TaskChainTest, AChoiceInTheStoryBeforeATaskFinishesItAndCancellingItCostsNothing) {
    Travel::ToTask(3020305);
    // Raises the event that offers the styles while the story before the task is still playing.
    const auto offerStyles = [] { Raise(Event::Facility_BuildBuildingMediator, 4020001, 0, true, false); };
    Ids over;
    Collect(Event::AreaUnlock_NewAreaUnlockByTaskFinish, over);
    Tasks::Start(3020305);
    offerStyles();
    Play::Wait(0.5);
    Play::Press("m_cancelBtn");
    TaskStorySource::TaskInterrupt();
    EXPECT_EQ(Balance(Yurbel), 1);

    Tasks::Start(3020305);
    offerStyles();
    Tasks::ConfirmStyle(1);
    EXPECT_TRUE(IsFinished(3020305));
    EXPECT_THAT(PlayerStoryInfo::StroyOptionList(), IsEmpty());
    // The task is finished as soon as the style is confirmed, but the event for the area has to
    // wait until story 3050 is over.
    EXPECT_THAT(over, IsEmpty());
    EXPECT_EQ(EndStory(), 3050);
    EXPECT_THAT(over, ElementsAre(3020305));
}

TEST_F(TaskChainTest, AStoryThatPlaysTwiceInARowLeadsOnBothTimes) {
    // With the same story before the task in both rounds, the second end carries an id that has
    // been handled before and must still open the panel.
    Edit(3020103, [](TaskConfig& task) { task.plotBeforeId = 1020; });
    Travel::ToTask(3020103);
    for (int round = 0; round < 2; ++round) {
        Tasks::Start(3020103);
        EndStory();
        Play::Wait(0.5);
        Play::Press("m_cancelBtn");
        // No story is playing now, so this end must not open the panel again.
        Raise(Event::Story_StoryFinished, 1020);
        EXPECT_FALSE(Play::Find("m_cancelBtn")) << "an end without a start";
    }
}

TEST_F(TaskChainTest, StepsCountOnceAndARestartReopensNoneThatIsFinished) {
    // Three steps make up the task: its own build and the two child tasks.
    Edit(3020109, [](TaskConfig& task) { task.childTaskIds = {0, 3020110, 3020205}, task.totalNum = 3; });
    // Finishing this step must not open further tasks.
    Edit(3020110, [](TaskConfig& task) { task.triggerTaskLst.clear(); });
    Travel::ToTask(3020109);
    const int points = PlayerTaskInfo::ChapterPoint();
    // One step of three is done, so no points are given yet. The build of 3020110 makes it two,
    // and that of 3020205 completes the task.
    Build(3020109);
    EXPECT_EQ(PlayerTaskInfo::ChapterPoint(), points);
    Build(3020110);
    // Sets up the chapter again as a start does. The finished step must stay closed while the
    // whole task is still open.
    Raise(Event::Task_InitTaskChapterData);
    EXPECT_FALSE(OpenTasks::Find(3020110) || IsFinished(3020109));
    Build(3020205);
    EXPECT_TRUE(IsFinished(3020109) && !OpenTasks::Find(3020109));
    EXPECT_EQ(PlayerTaskInfo::ChapterPoint(), points + 3);
}

TEST_F(TaskChainTest, AFollowUpThatIsCompleteFromTheStartIsFinishedAfterTheTaskThatOpensIt) {
    Travel::ToTask(3020105);
    // Four pieces are what 3020106 asks for, so it is complete at the moment it opens. It must
    // still be reported after 3020105, whose end opens it.
    Rooms::Prepare(Rooms::Living, 4);
    Ids finished;
    Collect(Event::Task_TaskMainComplete, finished);
    Begin(3020105);
    EndStory();
    EXPECT_THAT(finished, ElementsAre(3020105, 3020106));
    EXPECT_EQ(OpenTasks::Find(3020902)->TaskCurrentProgress, 4);
    EXPECT_EQ(TaskProxy::Find()->CurrentTaskID(), 0);
}

TEST_F(TaskChainTest, NeitherASideTaskNorARestyleDisturbsTheTaskUnderWay) {
    Travel::ToTask(3020111);
    // Confirming a restyle must leave the current task as unfinished as cancelling it does.
    for (const char* button : {"m_cancelBtn", "m_okBtn"}) {
        Raise(Event::Task_SetCurrentTaskInfo, 3020111);
        Raise(Event::Facility_BuildBuildingMediator, PlayerFacilityInfo::GetFacilityCurrentOptionID(4020001), 0, false,
              false);
        Play::Wait(0.5);
        Play::Press(button);
        EXPECT_FALSE(IsFinished(3020111));
    }

    Tasks::Start(3020111);
    ClothesTaskProgressInfo suit;
    suit.Progress = 2;
    for (const int suitId : {20001, 20003}) {
        // Checked before each report, so the second pass shows that suit 20001 did not count for
        // the task.
        EXPECT_FALSE(IsFinished(3020901));
        suit.SuitId = suitId;
        Raise(Event::Task_TaskDataProgress, TaskType::Clothes, suit);
    }
    EXPECT_TRUE(IsFinished(3020901));
    Play::Wait(0.5);
    EXPECT_EQ(Play::Texts("MiddleWarnTips"), Lines{"\"Collect two tea-party pieces\" is done!"});
    // Cancelling still gives the price back, which shows that the finished side task has not
    // replaced the one under way.
    Play::Press("m_cancelBtn");
    EXPECT_EQ(Balance(Yurbel), 1);
}

TEST_F(TaskChainTest, WhatIsCollectedCountsForEachTaskThatAsksForItAndTheStoriesAfterThemPlayOnce) {
    constexpr int Third = 3020303, Fourth = 3020304;
    Travel::ToTask(3020111);
    Ids finished;
    Collect(Event::Task_TaskMainComplete, finished);
    AskForTeaParty({{TeaParty, 1071}, {Second, 0}, {Third, 2031}, {Fourth, 2031}});
    // The second report completes all four tasks and the third must change nothing. Second has no
    // story and finishes at once, TeaParty waits for 1071, and Third and Fourth share 2031, which
    // plays once and finishes both.
    for (const int pieces : {1, 2, 3}) OwnTeaParty(pieces);
    EXPECT_THAT(finished, ElementsAre(Second));
    EXPECT_EQ(EndStory(), 1071);
    EXPECT_THAT(finished, ElementsAre(Second, TeaParty));
    EXPECT_EQ(EndStory(), 2031);
    EXPECT_THAT(finished, ElementsAre(Second, TeaParty, Third, Fourth));
    EXPECT_EQ(EndStory(), 0);
}

TEST_F(TaskChainTest, ACompleteTaskThatIsCutOffInTheStoryAfterItPlaysItAgainFromItsCard) {
    Travel::ToTask(3020111);
    AskForTeaParty({{TeaParty, 1071}, {Second, 0}});
    OwnTeaParty(2);
    // The restart comes during 1071. Second is already finished, while TeaParty is complete but
    // still owes its story, so its card leads straight to that story.
    Restart();
    EXPECT_TRUE(IsFinished(Second) && !IsFinished(TeaParty));
    Tasks::Start(TeaParty);
    EXPECT_EQ(EndStory(), 1071);
    EXPECT_TRUE(IsFinished(TeaParty));
}

TEST_F(TaskChainTest, TasksWithoutStoriesDoNotKeepAnAreaFromBeingCelebrated) {
    // Leaves 3020113 as the only task that opens next.
    Edit(3020111, [](TaskConfig& task) { task.triggerTaskLst = {3020113}; });
    Travel::ToTask(3020111);
    Ids celebrated;
    Collect(Event::AreaUnlock_BuildAreaUnlockMediator, celebrated);
    Build(3020111);
    Build(3020113);
    // Both builds are reported, but the celebration must wait for story 1131 to end.
    EXPECT_THAT(celebrated, IsEmpty());
    EXPECT_EQ(EndStory(), 1131);
    EXPECT_THAT(celebrated, ElementsAre(3050001));
}

TEST_F(TaskChainTest, TheWindowOpensByItselfOnlyInAFreeGarden) {
    Travel::ToTask(3020103);
    Build(3020103);
    // The window opens between 0.4 and 0.6 seconds after the task is finished.
    Play::Wait(0.4);
    EXPECT_FALSE(IsWindowOpen());
    Play::Wait(0.2);
    EXPECT_TRUE(IsWindowOpen());
    Play::Wait(1);
    CloseWindow();

    const auto buildAnother = [](int id) {
        OpenTasks::Add(*TaskCfgManager::Instance().GetConfigByID(id));
        Build(id);
    };
    buildAnother(3020202);
    // The story starts before that delay has passed, so the window has to wait for its end.
    Raise(Event::Story_StartStoryProcess, 2031);
    Play::Wait(2);
    EXPECT_FALSE(IsWindowOpen());
    EndStory();
    Play::Wait(1.7);
    CloseWindow();

    buildAnother(3020301);
    // Here a panel the player opened is in the way. Unlike after a story, the window does not come
    // back once it is closed.
    Play::Press("m_levelBtn");
    Play::Wait(1);
    Play::Press("m_closeBtn");
    Play::Wait(2);
    EXPECT_FALSE(IsWindowOpen());
}

TEST_F(TaskChainTest, TheWindowAlsoComesBackAfterTheThanksOfANeighbourAndAStoryMeanwhile) {
    // The window must stay away while the thanks are shown. They are over only when the reward
    // panel is gone, which is later than the press.
    const auto takeThanks = [] {
        Play::Wait(2);
        EXPECT_FALSE(IsWindowOpen());
        Play::Press("m_continueBtn");
        Play::WaitUntil("the coins to land", [] { return !Play::Find("RewardMediator"); });
        Play::Wait(1);
    };
    Travel::ToTask(3020107);
    Build(3020107);
    EndStory();
    takeThanks();
    EXPECT_TRUE(IsWindowOpen());
    Play::Wait(1);
    CloseWindow();

    OpenTasks::Add(*TaskCfgManager::Instance().GetConfigByID(3020301));
    Build(3020301);
    Raise(Event::TaskFeedBack_BuildRewardMediator, 1030502, 0);
    // Thanks and a story now hold the window back together. Taking the thanks is not enough, and
    // it opens only after the story has ended as well.
    Raise(Event::Story_StartStoryProcess, 2031);
    takeThanks();
    EXPECT_FALSE(IsWindowOpen());
    EndStory();
    Play::Wait(1);
    EXPECT_TRUE(IsWindowOpen());
}

TEST_F(TaskChainTest, AGuideFollowsTheOpeningAtOnceAndAnotherStoryWithItsTask) {
    Tutorial::SwitchOn();
    // With the module removed, the collected ids alone show which guides were asked for.
    ModuleManager::RemoveModule("BeginnerTutorialFacade");
    Ids guides;
    Collect(Event::BeginnerTutorial_BuildBeginnerTutorialMediator, guides);
    Raise(Event::Task_InitTaskChapterData);
    EndStory();
    EXPECT_THAT(guides, ElementsAre(9010101));

    Raise(Event::Task_SetCurrentTaskInfo, 3020101);
    // A story that ends while the task is merely current brings no guide. The second one comes
    // after the task is built and its own story is over.
    Raise(Event::Story_StoryFinished, 1051);
    EXPECT_THAT(guides, ElementsAre(9010101));
    Build(3020101);
    EndStory();
    EXPECT_THAT(guides, ElementsAre(9010101, 9010201));
}

TEST_F(TaskChainTest, ATaskWhoseRowIsFaultyGivesOneLineAndCostsNothing) {
    Travel::ToTask(3020103);
    // A type with no work behind it, a type without its parameter, and a parameter that leads
    // nowhere. The balance has to be 1 after each round, which also lets the next one pay for its
    // start.
    for (const auto& [type, param] : {std::pair(0, Ids{1}), {3, Ids{}}, {4, Ids{5079999}}}) {
        Edit(3020103, [&](TaskConfig& task) { task.taskType = type, task.taskParam = param; });
        Tasks::Start(3020103);
        EXPECT_EQ(TakeMessages("TaskType错误---taskID3020103"), 1);
        EXPECT_EQ(Balance(Yurbel), 1);
    }

    // Moves the progress past the steps of the task, so that the button on its card finds none to
    // run.
    OpenTasks::Find(3020103)->TaskCurrentProgress = 5;
    Tasks::OpenWindow();
    Tasks::PressGo(3020103);
    EXPECT_EQ(TakeMessages("has no step"), 1);
    EXPECT_EQ(Balance(Yurbel), 1);
}

}  // namespace
}  // namespace Game
