/*
 * Brings the game to a chosen point of the task list and opens the windows that belong there. Most
 * places start through Enter with the id of the next task; those after the end of the story travel
 * there instead. Data that a window shows is changed before the window or its event is asked for,
 * and a closing wait picks the moment at which the place rests.
 */
#include "support/driver/Tasks.h"

#include "core/events/EventCenter.h"
#include "engine/base/PerRun.h"
#include "support/EditRow.h"
#include "support/driver/Place.h"
#include "support/driver/Rooms.h"
#include "support/driver/Travel.h"
#include "task/model/RoomTasks.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StillToCome.h"

namespace Game {
namespace {

using Event = GameEventType;

void Enter(int nextTask) {
    Play::StartGame();
    Travel::ToTask(nextTask);
}

void OpenWindowAt(int nextTask) {
    Enter(nextTask);
    Tasks::OpenWindow();
}

const Place first("tasks", "the task window of a new player", [] { OpenWindowAt(3020101); });

const Place finished("tasks-finished", "back from a task: its tick lands; --after shows the rest", [] {
    Enter(3020202);
    Tasks::Start(3020202);
    Tasks::ConfirmStyle();
    // The short wait below counts from the moment the list is back and not from the confirmation,
    // however long the way back takes.
    Play::WaitFor("m_TaskItemLst");
    Play::Wait(0.36);
});

const Place four("tasks-four", "both branches of chapter 3 and both side tasks", [] { OpenWindowAt(3020302); });

const Place paying("tasks-paying", "three Yurbels on their way to a card", [] {
    Enter(3020303);
    Tasks::OpenWindow();
    Tasks::PressGo(3020303);
    // Long enough for the flight to begin and short enough that it is not over.
    Play::Wait(0.55);
});

const Place box("tasks-box", "boxes that are taken, ready and closed, and what the last one holds", [] {
    Enter(3020110);
    // Index 0 is noted as taken before the window opens, so that the window is built with that box
    // already emptied.
    PlayerTaskInfo::GotRewardIndexList().push_back(0);
    Tasks::OpenWindow();
    Play::Press("m_forthBoxBtn");
});

const Place chapter("tasks-chapter", "the boxes that were left in chapter 1, after its bar has filled", [] {
    Enter(3020113);
    Tasks::OpenWindow();
    Play::Press("frame/closeButton");
    Play::Wait(0.5);
    const int chapterId = PlayerTaskInfo::ChapterID();
    // The points are set to exactly the chapter's configured total, which fills the bar. This and
    // the edit of the row below come before the event, which leads to the reward window waited
    // for.
    PlayerTaskInfo::SetChapterPoint(chapterId, ChapterCfgManager::Instance().GetConfigByID(chapterId)->yurbelNum);
    EditRow<ChapterCfgManager>(3010002, [](ChapterConfig& row) { row.chapterPlotId = 0; });
    Raise(Event::Task_BuildTaskMediator);
    Play::WaitFor("RewardWindow/m_list");
    Play::Wait(1.5);
});

const Place end("tasks-end", "the last card, which says that the story will go on", [] {
    Play::StartGame();
    Travel::ToEndOfStory();
    Tasks::OpenWindow();
});

const Place dailies("daily-rows", "the rows of the daily tasks, which no panel lists", [] {
    Enter(3020108);
    // The rows are owned by whoever holds the vector. Kept in PerRun, they outlive this function;
    // in a local variable they would be gone as soon as it returned.
    PerRun<std::vector<Own<TaskDailyViewItem>>>() = Tasks::ShowDailyRows();
    Raise(Event::Task_UpdateTaskDailyProgress, TaskDailyType::FinishMatch, 2);
});

const Place choice("task-choice", "how to thank Rowan, without the gold for a hammer", [] {
    Enter(3020112);
    // The gold is taken before the choice is built, so that the window opens on the smaller sum.
    Raise(Event::MainView_ReduceUserResource, ResourceType::Gold, 560);
    Raise(Event::Task_BuildTaskChooseMediator, 5070001, 3020112);
    Play::Wait(0.6);
});

const Place name("task-name", "naming the pigeon", [] {
    Enter(3020108);
    Tasks::Start(3020108);
    Play::Wait(0.5);
});

const Place rooms("room-tasks", "today's room tasks: claimable, under way and claimed", [] {
    Enter(3020107);
    const auto tasks = RoomTasks::RoomTaskDatas();
    // Three states are made from three tasks: number 1 is under way, 0 and 2 are complete, and of
    // those only 0 is also received, which leaves 2 to be claimed. With fewer than three tasks
    // at() throws.
    tasks.at(1)->Progress = 35;
    for (const int done : {0, 2}) {
        tasks.at(done)->Progress = tasks.at(done)->Config->needNum;
        tasks.at(done)->Complete = true;
    }
    tasks.at(0)->Receive = true;
    Rooms::Prepare(Rooms::Living, 3);
    Rooms::Enter();
    Play::Press("m_btntask");
    Play::Wait(0.6);
});

const Place afterTheEnd("room-tasks-none", "after the last level: no task is left, and the list says so", [] {
    Play::StartGame();
    Travel::ToEndOfStory();
    // One past the last level is the first number for which there is no level. It is set before
    // the room is entered.
    PlayerMatchInfo::SetCurrentLevelIDByGM(StillToCome::LastLevel() + 1);
    Rooms::Enter();
    Play::Press("m_btntask");
    Play::Wait(0.6);
});

}  // namespace
}  // namespace Game
