/*
 * Checks how open tasks are sorted, then drives the task window in the running game: starting and
 * cancelling tasks, the chapter bar, the reward boxes and the change of chapter. The window tests
 * travel to a task, press real widgets, and compare balances, cards and stored progress. Many
 * waits are part of the check, since they place a press inside or just after an animation, so
 * changing one can change what a test proves.
 */
#include "TaskFixture.h"
#include "core/ui/CommonMethods.h"
#include "task/model/TaskChain.h"
#include "task/window/TaskOrder.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/CameraController.h"

namespace Game {
namespace {

constexpr auto IsFinished = PlayerTaskInfo::IsTaskFinished;

class TaskWindowTest : public TaskFixture {
protected:
    static constexpr int Gate = 3020113;  ///< ends chapter 1

    /// Three points reach the first box of chapter 1.
    TaskWindowTest() {
        // The bar checks reckon with this 12: one point is 100 / 12, about 8.3 percent, and three
        // points are a quarter.
        EditRow<ChapterCfgManager>(3010001, [](ChapterConfig& row) { row.yurbelNum = 12; });
    }

    static double Bar() { return Play::Find("m_TaskPrgBar").As<UI::ProgressBar>()->Value(); }
    static std::string Title() { return Play::Texts("m_TxtChapterTitle").at(0); }
    static void CloseRewards() {
        Play::WaitFor("RewardWindow/m_list");
        Play::Wait(1.5);
        Play::Tap({100, 1000});
        Play::WaitFor("m_TaskItemLst");
        Play::Wait(0.5);
    }
    /// Up to the story of chapter 2, with the first box claimed and one point more than the chapter has.
    static void FinishChapterOne() {
        Travel::ToTask(Gate);
        // Box indices count from 0, so this marks the first box as claimed and leaves three to be
        // paid.
        PlayerTaskInfo::SetRewardList({0});
        Tasks::Start(Gate);
        PlayerTaskInfo::AddChapterPoint(3010001, 1);
        Tasks::ConfirmStyle();
        EndStory();
        Play::Wait(3);
        Play::Tap({900, 900});  // the celebration
        Play::Wait(1);
        // With the chapter complete, this press brings the story of chapter 2 and not the window.
        Play::Press("m_taskBtn");
    }
    /// Of the three later boxes of chapter 1.
    static void ExpectBoxesPaidOnce() {
        // Compares totals and not differences, so a second payment at any earlier point would show
        // up as well.
        EXPECT_EQ(Balance(Diamond), 150 + 40);
        EXPECT_EQ(PlayerPackageInfo::GetItemCount(1020301), 1);
    }
};

TEST(TaskOrder, TheStoryComesFirstAndAMutexTaskWaitsForIt) {
    using enum TaskType;
    // One task of a type moves forward and the rest keep the order of their ids. In the first case
    // 3, the first BuildModel, leads; then comes 1, the first Furnish, then 2, 4 and 5. A
    // MutexOther task is left out while a BuildModel task is open. Without one, the first
    // MutexOther leads, as in the last case.
    const struct {
        std::vector<TaskType> types;  ///< of the tasks 1, 2…
        std::vector<int> shown;
    } cases[] = {
        {{Furnish, Clothes, BuildModel, Furnish, BuildModel}, {3, 1, 2, 4, 5}},
        {{Clothes, Furnish}, {2, 1}},
        {{MutexOther, BuildModel}, {2}},
        {{Clothes, MutexOther, Furnish, MutexOther}, {2, 3, 1, 4}},
    };
    for (const auto& [types, shown] : cases) {
        PlayerTaskInfo::TaskMap open;
        // Filled from the highest id down, so the expected order cannot come from the order of
        // insertion.
        for (int id = static_cast<int>(types.size()); id > 0; --id) {
            open[id] = std::make_shared<TaskData>(TaskData{.TaskId = id, .Tasktype = static_cast<int>(types[id - 1])});
        }
        std::vector<int> ids;
        for (const auto& task : SortTaskLt(open)) ids.push_back(task->TaskId);
        EXPECT_EQ(ids, shown);
    }
}

TEST_F(TaskWindowTest, AfterANamingTaskItsCardIsTickedOffTheBarGrowsAndTheNextSlidesIn) {
    Travel::ToTask(3020102);
    const int next = TaskCfgManager::Instance().GetConfigByID(3020102)->triggerTaskLst.front();
    Tasks::Start(3020102);
    EXPECT_EQ(EndStory(), 1020);
    Play::Wait(0.5);
    Play::Press("randomButton");
    Play::Press("confirmButton");
    Play::WaitFor("m_TaskItemLst");
    // Catches the window in the middle of its change: the old card is ticked, the bar still stands
    // at one point, and the next card is not there yet. The press on another task falls into this
    // moment too.
    Play::Wait(0.4);
    EXPECT_TRUE(Play::Find("m_taskOverImg"));
    EXPECT_NEAR(Bar(), 100.0 / 12, 0.01);
    Tasks::PressGo(3020901);
    EXPECT_FALSE(Tasks::Card(next));

    Play::Wait(0.7);
    EXPECT_NEAR(Bar(), 200.0 / 12, 0.01);
    EXPECT_TRUE(Tasks::Card(next) && !Tasks::Card(3020102));
    EXPECT_TRUE(CameraController::Instance()->IsLockCamera());
    Play::Tap({50, 500});
    Play::Wait(0.8);
    EXPECT_TRUE(HasHud());
    EXPECT_FALSE(CameraController::Instance()->IsLockCamera());

    // On a second opening nothing is replayed: the bar starts at two points and no card is ticked.
    Play::Press("m_taskBtn");
    EXPECT_NEAR(Bar(), 200.0 / 12, 0.01);
    EXPECT_FALSE(Play::Find("m_taskOverImg"));
}

TEST_F(TaskWindowTest, ATaskStartsWhenItsLastYurbelHasLandedAndAPriceThatIsHeldIsNotPaidAgain) {
    Travel::ToTask(3020302);
    Give(Yurbel, 3);
    Tasks::OpenWindow();
    Tasks::PressGo(3020303);
    // The second press must not pay again: 4 Yurbels less one price of 3 leave 1.
    Tasks::PressGo(3020303);
    EXPECT_EQ(Play::Texts("YurbelLab"), Lines{"1"});
    Play::Wait(0.4);
    ASSERT_TRUE(IsWindowOpen());
    Tasks::PressGo(3020302);
    EXPECT_EQ(Balance(Yurbel), 1) << "one task starts at a time";
    Play::Wait(2);
    Play::Press("m_cancelBtn");
    EXPECT_EQ(Balance(Yurbel), 4);

    Tasks::OpenWindow();
    Tasks::PressGo(3020303);
    // Closed before the task could start. Its price of 3 stays paid and is held for it, and 1
    // Yurbel is left.
    CloseWindow();
    Play::Wait(1);
    EXPECT_TRUE(HasHud());

    // Starting 3020302 takes the last Yurbel, leaving 0, and cancelling returns it. Starting
    // 3020303 then leaves the 1 untouched, because its price is already held. Cancelling that one
    // gives back 3, which makes 4 again.
    for (const int task : {3020302, 3020303}) {
        Tasks::Start(task);
        Play::Wait(0.5);
        EXPECT_EQ(Balance(Yurbel), task == 3020302 ? 0 : 1);
        Play::Press("m_cancelBtn");
    }
    EXPECT_EQ(Balance(Yurbel), 4);
}

TEST_F(TaskWindowTest, ACardStartsAtOnceUnlessItHasJustSlidIn) {
    constexpr int Swing = 3020111, Visitor = 3020112;
    // Taps where the button is without a wait of its own, so the waits in the test decide when the
    // tap lands.
    const auto tapGo = [](int task) {
        const auto go = Tasks::Card(task)->Child("m_BtnGo");
        Play::Tap(go->LocalToGlobal(go->Size() / 2));
    };
    Travel::ToTask(Swing);
    Give(Yurbel, 1);
    Play::Wait(1);
    Play::Press("m_taskBtn");
    Play::Wait(0.4);
    tapGo(Swing);
    EXPECT_EQ(Balance(Yurbel), 1);

    Tasks::ConfirmStyle();
    Play::WaitUntil("the next card", [] { return Tasks::Card(Visitor) != nullptr; });
    // Half a second after the new card appears a tap is still ignored. With the further 0.8
    // seconds below it counts, and the last Yurbel is spent.
    Play::Wait(0.5);
    tapGo(Visitor);
    EXPECT_EQ(Balance(Yurbel), 1) << "this was a press of somebody who clicked on";
    Play::Wait(0.8);
    tapGo(Visitor);
    EXPECT_EQ(Balance(Yurbel), 0);
}

TEST_F(TaskWindowTest, ADoubleTapOnItsButtonLeavesTheWindowOpen) {
    Travel::ToTask(3020103);
    Play::Wait(1);
    // The second tap arrives when the window may already be opening. It must not act as a tap
    // beside the window, which would close it.
    Play::DoubleTap(Play::Find("m_taskBtn")->LocalToGlobal({80, 80}));
    Play::Wait(1);
    EXPECT_TRUE(IsWindowOpen());
}

TEST_F(TaskWindowTest, ASecondStepHasItsOwnPriceAndCancellingGivesItBack) {
    Travel::ToTask(3020205);
    // The open task is 3020205, yet it is started through 3020204, its first step. What is paid
    // and returned here is the second step's price, and confirming finishes both.
    Tasks::Start(3020204);
    EXPECT_EQ(Balance(Yurbel), 0);
    Play::Wait(0.5);
    Play::Press("m_cancelBtn");
    EXPECT_EQ(Balance(Yurbel), 1);
    Tasks::Start(3020204);
    Tasks::ConfirmStyle();
    EXPECT_TRUE(IsFinished(3020204) && IsFinished(3020205));
}

TEST_F(TaskWindowTest, NothingStartsWithoutYurbelsOrBeyondTheLimit) {
    Travel::ToEndOfStory();
    Tasks::OpenWindow();
    EXPECT_THAT(Play::Texts("m_TaskItemLst"), testing::Contains(CommonMethods::ClientString(7010214)));
    // The task at the limit has a card but no button to start it.
    EXPECT_FALSE(Tasks::Card(TaskChain::TaskLimitId())->Child("m_BtnGo")->IsOnScreen());

    // The price goes above the one Yurbel in hand. The window is opened anew so that its card is
    // built from the edited row. The press then offers a way to the levels and takes nothing.
    Edit(3020901, [](TaskConfig& task) { task.openItemNum = 2; });
    CloseWindow();
    Tasks::OpenWindow();
    Tasks::PressGo(3020901);
    Play::Wait(0.5);
    Play::Press("btn_clevel");
    EXPECT_FALSE(IsWindowOpen());
    EXPECT_TRUE(PlayerTaskInfo::HadPayTaskIdList().empty());
    EXPECT_EQ(Balance(Yurbel), 1);
}

TEST_F(TaskWindowTest, ABoxShowsWhatItHoldsUntilItsPointsAreReachedAndThenPaysOnce) {
    Travel::ToTask(3020104);
    Tasks::OpenWindow();
    // The second box replaces what the third one showed, and pressing it again leaves its contents
    // open. A tap elsewhere closes them.
    for (const char* box : {"m_thirdBoxBtn", "m_secondBoxBtn", "m_secondBoxBtn"}) Play::Press(box);
    EXPECT_EQ(Play::Texts("m_secondBoxBtn"), (Lines{"x2", "x40"}));
    EXPECT_EQ(Play::Texts("m_thirdBoxBtn"), Lines{});
    Play::Tap({320, 800});
    EXPECT_EQ(Play::Texts("m_secondBoxBtn"), Lines{});

    const int gold = Balance(Gold);
    Play::Press("m_firstBoxBtn");
    CloseRewards();
    // The box is asked for twice more, by a press and by an event, yet the gold grows by 100 once,
    // even across a restart.
    Play::Press("m_firstBoxBtn");
    Raise(Event::Task_GiveUserChapterReward, 0, 1030101, Vec3());
    EXPECT_TRUE(IsWindowOpen());
    Restart(Play::Ending::Quit);
    EXPECT_EQ(Balance(Gold), gold + 100);
    EXPECT_EQ(PlayerTaskInfo::GotRewardIndexList(), Ids{0});
}

TEST_F(TaskWindowTest, ANewChapterPlaysItsStoryThenEndsTheOldOneAndShowsItsBoxes) {
    FinishChapterOne();
    EXPECT_FALSE(IsWindowOpen());
    // The boxes are paid before the story plays. The window that follows it shows them without
    // paying again.
    ExpectBoxesPaidOnce();
    EXPECT_EQ(EndStory(), 2000);
    Play::Wait(0.3);
    EXPECT_THAT(Title(), testing::StartsWith("Chapter 1"));
    EXPECT_FALSE(Play::Find("m_secondBoxBtn")->IsTouchable());

    CloseRewards();
    EXPECT_THAT(Title(), testing::StartsWith("Chapter 2"));
    // The surplus point of chapter 1 is not carried over into the new chapter.
    EXPECT_EQ(Bar(), 0);
    EXPECT_TRUE(Tasks::Card(TaskCfgManager::Instance().GetConfigByID(Gate)->triggerTaskLst.front()));
    CloseWindow();
    EXPECT_TRUE(HasHud());
    ExpectBoxesPaidOnce();
}

TEST_F(TaskWindowTest, AGameThatEndsInTheChaptersStoryKeepsTheBoxesAndGoesStraightOn) {
    FinishChapterOne();
    Restart();
    // Answers 0 because the restarted game does not play the chapter's story again.
    EXPECT_EQ(EndStory(), 0);
    Tasks::OpenWindow();
    EXPECT_THAT(Title(), testing::StartsWith("Chapter 2"));
    ExpectBoxesPaidOnce();
    CloseWindow();
    EXPECT_TRUE(HasHud());
}

// The Chinese ones are far shorter.
TEST_F(TaskWindowTest, EveryEnglishTitleFitsItsCard) {
    Travel::ToTask(3020101);
    Tasks::OpenWindow();
    // One real title widget measures the names of the whole table, so its own font and width
    // decide, including for tasks that this test never reaches.
    const auto title = Play::Find("m_TxtTaskItemTitle").As<UI::Text>();
    for (const auto& [id, task] : TaskCfgManager::Instance().TableDataDict()) {
        title->SetText(task->taskName);
        EXPECT_LE(title->TextHeight(), title->Height()) << task->taskName;
    }
}

TEST_F(TaskWindowTest, TheGameCanEndWhileABoxIsShown) {
    Travel::ToTask(3020104);
    Tasks::OpenWindow();
    Play::Press("m_firstBoxBtn");
    // Ends the game with the reward still on screen. The claim has to be stored by then, not when
    // the reward is closed.
    Restart(Play::Ending::Quit);
    EXPECT_EQ(PlayerTaskInfo::GotRewardIndexList(), Ids{0});
}

}  // namespace
}  // namespace Game
