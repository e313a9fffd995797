/*
 * Runs the whole game and checks two sets of tasks that are renewed with the day: the room tasks
 * and the daily tasks. Each fixture first travels to a point in the task chain. Progress then
 * comes from real play or from raised events, and the tests read it back from the models, the
 * panel texts and the balances. Days pass by pausing the game or by restarting it with seconds
 * away. The steps of a test build on each other, so their order is part of the check.
 */
#include <chrono>

#include "TaskFixture.h"
#include "core/time/TimeHelper.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/ui/List.h"
#include "match/MatchOperationController.h"
#include "net/SynServerTime.h"
#include "support/driver/Rooms.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/StandIns.h"
#include "support/robot/Board.h"
#include "task/TaskProxy.h"
#include "task/model/DailyTasks.h"
#include "task/model/RoomTasks.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StillToCome.h"
#include "userdata/StoreHelpers.h"

namespace Game {
namespace {

using testing::ElementsAre;

constexpr double Day = 86400;

void CloseRewards() {
    Play::Wait(2);
    Play::Tap({100, 1000});
    Play::Wait(1);
}

class RoomTasksTest : public TaskFixture {
protected:
    /// One of each kind: 2 levels, 80 dewdrops, 5 flying pearls, a trowel, 2 Yurbels.
    RoomTasksTest() {
        Travel::ToTask(3020107);
        for (const auto& task : RoomTasks::RoomTaskDatas()) {
            // Integer division drops the last digit, so any variant of a kind becomes the one that
            // ends in 1: 3040023 would become 3040021. The config is then copied from the table
            // again, because goal and reward have to belong to the new id.
            task->Id = task->Id / 10 * 10 + 1;
            task->Config = *RoomtaskCfgManager::Instance().GetConfigByID(task->Id);
        }
    }
    // Values come in the order the list has at the moment of the call, so a comparison of ids also
    // checks how the tasks are sorted.
    static Ids Each(int RoomTaskData::* member) {
        Ids values;
        for (const auto& task : RoomTasks::RoomTaskDatas()) values.push_back(*task.*member);
        return values;
    }
    static bool HasDot() { return RedDotManager::Instance().Check({RedDotType::RoomTask}); }
    // The item counts from 0 in the present order of the list. After a claim has moved a row, the
    // same number means another task.
    static void PressRow(int item) {
        const auto button = Play::Find("lt_RoomTasks").As<UI::List>()->RowOf(item)->Child("btn_go");
        Play::Tap(button->LocalToGlobal(button->Size() / 2));
    }
};

// Gives the live task and not a copy, so a test can reset Progress by assignment. The lookup is
// dereferenced unchecked, so the fixture's ids ending in 1 must be in place and the task must be
// on the list.
RoomTaskData& Dewdrops() {
    return *StoreHelpers::FindBy(RoomTasks::RoomTaskDatas(), &RoomTaskData::Id, 3040021);
}

TEST_F(RoomTasksTest, EachKindCountsItsOwnAndNoFurtherThanItsGoal) {
    Travel::ToMatch(SampleLevel());
    CollectAllTargets();
    Play::WaitFor("MatchResultMediator", 90);
    // One of the two levels is passed, which is progress but no reward yet, hence no dot.
    EXPECT_EQ(Each(&RoomTaskData::Progress).at(0), 1);
    EXPECT_FALSE(HasDot());

    Dewdrops().Progress = 0;  // the level has removed some
    RTRemoveOrCombine pieces;
    pieces.TotalRemoverOrCombineItems = {{6010001, 7}, {6010002, 500}, {6010011, 9}};
    RTUseItem other;
    other.Id = 1020002, other.Count = 1;
    // The same pieces are raised as removed and as combined, so a task that listened to both kinds
    // would count double. Dewdrops get 7 and not 14, the 500 of another piece add nothing to them,
    // and the pearls stop at their goal of 5. The item used is not the trowel, so that task stays
    // at 0. The finished pearl task moves to the front and lights the dot.
    Raise(Event::Task_RoomTaskProgressUpdate, RoomTaskType::Remove, pieces);
    Raise(Event::Task_RoomTaskProgressUpdate, RoomTaskType::Combine, pieces);
    Raise(Event::Task_RoomTaskProgressUpdate, RoomTaskType::UseItem, other);
    EXPECT_THAT(Each(&RoomTaskData::Id), ElementsAre(3040031, 3040011, 3040021, 3040041, 3040051));
    EXPECT_THAT(Each(&RoomTaskData::Progress), ElementsAre(5, 1, 7, 0, 0));
    EXPECT_TRUE(HasDot());
}

TEST_F(RoomTasksTest, AYurbelCountsOnceItCanNoLongerComeBack) {
    // A reference into the task, so each check below reads the current progress without another
    // lookup.
    const auto& spent = StoreHelpers::FindBy(RoomTasks::RoomTaskDatas(), &RoomTaskData::Id, 3040051)->Progress;
    // A cancelled task gives its price back, so neither attempt may leave a count behind. Two
    // rounds would also show a count that builds up.
    for (int attempt = 0; attempt < 2; ++attempt) {
        Tasks::Start(3020107);
        Play::Wait(0.5);
        Play::Press("m_cancelBtn");
        EXPECT_EQ(spent, 0);
    }
    Tasks::Start(3020107);
    EXPECT_EQ(spent, 0);
    // From here the price cannot return: the style is confirmed, the story ends, the task is
    // finished, and the spending shows as 1.
    Tasks::ConfirmStyle();
    EndStory();
    EXPECT_TRUE(PlayerTaskInfo::IsTaskFinished(3020107));
    EXPECT_EQ(spent, 1);
}

TEST_F(RoomTasksTest, ThePiecesOfALevelCountHoweverItEnds) {
    using enum Play::Ending;
    const auto removeThree = [] {
        // The swipe brings the fourth piece of the first row to the third place, so that "bb~b~"
        // becomes three in a row. That takes one of the two steps, and the one left over keeps the
        // level from running out of steps.
        Travel::ToMatch(BoardPicture{.pieces = {"bb~b~", "~~~~~", "~~~~~"}, .steps = 2}.Level());
        Board::Swipe({0, 3}, {0, 2});
        Board::WaitUntilQuiet();
    };
    const auto leave = [] {
        MatchOperationController::Instance().GameExit(/*bMidway=*/true);
        Travel::WaitForDoors();
    };
    const auto pass = [] {
        CollectAllTargets();
        Play::WaitFor("MatchResultMediator", 90);
        Play::Wait(0.1);
    };
    // In the first case nothing happens between the removal and a Quit. The others pause, leave or
    // pass the level first and then end with Kill, so the count has to be kept by that time.
    const std::tuple<const char*, std::function<void()>, Play::Ending> cases[] = {
        {"closed", [] {}, Quit},
        {"paused", [] { Play::Pause(1); }, Kill},
        {"left", leave, Kill},
        {"passed", pass, Kill}};
    for (const auto& [name, before, ending] : cases) {
        Dewdrops().Progress = 0;
        removeThree();
        before();
        Play::Restart(ending);
        Travel::ThroughLogin();
        // At least 3 and not exactly 3, because more dewdrops may go, for instance while the rest
        // of the level is passed.
        EXPECT_GE(Dewdrops().Progress, 3) << name;
    }

    Dewdrops().Progress = 0;
    removeThree();
    // The pause already reports the pieces of the running level. Leaving it afterwards must not
    // add the same pieces again.
    Play::Pause(1);
    const int reported = Dewdrops().Progress;
    leave();
    EXPECT_EQ(Dewdrops().Progress, reported) << "they count once";
}

TEST_F(RoomTasksTest, AClaimPaysOnceGoesToTheEndOfTheListAndOutlastsARestart) {
    RTCount two;
    // A count of 2 meets both goals at once, two levels and two Yurbels, so 3040011 and 3040051
    // can both be claimed.
    two.Count = 2;
    for (const auto type : {RoomTaskType::Pass, RoomTaskType::UseYurbel}) {
        Raise(Event::Task_RoomTaskProgressUpdate, type, two);
    }
    const int diamonds = Balance(Diamond);
    Rooms::Enter();
    Play::Press("m_btntask");
    Play::Wait(0.5);
    PressRow(0);
    CloseRewards();
    // Asks for the same reward a second time, past the panel. It is refused with one message, and
    // the balance below shows a single payment of 30.
    Raise(Event::Task_RoomTaskTakeReward, 3040011);
    EXPECT_EQ(TakeMessages("roomtask-3040011"), 1);
    // The claimed task has gone to the end and 3040051 leads, so row 1 is now 3040021. It is
    // unfinished, and its button leads out of both the panel and the room.
    PressRow(1);
    EXPECT_FALSE(Facade::Instance().HasMediator("RoomTaskMediator") ||
                 Facade::Instance().HasMediator("FurnishMediator"));

    Restart();
    EXPECT_EQ(Balance(Diamond), diamonds + 30);
    EXPECT_THAT(Each(&RoomTaskData::Id), ElementsAre(3040051, 3040021, 3040031, 3040041, 3040011));
    // The dot stays because the reward of 3040051 is still due.
    EXPECT_TRUE(HasDot());
    Restart(Play::Ending::Quit, Day);
    EXPECT_THAT(Each(&RoomTaskData::Progress), ElementsAre(0, 0, 0, 0, 0));
}

TEST_F(RoomTasksTest, MidnightBringsOneSyncAndNewTasksIntoTheOpenPanel) {
    Give(Yurbel, 3);
    Raise(Event::MainView_ReduceUserResource, Yurbel, 2);
    Rooms::Enter();
    // Stops 200 seconds before the tasks are renewed. After 65 more, about 135 are left, which the
    // panel shows as 2 minutes. The later wait of 150 ends some 15 seconds into the new day, so
    // the hours read 23.
    Play::Pause(static_cast<double>(TaskProxy::Find()->Rooms().RoomTaskRestTime()) - 200);
    Play::Press("m_btntask");
    Play::Wait(65);
    EXPECT_EQ(Play::Texts("Txt_Min"), Lines{"2"});

    int syncs = 0;
    // Added this late so that syncs from entering the room and from the pause are not counted.
    EventCenter::Instance().AddEventListener(Event::GameraControl_SynServerTimeComplete,
                                             Bind(scope_, [&] { ++syncs; }));
    Play::Wait(150);
    EXPECT_EQ(syncs, 1);
    EXPECT_EQ(Play::Texts("Txt_Hour"), Lines{"23"});
    EXPECT_THAT(Each(&RoomTaskData::Progress), ElementsAre(0, 0, 0, 0, 0));
    EXPECT_FALSE(HasDot());
    Play::Press("btn_Close");
    Play::Wait(0.5);
    EXPECT_FALSE(Facade::Instance().HasMediator("RoomTaskMediator"));
}

TEST_F(RoomTasksTest, OnlyWhatTheGameStillAllowsIsAskedForAndOffered) {
    // With one level left, a task that asks for two cannot be met and drops out. Past the last
    // level the other match tasks go too, and once no task is left to spend Yurbels on, the list
    // is empty.
    PlayerMatchInfo::SetCurrentLevelIDByGM(StillToCome::LastLevel());
    EXPECT_THAT(Each(&RoomTaskData::Id), ElementsAre(3040021, 3040031, 3040041, 3040051)) << "one level, not two";
    PlayerMatchInfo::SetCurrentLevelIDByGM(StillToCome::LastLevel() + 1);
    EXPECT_THAT(Each(&RoomTaskData::Id), ElementsAre(3040051));
    for (const auto& [id, task] : TaskCfgManager::Instance().TableDataDict()) PlayerTaskInfo::AddFinishedTaskId(id);
    EXPECT_THAT(Each(&RoomTaskData::Id), ElementsAre());
    EXPECT_TRUE(Play::Find("m_yurbeladBtn"));
    Raise(Event::Task_TaskMainComplete, 3020302);
    EXPECT_FALSE(Play::Find("m_yurbeladBtn"));

    Raise(Event::RoomTask_BuildRoomTaskView);
    Play::Wait(1);
    EXPECT_EQ(Play::Texts("txt_none"), Lines{"You've cleared every level. New ones are sprouting!"});
    EXPECT_FALSE(Play::Find("Txt_Hour"));
    RTRemoveOrCombine ofTheLastLevel;  // counted when its board goes
    // 80 dewdrops are exactly the goal, so the task comes back for its reward although no level is
    // left to play.
    ofTheLastLevel.TotalRemoverOrCombineItems = {{6010001, 80}};
    Raise(Event::Task_RoomTaskProgressUpdate, RoomTaskType::Remove, ofTheLastLevel);
    Raise(Event::Task_RoomTaskUpdate);
    EXPECT_THAT(Each(&RoomTaskData::Id), ElementsAre(3040021)) << "its reward is due";
    EXPECT_FALSE(Play::Find("txt_none"));

    Restart(Play::Ending::Quit, Day);
    EXPECT_THAT(Each(&RoomTaskData::Id), ElementsAre());
    Travel::CloseWishPanel();
    Play::Wait(2);
    EXPECT_EQ(Play::Texts("m_levelBtn"), Lines{"Levels"});
    EXPECT_FALSE(Play::Find("m_yurbeladBtn"));
}

class DailyTasksTest : public TaskFixture {
protected:
    DailyTasksTest() { Travel::ToTask(3020108); }

    static DailyTasks& Dailies() { return TaskProxy::Find()->Dailies(); }
    // More than a read: it has the model set up the day's tasks first. One test calls it for that
    // effect alone.
    static Ids Today() {
        Dailies().InitTaskDailies();
        Ids ids;
        for (const auto& task : Dailies().TaskDailies()) ids.push_back(task->Id);
        return ids;
    }
    /// To a minute before the end of that weekday, in UTC+8.
    static void GoTo(int weekday) {
        do {
            // The 120 seconds carry the loop on to the next day. At 60 seconds before midnight,
            // now + 120 is 60 seconds past it, so the pause comes to a full 86400 seconds. Without
            // them it would be 0 and the loop would stay on the same day.
            const int64_t now = SynServerTime::Instance().ServetTimeSec();
            Play::Pause(static_cast<double>(TimeHelper::GetTimeStamp24(now + 120) - 60 - now));
            // Has to come before the ids are read, so that they belong to the new day. Their tens
            // digit is the weekday: 3030011 gives 1, 3030022 gives 2.
            SynServerTime::Instance().SynchronousServerTime();
        } while (Today().at(0) / 10 % 10 != weekday);
    }
};

TEST_F(DailyTasksTest, NothingCountsUntilTheyAreStartedAndANewDayReplacesThem) {
    Raise(Event::Task_UpdateTaskDailyProgress, TaskDailyType::FinishMatch, 1);
    EXPECT_TRUE(PlayerTaskInfo::TaskDalies().empty());

    GoTo(7);
    const CalendarTime sunday = TimeHelper::TimestampToDataTime(SynServerTime::Instance().ServetTimeSec());
    // Works out the weekday from the calendar date, independently of the task ids, to prove that
    // digit 7 is Sunday.
    const std::chrono::sys_days date = std::chrono::year(sunday.year) / sunday.month / sunday.day;
    EXPECT_EQ(std::chrono::weekday(date), std::chrono::Sunday);
    // Midnight is 60 seconds away, so this just crosses it. Monday's three tasks take the place of
    // Sunday's and are not added to them.
    Play::Pause(61);
    SynServerTime::Instance().SynchronousServerTime();
    EXPECT_THAT(Today(), ElementsAre(3030011, 3030012, 3030013));
    EXPECT_EQ(PlayerTaskInfo::TaskDalies().size(), 3u);
}

TEST_F(DailyTasksTest, ARowPaysBothItsRewardsOnceAndAnAdRowOnlyForItsAd) {
    GoTo(1);
    const auto rows = Tasks::ShowDailyRows();
    const int gold = Balance(Gold), diamonds = Balance(Diamond);
    Raise(Event::Task_UpdateTaskDailyProgress, TaskDailyType::FinishMatch, 2);
    // Held so that the same button can be clicked before the goal is reached and again after the
    // claim. Both clicks must pay nothing. Two of three matches show as 66%, cut off and not
    // rounded, and two more stop at 100%.
    const Ref<UI::Widget> claim = Play::Find("daily3030011/btn_receive");
    claim->Click();
    EXPECT_EQ(Play::Texts("daily3030011/task_barText"), Lines{"Progress:66%"});
    Raise(Event::Task_UpdateTaskDailyProgress, TaskDailyType::FinishMatch, 2);
    EXPECT_EQ(Play::Texts("daily3030011/task_barText"), Lines{"Progress:100%"});
    Play::Press("daily3030011/btn_receive");
    CloseRewards();
    claim->Click();
    EXPECT_EQ(Balance(Gold), gold + 60);
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(1020201), 3);

    EXPECT_FALSE(Play::Find("daily3030013/btn_receive"));
    // Each event is half right: the proper kind of ad with another task's id, then the proper id
    // with another kind of ad. Neither may pay diamonds.
    Raise(Event::Ad_OnADPlayComplete, ADType::FinishTaskDaily, 3030012);
    Raise(Event::Ad_OnADPlayComplete, ADType::RewardGold, 3030013);
    EXPECT_EQ(Balance(Diamond), diamonds);
    Play::Press("daily3030013/btn_watchAd");
    Play::WatchAd();
    EXPECT_EQ(Balance(Diamond), diamonds + 30);
    EXPECT_THAT(Today(), ElementsAre(3030012, 3030011, 3030013));
}

TEST_F(DailyTasksTest, FruitIsCountedInTheBackpackAndTakenFromIt) {
    constexpr int Berry = 1020201;
    GoTo(1);
    // Moves from a minute before Tuesday to a minute after it, where the berry task is due.
    Play::Pause(120);
    // One berry arrives before the day's tasks are set up and one after. Both count, giving 2 of 3
    // or 66%, and the restart keeps them. Two more make 4, of which the claim takes 3.
    Raise(Event::User_AddPackageItem, Berry, 1);
    SynServerTime::Instance().SynchronousServerTime();
    Today();
    Raise(Event::User_AddPackageItem, Berry, 1);
    Restart(Play::Ending::Quit);
    const auto rows = Tasks::ShowDailyRows();
    EXPECT_EQ(Play::Texts("daily3030022/task_barText"), Lines{"Progress:66%"});

    Raise(Event::User_AddPackageItem, Berry, 2);
    Play::Press("daily3030022/btn_receive");
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(Berry), 1);
}

TEST_F(DailyTasksTest, AFinishedTaskUnlocksOneAndThatIsAnnouncedOnce) {
    // Edited before the day's tasks are set up, so that the row already depends on 3020108 when it
    // is first used.
    EditRow<TaskDailyCfgManager>(3030012, [](auto& task) { task.unlockNum = 3020108; });
    GoTo(1);
    int changes = 0;
    EventCenter::Instance().AddEventListener(Event::Task_TaskDailyUnlockChaneg, Bind(scope_, [&] { ++changes; }));
    Dailies().CheckTaskDailiesUnlock();
    // The unlock may be announced once, whether the event or the next check finds it. The check
    // before it and the second one after it must stay silent.
    Raise(Event::Task_TaskNamedComplete, 3020108);
    Dailies().CheckTaskDailiesUnlock();
    Dailies().CheckTaskDailiesUnlock();
    EXPECT_EQ(changes, 1);
}

}  // namespace
}  // namespace Game
