#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "support/driver/GuideRoads.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Tutorial.h"

namespace Game {
namespace {

/// The batches that a step adds, and its frames, in which it follows its target. The argument is its Guide row.
void TutorialStep(benchmark::State& state) {
    const Sandbox sandbox;
    const int step = static_cast<int>(state.range(0));
    Tutorial::Reach(step);
    Raise(GameEventType::BeginnerTutorial_CloseBeginnerTutorialMediator);
    Play::Frames();
    state.counters["batches"] = Costs::BatchesAddedBy([step] {
        Tutorial::Begin(step);
        Play::Wait(1);  // the finger's ripple or trail shows
    });
    for (auto _ : state) Play::Frames();
}
BENCHMARK(TutorialStep)->Arg(9010401)->Arg(9010201);
const Figure onBoard("batches of a tutorial step on the board", Counted("TutorialStep/9010401", "batches"), AtMost(6));
const Figure onHud("the same on a button of the main view", Counted("TutorialStep/9010201", "batches"), AtMost(6));

}  // namespace
}  // namespace Game
