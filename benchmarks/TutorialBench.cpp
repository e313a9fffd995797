#include "Costs.h"
#include "Figure.h"
#include "core/Prelude.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Tutorial.h"

namespace Game {
namespace {

/// A step with a dark screen, a hole, a speaker and a finger, which follows its target in every frame.
void TutorialStep(benchmark::State& state) {
    const Sandbox sandbox;
    Garden::Enter(0);
    Play::Wait(4);
    state.counters["batches"] = Costs::BatchesAddedBy([] {
        Tutorial::Begin(9010201);
        Play::Wait(1);
    });
    for (auto _ : state) Play::Frames();
}
BENCHMARK(TutorialStep);
const Figure batches("batches that a step of the tutorial adds", Counted("TutorialStep", "batches"), AtMost(6));

}  // namespace
}  // namespace Game
