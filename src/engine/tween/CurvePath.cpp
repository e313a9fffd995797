/*
 * Flattens the points and their curves into marks that carry their distance from the start, then
 * finds a position by searching those distances.
 */
#include "engine/tween/CurvePath.h"

#include <algorithm>

namespace Engine {

CurvePath::CurvePath(const std::vector<PathPoint>& points) {
    constexpr int StepsPerCurve = 32;
    const auto mark = [this](Vec2 position) {
        const float distance =
            marks_.empty() ? 0 : marks_.back().distance + (position - marks_.back().position).Length();
        marks_.push_back({position, distance});
    };
    for (std::size_t i = 0; i < points.size(); ++i) {
        const auto& [from, control] = points[i];
        mark(from);
        if (!control || i + 1 == points.size()) continue;
        // Both ends are left out, since the points themselves are marked by the outer loop.
        for (int step = 1; step < StepsPerCurve; ++step) {
            const float t = static_cast<float>(step) / StepsPerCurve;
            mark(Lerp(Lerp(from, *control, t), Lerp(*control, points[i + 1].position, t), t));
        }
    }
}

Vec2 CurvePath::At(float progress) const {
    if (marks_.empty()) return {};
    const float distance = std::max(progress, 0.0f) * marks_.back().distance;
    // Takes the first mark strictly further on, so the division below is never by zero. With marks
    // at 0, 10 and 30, progress 0.5 is distance 15, a quarter of the second stretch.
    const auto next = std::ranges::upper_bound(marks_, distance, {}, &Mark::distance);
    if (next == marks_.end() || next == marks_.begin()) return marks_.back().position;
    const Mark& last = *(next - 1);
    return Lerp(last.position, next->position, (distance - last.distance) / (next->distance - last.distance));
}

}  // namespace Engine
