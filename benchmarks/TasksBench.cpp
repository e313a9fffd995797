#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "engine/app/Frame.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "task/model/OpenTasks.h"

namespace Game {
namespace {

using Event = GameEventType;

/// Four cards are open then, and most of the garden is in the save.
constexpr int InviteTheBees = 3020302;

void ToGarden() {
    Play::StartGame();
    Travel::ToTask(InviteTheBees);
    Play::Wait(5);
}

void OpenWindow() {
    Raise(Event::Task_BuildTaskMediator);
}

void CloseWindow() {
    Raise(Event::Task_CloseTaskMediator);
    Frame::Run();
}

// The save is taken at the end of the frame, so that is in the figure.
void FinishingTask(benchmark::State& state) {
    const Sandbox sandbox;
    ToGarden();
    Costs::OpeningFrame(
        state, [] { Raise(Event::Task_TaskFinished, TaskType::BuildModel, InviteTheBees); },
        [] {
            OpenTasks::Add(*TaskCfgManager::Instance().GetConfigByID(InviteTheBees));
            Raise(Event::Task_SetCurrentTaskInfo, InviteTheBees);  // or the window would open
        });
}
BENCHMARK(FinishingTask)->Iterations(100);
const Figure finishing("finishing a task, with its listeners and its save", Milliseconds("FinishingTask"), AtMost(2));

void OpeningTaskWindow(benchmark::State& state) {
    const Sandbox sandbox;
    ToGarden();
    // The main view makes way for the window, and its batches are not the window's to spend.
    Raise(Event::MainView_CloseMainViewMediator);
    state.counters["batches"] = Costs::BatchesAddedBy([] {
        OpenWindow();
        Play::Wait(1);
    });
    CloseWindow();
    Raise(Event::MainView_BuildMainViewMediator);
    Costs::OpeningFrame(state, OpenWindow, CloseWindow);
}
BENCHMARK(OpeningTaskWindow)->Iterations(200);
const Figure opening("opening the task window", Milliseconds("OpeningTaskWindow"), AtMost(4));
const Figure batches("batches that the task window adds", Counted("OpeningTaskWindow", "batches"), AtMost(12));

}  // namespace
}  // namespace Game
