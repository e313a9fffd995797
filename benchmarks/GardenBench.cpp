#include <algorithm>

#include "Costs.h"
#include "Figure.h"
#include "PlayedGame.h"
#include "engine/app/Frame.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Stories.h"
#include "support/driver/Travel.h"
#include "world/CameraController.h"

namespace Game {
namespace {

void LivingGarden(benchmark::State& state) {
    const Sandbox sandbox;
    Garden::Enter(Garden::AllRestored);
    Play::Wait(20);  // until everybody is about
    for (auto _ : state) Frame::Run();
}
BENCHMARK(LivingGarden)->Iterations(7200);
const Figure frame("a frame of the restored garden", Milliseconds("LivingGarden"), AtMost(0.15));

/// Wherever the camera can stand, in steps of a few units, while life goes on.
int MostBatches() {
    int most = 0;
    for (float y = -21; y <= 34; y += 5) {
        for (float x = -74; x <= 50; x += 4) {
            CameraController::Instance()->OnMoveCameraTeleport({x, y, 0});
            Play::Frames(5);
            most = std::max(most, Costs::Batches());
        }
    }
    return most;
}

/// With the whole map in one picture.
double AllTextures() {
    CameraController::Instance()->OnMoveCameraTeleport({-12, 6, 0});
    CameraController::Instance()->OnSetCameraSizeInTime(48, 0);
    Play::Frames(2);
    return Costs::TextureMegabytes();
}

// The worst of the three styles counts. The main view is in both figures.
void GardenPictures(benchmark::State& state) {
    int batches = 0;
    double megabytes = 0;
    for (auto _ : state) {
        for (int style = 1; style <= 3; ++style) {
            const Sandbox sandbox;
            Garden::Enter(Garden::AllRestored, style);
            // The spring's story leaves a rainbow for good.
            Stories::Start(2131);
            Stories::Finish();
            Play::Wait(3);
            batches = std::max(batches, MostBatches());
            megabytes = std::max(megabytes, AllTextures());
        }
    }
    state.counters["batches"] = batches;
    state.counters["megabytes"] = megabytes;
}
BENCHMARK(GardenPictures)->Iterations(1);
const Figure batches("most batches anywhere in the restored garden", Counted("GardenPictures", "batches"), AtMost(45));
const Figure textures("textures of the restored garden", Counted("GardenPictures", "megabytes", "MB"), AtMost(150));

// With the mixed styles that a player chooses, and all that the stories have left.
void FinishedGarden(benchmark::State& state) {
    const Sandbox sandbox({.save = PlayedGame::Once().finishedSave});
    Play::StartGame();
    Travel::ThroughLogin();
    Play::Wait(3);
    for (auto _ : state) {
        state.counters["batches"] = MostBatches();
        state.counters["megabytes"] = AllTextures();
    }
}
BENCHMARK(FinishedGarden)->Iterations(1)->Repetitions(1);
const Figure finishedBatches("most batches in the garden at the journey's end", Counted("FinishedGarden", "batches"),
                             AtMost(45));
const Figure finishedTextures("textures of that garden", Counted("FinishedGarden", "megabytes", "MB"), AtMost(150));

}  // namespace
}  // namespace Game
