/*
 * Enters a sample level and counts the batches that showing the in-level screen adds to the
 * picture.
 */
#include "Costs.h"
#include "Figure.h"
#include "match/level/MatchMediator.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

void LevelScreen(benchmark::State& state) {
    const Sandbox sandbox;
    Play::StartGame();
    Travel::ThroughLogin();
    Travel::ToMatch(SampleLevel());
    for (auto _ : state) {
        // Hidden first, so that showing the screen is the only change inside the counted call.
        MatchMediator::Find()->ChangeVisible(false);
        state.counters["batches"] = Costs::BatchesAddedBy([] { MatchMediator::Find()->ChangeVisible(true); });
    }
}
BENCHMARK(LevelScreen)->Iterations(1);
const Figure batches("batches that the in-level screen adds", Counted("LevelScreen", "batches"), AtMost(20));

}  // namespace
}  // namespace Game
