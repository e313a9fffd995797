/*
 * Works out what a view costs from the list of batches that the current picture is built into, and
 * times how long a view takes to open. Batches and texture memory come from a newly built batch at
 * each call, so callers must run the frames that a change needs before they ask.
 */
#include "Costs.h"

#include <chrono>
#include <set>

#include "engine/app/Frame.h"
#include "engine/app/Snapshot.h"
#include "support/driver/Play.h"

namespace Engine::Costs {

double RealSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

int Batches() {
    Batch batch;
    Snapshot::Build(batch);
    return static_cast<int>(batch.Runs().size());
}

int BatchesAddedBy(const std::function<void()>& show) {
    // Counted before `show` runs. The result is negative if `show` leaves fewer batches than there
    // were.
    const int before = Batches();
    show();
    return Batches() - before;
}

double TextureMegabytes() {
    Batch batch;
    Snapshot::Build(batch);
    std::set<const Texture*> counted;
    double bytes = 0;
    for (const Batch::Run& run : batch.Runs()) {
        // The insertion succeeds once per texture, so one that several runs share is counted a
        // single time. Runs without a texture add nothing.
        if (run.texture && counted.insert(run.texture.get()).second) {
            // Four bytes a pixel: a 1000x500 texture counts as 2 MB.
            bytes += 4.0 * run.texture->Width() * run.texture->Height();
        }
    }
    return bytes / 1e6;
}

void OpeningFrame(benchmark::State& state, const std::function<void()>& open, const std::function<void()>& close) {
    const double start = RealSeconds();
    open();
    Frame::Run();
    state.counters["firstMs"] = (RealSeconds() - start) * 1000;
    // Starts with the view open from the first round and leaves it open at the end, so a caller
    // that needs it gone must close it.
    for (auto _ : state) {
        state.PauseTiming();
        close();
        state.ResumeTiming();
        open();
        Frame::Run();
    }
}

void OpeningFrame(benchmark::State& state, Game::GameEvent<> open, Game::GameEvent<> close) {
    const auto closeAndSettle = [close] {
        // Two frames let the closing finish while the clock is paused; otherwise the rest of it
        // would fall into the next opening.
        Game::Raise(close);
        Play::Frames(2);
    };
    OpeningFrame(state, [open] { Game::Raise(open); }, closeAndSettle);
}

}  // namespace Engine::Costs
