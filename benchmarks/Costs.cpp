#include "Costs.h"

#include <chrono>
#include <set>

#include "engine/app/Frame.h"
#include "engine/app/Snapshot.h"

namespace Engine::Costs {

int Batches() {
    Batch batch;
    Snapshot::Build(batch);
    return static_cast<int>(batch.Runs().size());
}

int BatchesAddedBy(const std::function<void()>& show) {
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
        if (run.texture && counted.insert(run.texture.get()).second) {
            bytes += 4.0 * run.texture->Width() * run.texture->Height();
        }
    }
    return bytes / 1e6;
}

void OpeningFrame(benchmark::State& state, const std::function<void()>& open, const std::function<void()>& close) {
    using namespace std::chrono;
    const auto start = steady_clock::now();
    open();
    Frame::Run();
    state.counters["firstMs"] = duration<double, std::milli>(steady_clock::now() - start).count();
    for (auto _ : state) {
        state.PauseTiming();
        close();
        state.ResumeTiming();
        open();
        Frame::Run();
    }
}

}  // namespace Engine::Costs
