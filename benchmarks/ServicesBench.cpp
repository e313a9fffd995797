#include "Figure.h"
#include "core/Prelude.h"
#include "core/services/FirebasePoint.h"
#include "engine/app/Frame.h"
#include "services/StandIns.h"

namespace Game {
namespace {

using namespace Engine;

// With the virtual clock the next frame does the worker's part, so that frame is not timed.
void RecordedEvent(benchmark::State& state) {
    const Sandbox sandbox;
    InstallStandIns();
    for (auto _ : state) {
        FirebasePoint::StartPurchaseItems("shop", 1020005, 3, "match", 900);
        state.PauseTiming();
        Frame::Run();
        state.ResumeTiming();
    }
}
BENCHMARK(RecordedEvent)->Iterations(5000);
const Figure recorded("a recorded analytics event with its four properties", InMicroseconds("RecordedEvent"),
                      AtMost(20));

}  // namespace
}  // namespace Game
