#include "engine/app/Frame.h"
#include "engine/app/Snapshot.h"
#include "engine/app/StateDump.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Task.h"
#include "engine/tween/SceneTweens.h"
#include "support/EngineTest.h"
#include "support/driver/Place.h"

namespace Engine {
namespace {

constexpr Vec2 WindowSize{320, 180};

Task Wander(Ref<SceneObject> walker) {
    while (true) {
        TweenPosition(walker, {Random::Rules().Float(-5, 5), Random::Rules().Float(-3, 3), 0}, 0.4);
        co_await Seconds{Random::Looks().Float(0.1f, 0.3f)};
    }
}

/// Plays particles, skeletons, tweens, tasks and windows with touches, and dumps the state four times a second.
std::string PlayAndDump(std::uint64_t seed, bool inWindow) {
    const Sandbox sandbox({.size = WindowSize});
    Random::SeedRun(seed);
    Window* window = inWindow ? Window::Open("test", WindowSize) : nullptr;
    EXPECT_EQ(window != nullptr, inWindow);

    std::string dumps;
    Scope scope;
    Frame::AtEnd().Add(Bind(scope, [&] {
        if (Clock::Frame() % 15 == 0) dumps += DumpState();
        if (!window || Clock::Frame() % 5 != 0) return;
        Batch batch;
        Snapshot::Build(batch);
        window->Show(batch);
    }));
    for (const char* place : {"gallery-particles", "gallery-skeletons", "gallery-windows"}) {
        Place::Named(place)->Visit();
        const auto walker = SceneObject::Create("Walker");
        StartTask(walker, Wander(walker));
        Play::Wait(0.5);
    }
    return dumps;
}

using RepeatabilityTest = EngineTest;

TEST_F(RepeatabilityTest, TheSameSeedAndInputGiveTheSameStateWithAndWithoutAWindow) {
    const std::string first = PlayAndDump(7, false);
    for (const char* part : {"Walker", "tween", "Wander"}) EXPECT_NE(first.find(part), std::string::npos) << part;
    // Compared as truths: a printed difference would be megabytes long.
    EXPECT_TRUE(PlayAndDump(7, false) == first);
    EXPECT_TRUE(PlayAndDump(7, true) == first);
    EXPECT_FALSE(PlayAndDump(8, false) == first);
}

}  // namespace
}  // namespace Engine
