/*
 * Measures a board that holds a wide mix of pieces, grass and covers: how long it takes to build
 * and how many batches it needs. Both benchmarks lay the same picture in a sandbox of their own.
 * The first tears the board down with the clock paused and times the building alone; the second
 * lets the board settle and counts batches once.
 */
#include "Costs.h"
#include "Figure.h"
#include "engine/scene/Scenes.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/effects/MatchObjectPoolManager.h"
#include "match/level/MatchMediator.h"
#include "support/driver/Play.h"
#include "support/robot/Board.h"

namespace Game {
namespace {

// Nine rows of twelve characters. The different pieces stand in the first four rows, and one
// repeated character fills the rest. The lists for grass and covers are shorter, as they stop
// after their last row with content.
const BoardPicture EveryKind = {
    .pieces = {"bgorypvn::::",  //
               "+-|*Y@::::::",  //
               "CsStTwWP::::",  //
               "MaAD1234::::",  //
               "::::::::::::",  //
               "::::::::::::",  //
               "::::::::::::",  //
               "::::::::::::",  //
               "::::::::::::"},
    .grid = {"           )", "", "", "", "", "", "", "", "   x     ("},
    .grass = {"", "", "", "", "", "", "", "1234cC"},
    .covers = {"", "", "", "", "vVrR123"},
    .refills = true,
};

// Each round loads its templates anew, as each level does.
void BoardBuild(benchmark::State& state) {
    const Sandbox sandbox;
    Board::Lay(EveryKind);
    // The root and the camera are fetched once, before the first round destroys the controller
    // that the camera is read from. Every rebuild gets the same two.
    const Ref<SceneObject> root = Scenes::Find("Match");
    const Ref<Camera> effectCamera = MatchOperationController::Instance().TopCamera;
    for (auto _ : state) {
        // Taking down the previous board stays out of the time. The frames after it let the
        // destruction settle, and the new level scope has to begin before the clock resumes so
        // that the build loads its templates again.
        state.PauseTiming();
        MatchOperationController::Instance().DestroyGameController();
        MatchDestroyController::Instance().DestroyMatchController();
        MatchContext::Instance().DestroyMatchContext();
        MatchObjectPoolManager::Instance().DestroyMatchObjectPoolManager();
        Play::Frames();
        LevelScope::Begin();
        state.ResumeTiming();

        MatchOperationController::Instance().InitGameController(root, effectCamera);
        MatchContext::Instance().InitMatchContext(root);
        MatchOperationController::Instance().GamePrepare();
    }
}
BENCHMARK(BoardBuild)->Iterations(20);
const Figure build("building a full board with its pools", Milliseconds("BoardBuild"), AtMost(30));

void BoardBatches(benchmark::State& state) {
    const Sandbox sandbox;
    Board::Lay(EveryKind);
    Play::Wait(1.5);
    // Hidden before the count, so that the mediator's view adds no batches to those of the board.
    MatchMediator::Find()->ChangeVisible(false);
    for (auto _ : state) state.counters["batches"] = Costs::Batches();
}
BENCHMARK(BoardBatches)->Iterations(1);
const Figure batches("batches of a full board with every kind", Counted("BoardBatches", "batches"), AtMost(8));

}  // namespace
}  // namespace Game
