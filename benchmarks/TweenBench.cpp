#include "Figure.h"
#include "engine/app/Frame.h"
#include "engine/tween/SceneTweens.h"

namespace Engine {
namespace {

void RunningTweens(benchmark::State& state) {
    const Sandbox sandbox;
    for (int i = 0; i < 2000; ++i) {
        TweenPosition(SceneObject::Create(), {1, 2, 0}, 0.5 + i * 0.001).WithLoops(ForEver, LoopKind::ThereAndBack);
    }
    for (auto _ : state) Frame::Run();
}
BENCHMARK(RunningTweens);
const Figure tweens("a logical frame with 2,000 running tweens", Milliseconds("RunningTweens"), AtMost(0.1));

}  // namespace
}  // namespace Engine
