#include "engine/base/SlowSteps.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Engine::SlowSteps {
namespace {

/// A step of so many pixels passes for smooth when there is one every so many frames.
constexpr std::pair<int, float> SmoothSteps[] = {{LongestPause, 0.5f}, {4, 0.75f}, {2, 1.5f}};
/// A step of one in 64 shades is like one of half a pixel.
constexpr float PixelsToATint = 32;

}  // namespace

int PauseFor(float pixels) {
    for (const auto& [pause, step] : SmoothSteps) {
        if (pixels * static_cast<float>(pause) <= step * LongestPause) return pause;
    }
    return 1;
}

float WayBetween(const Affine& from, const Affine& to, const Rect& area) {
    float way = 0;
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
        const Vec2 at = area.Position() + area.Size() * corner;
        way = std::max(way, (from.Apply(at) - to.Apply(at)).Length());
    }
    const float enlarged = std::min(to.xAxis.Length(), to.yAxis.Length());
    return way / std::max(enlarged, 1.0f);
}

float WayBetween(Color from, Color to) {
    const float channels[] = {from.r - to.r, from.g - to.g, from.b - to.b, from.a - to.a};
    float most = 0;
    for (const float channel : channels) most = std::max(most, std::abs(channel));
    return most * PixelsToATint;
}

}  // namespace Engine::SlowSteps
