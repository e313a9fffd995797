#include <algorithm>
#include <cmath>

#include "Figure.h"
#include "engine/app/Snapshot.h"
#include "engine/app/Window.h"
#include "engine/base/Console.h"
#include "engine/render/Boxes.h"
#include "support/driver/Place.h"

namespace Engine {
namespace {

using Polygon = std::vector<Vec2>;

/// The part in which `depth` is not negative.
Polygon Cut(const Polygon& polygon, const auto& depth) {
    Polygon kept;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Vec2 from = polygon[i], to = polygon[(i + 1) % polygon.size()];
        if (depth(from) >= 0) kept.push_back(from);
        if ((depth(from) >= 0) != (depth(to) >= 0))
            kept.push_back(Lerp(from, to, depth(from) / (depth(from) - depth(to))));
    }
    return kept;
}

double AreaWithin(Polygon polygon, const Rect& box) {
    polygon = Cut(polygon, [&](Vec2 p) { return p.x - box.x; });
    polygon = Cut(polygon, [&](Vec2 p) { return p.y - box.y; });
    polygon = Cut(polygon, [&](Vec2 p) { return box.x + box.width - p.x; });
    polygon = Cut(polygon, [&](Vec2 p) { return box.y + box.height - p.y; });
    double twice = 0;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Vec2 from = polygon[i], to = polygon[(i + 1) % polygon.size()];
        twice += double{from.x} * to.y - double{from.y} * to.x;
    }
    return std::abs(twice) / 2;
}

/// What the driver has to fill: each quad, seen or not, as far as it lies within its clip and these parts of the
/// window.
double WindowAreas(const Batch& batch, const std::vector<Rect>& parts) {
    std::vector<Batch::Vertex> room;
    auto corner = batch.VerticesByRun(room).begin();
    double area = 0;
    for (const Batch::Run& run : batch.Runs()) {
        for (int quad = 0; quad < run.quadCount; ++quad, corner += 4) {
            for (const Rect& part : parts) {
                area += AreaWithin({corner[0].position, corner[1].position, corner[2].position, corner[3].position},
                                   run.clip ? Intersect(*run.clip, part) : part);
            }
        }
    }
    return area / (batch.Size().x * batch.Size().y);
}

/// Not the galleries of parts and drawings, nor a moment of a blast or of opening eyes.
bool IsRestingScreen(std::string_view place) {
    return std::ranges::none_of(
        std::array{"gallery-", "facility-", "facilities-", "booster-", "pair-", "special-", "story-awakening"},
        [&](const char* start) { return place.starts_with(start); });
}

void Overdraw(benchmark::State& state) {
    double most = 0;
    for (auto _ : state) {
        for (const Place* place : Place::All()) {
            if (!IsRestingScreen(place->name)) continue;
            const Sandbox sandbox;
            place->Visit();
            Play::Wait(1);
            Batch batch;
            Snapshot::Build(batch);
            const double areas = WindowAreas(batch, {{0, 0, batch.Size().x, batch.Size().y}});
            if (areas > most) state.SetLabel(place->name);
            most = std::max(most, areas);
        }
    }
    state.counters["areas"] = most;
}
BENCHMARK(Overdraw)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);
const Figure overdraw("area of all quads on any resting screen", Counted("Overdraw", "areas", "windows"), AtMost(5));

/// Of the pictures of half a second, on average, when the window's buffer is known and no kept picture is copied.
double RedrawnAreas(const char* place) {
    constexpr int Pictures = 30;
    const Sandbox sandbox;
    Place::Named(place)->Visit();
    Play::Wait(1);
    Batch batch;
    BatchRenderer& renderer = Window::ForPictures()->Drawing();
    double areas = 0;
    for (int picture = 0; picture <= Pictures; ++picture) {
        Play::Frames();
        Snapshot::Build(batch);
        renderer.DrawToWindow(batch, /*bufferAge=*/1);
        if (picture > 0) areas += WindowAreas(batch, renderer.Redrawn());
    }
    return areas / Pictures;
}

void Redrawn(benchmark::State& state, std::initializer_list<const char*> places) {
    double most = 0;
    for (auto _ : state) {
        for (const char* place : places) {
            const double areas = RedrawnAreas(place);
            if (areas > most) state.SetLabel(place);
            most = std::max(most, areas);
        }
    }
    state.counters["areas"] = most;
}

void RedrawnScenes(benchmark::State& state) {
    Redrawn(state, {"world-yard", "world-lake", "world-orchard", "board", "board-shapes", "level-screen", "room-living",
                    "room-bedroom", "room-kitchen", "nursery-full"});
}
BENCHMARK(RedrawnScenes)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);
const Figure scenes("area of the quads drawn anew in a resting garden, level or room",
                    Counted("RedrawnScenes", "areas", "windows"), AtMost(1));

void RedrawnWindows(benchmark::State& state) {
    Redrawn(state, {"level-info", "tasks", "tasks-four", "settings", "profile", "level-exit", "buy-steps", "room-buy"});
}
BENCHMARK(RedrawnWindows)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);
const Figure windows("the same under a window", Counted("RedrawnWindows", "areas", "windows"), AtMost(2));

}  // namespace
}  // namespace Engine
