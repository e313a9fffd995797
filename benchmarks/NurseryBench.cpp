/*
 * Times a frame of a nursery with every field planted, at rest and during a drag, and the opening
 * of that nursery. Both benchmarks plant the garden first, since the crops have to be there before
 * the view is built.
 */
#include "Costs.h"
#include "Figure.h"
#include "plant/PlantProxy.h"
#include "support/driver/Nursery.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"

namespace Game {
namespace {

void StartWithEveryFieldPlanted() {
    Nursery::StartInGarden(40);
    // Spreads crops 1 to 6 over the fields: Id 6 gets crop 1, Id 7 gets crop 2.
    for (const auto& field : PlantProxy::Find()->FieldDatas) field->PlantCrop(field->Id % 6 + 1);
}

/// With the argument 1 a crop is dragged to and fro across the bed. The garden behind it lives on, and counts.
void NurseryFrame(benchmark::State& state) {
    const Sandbox sandbox;
    StartWithEveryFieldPlanted();
    Nursery::Open();
    const bool drags = state.range(0) == 1;
    if (drags) Play::TouchDown(Nursery::PointOf(1));
    int frame = 0;
    // The finger moves on one point every four frames: frames 4 to 7 touch point 2, 140 to 143
    // point 36, and frame 144 is back at point 1.
    for (auto _ : state) drags ? Play::TouchMove(Nursery::PointOf(++frame / 4 % 36 + 1)) : Play::Frames();
    state.counters["batches"] = Costs::Batches();
}
BENCHMARK(NurseryFrame)->Arg(0)->Arg(1);
const Figure atRest("a frame of a full nursery", Milliseconds("NurseryFrame/0"), AtMost(0.1));
const Figure dragging("the same during a drag", Milliseconds("NurseryFrame/1"), AtMost(0.1));
const Figure batches("batches of a full nursery during a drag", Counted("NurseryFrame/1", "batches"), AtMost(15));

void NurseryOpens(benchmark::State& state) {
    const Sandbox sandbox;
    StartWithEveryFieldPlanted();
    Costs::OpeningFrame(state, GameEventType::Plant_BuildPlantMediator, GameEventType::Plant_ClosePlantMediator);
}
BENCHMARK(NurseryOpens);
const Figure opening("opening a full nursery", Milliseconds("NurseryOpens"), AtMost(8));

}  // namespace
}  // namespace Game
