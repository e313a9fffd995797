/*
 * Measures a kitchen in the garden's house: a still frame of it, its batches, and the frame that
 * opens it. `PrepareKitchen` has to come first, as it starts the game and sets how many pieces the
 * room holds; `OpenRoom` then shows it by raising an event.
 */
#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "engine/app/Frame.h"
#include "support/driver/Play.h"
#include "support/driver/Rooms.h"

namespace Game {
namespace {

void PrepareKitchen(int pieces) {
    Rooms::StartInGarden();
    Rooms::Prepare(Rooms::Kitchen, pieces, /*style=*/2);
    Play::Wait(5);
}

void OpenRoom(FurnishShowType type) {
    Raise(GameEventType::Furnish_BuildFurnishMediator, type);
}

// The garden goes on unseen behind the room, so its logic is in the figure too.
void StillRoom(benchmark::State& state, int pieces, FurnishShowType type) {
    const Sandbox sandbox;
    PrepareKitchen(pieces);
    OpenRoom(type);
    Play::Wait(1);
    // Counted once, after the second of waiting and before the loop, so that counting adds nothing
    // to the timed frames.
    state.counters["batches"] = Costs::Batches();
    for (auto _ : state) Frame::Run();
}
// The second argument becomes part of the benchmark's name, and the figures below find their
// results by it, as in "StillRoom/furnished".
BENCHMARK_CAPTURE(StillRoom, furnished, 11, FurnishShowType::Normal)->Iterations(2000);
BENCHMARK_CAPTURE(StillRoom, markers, 6, FurnishShowType::FurnishModel)->Iterations(2000);
const Figure still("a frame of a furnished room", Milliseconds("StillRoom/furnished"), AtMost(0.1));
const Figure batches("batches of a furnished room", Counted("StillRoom/furnished", "batches"), AtMost(15));
const Figure marked("a frame of a room with four markers", Milliseconds("StillRoom/markers"), AtMost(0.1));

void OpeningRoom(benchmark::State& state) {
    const Sandbox sandbox;
    PrepareKitchen(11);
    // The first function is the opening to be measured; the second undoes it, so that each round
    // starts from the garden again.
    Costs::OpeningFrame(
        state, [] { OpenRoom(FurnishShowType::Normal); },
        [] {
            Raise(GameEventType::Furnish_CloseFurnishMediator);
            Raise(GameEventType::MainView_Back2MainView, /*resetCount=*/true);  // or the raffle would open
            Frame::Run();
        });
}
BENCHMARK(OpeningRoom)->Iterations(50);
const Figure opening("opening a furnished room", Milliseconds("OpeningRoom"), AtMost(8));

}  // namespace
}  // namespace Game
