#include "Figure.h"
#include "engine/app/Frame.h"
#include "engine/base/Task.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/tween/SceneTweens.h"

namespace Engine {
namespace {

struct Drifter final : Component {
    void OnFrame() override { Owner().SetLocalPosition(Owner().LocalPosition() + Vec3{0.001f, 0, 0}); }
};

Task Tick(double seconds) {
    for (;;) co_await Seconds{seconds};
}

/// 200 objects with sprites in groups of ten; each group has a component with a frame step, and a tween.
void NormalScene(benchmark::State& state) {
    const Sandbox sandbox;
    for (int group = 0; group < 20; ++group) {
        const auto parent = SceneObject::Create("Group");
        parent->Add<Drifter>();
        for (int i = 0; i < 9; ++i) SceneObject::Create("Piece", parent)->Add<SpriteRenderer>();
        TweenPosition(parent->ChildAt(0), {1, 2, 0}, 0.8).WithLoops(ForEver, LoopKind::ThereAndBack);
        if (group < 10) StartTask(parent, Tick(group * 0.05));
    }
    for (auto _ : state) Frame::Run();
}
BENCHMARK(NormalScene);

const Figure frames("logical frames without a window: 200 objects, 20 tweens, 10 tasks", PerSecond("NormalScene"),
                    AtLeast(200'000));

}  // namespace
}  // namespace Engine
