#include <algorithm>
#include <cmath>
#include <map>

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
            const Corners<Vec2> at{corner[0].position, corner[1].position, corner[2].position, corner[3].position};
            const Rect box = BoxAround(at);
            for (const Rect& part : parts) {
                const Rect seen = run.clip ? Intersect(*run.clip, part) : part;
                if (Overlap(box, seen)) area += AreaWithin({at.begin(), at.end()}, seen);
            }
        }
    }
    return area / (batch.Size().x * batch.Size().y);
}

bool StartsWithAny(std::string_view text, std::initializer_list<std::string_view> starts) {
    return std::ranges::any_of(starts, [&](std::string_view start) { return text.starts_with(start); });
}

/// Not the galleries of parts and drawings, nor a moment of a blast or of opening eyes.
bool IsScreen(std::string_view place) {
    return !StartsWithAny(place,
                          {"gallery-", "facility-", "facilities-", "booster-", "pair-", "special-", "story-awakening"});
}

/// Whether it would stay like that, were the player to do nothing.
bool IsResting(std::string_view place) {
    return !StartsWithAny(place, {"area-unlock", "board-finale", "board-move", "doors", "flight", "launch",
                                  "login-opening", "mask-closing", "raffle-gold-turning", "world-effects"});
}

/// How long the show lasts with which some places begin; what it leaves stays.
double SecondsToRest(std::string_view place) {
    if (place == "level-passed" || place == "story-3091") return 20;
    return StartsWithAny(place, {"level-result", "login", "story-fog"}) ? 8 : 0;
}

/// A garden, level or room without a window over it, which would add a veil.
bool IsScene(std::string_view place, const Batch& picture) {
    return StartsWithAny(place, {"world-", "main", "board", "level-screen", "room-", "nursery-"}) &&
           picture.Veiling() <= 1;
}

/// Of the next pictures, on average, when the window's buffer is known and no kept picture is copied.
double RedrawnAreas() {
    constexpr int Pictures = 16;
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

void Overdraw(benchmark::State& state) {
    std::map<const char*, std::pair<double, std::string>> most;
    const auto count = [&](const char* counter, double areas, const std::string& place) {
        most[counter] = std::max(most[counter], {areas, place});
    };
    for (auto _ : state) {
        for (const Place* place : Place::All()) {
            if (!IsScreen(place->name)) continue;
            const Sandbox sandbox;
            place->Visit();
            Play::Wait(1);
            Batch batch;
            Snapshot::Build(batch);
            count("areas", WindowAreas(batch, {{0, 0, batch.Size().x, batch.Size().y}}), place->name);
            if (!IsResting(place->name)) continue;
            Play::Wait(SecondsToRest(place->name));
            count(IsScene(place->name, batch) ? "inScene" : "elsewhere", RedrawnAreas(), place->name);
        }
    }
    std::string label;
    for (const auto& [counter, worst] : most) {
        state.counters[counter] = worst.first;
        label += fmt::format("{}{}: {}", label.empty() ? "" : ", ", counter, worst.second);
    }
    state.SetLabel(label);
}
BENCHMARK(Overdraw)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);
const Figure overdraw("area of all quads on any screen", Counted("Overdraw", "areas", "windows"), AtMost(5));
const Figure scenes("area of the quads drawn anew in a resting garden, level or room",
                    Counted("Overdraw", "inScene", "windows"), AtMost(1));
const Figure elsewhere("the same under a window and on all other screens", Counted("Overdraw", "elsewhere", "windows"),
                       AtMost(2));

}  // namespace
}  // namespace Engine
