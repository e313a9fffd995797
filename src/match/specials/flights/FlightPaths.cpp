/*
 * Works out the points along which things fly over the board. Both paths start with an arc round a
 * circle and end with the target itself, to which the last stretch is straight. Nothing is kept
 * between calls.
 */
#include "match/specials/flights/FlightPaths.h"

#include <optional>

namespace Game::Flights {
namespace {

constexpr float Sqrt2 = std::numbers::sqrt2_v<float>;

/// The sign of a turn's angles.
enum Turn { Clockwise = -1, Anticlockwise = 1 };

/// A way round a circle, from the point at the angle `first`. Angles are degrees.
struct Loop {
    Vec2 centre;
    float radius;
    float first;
    Turn turn;

    /// How far from the first point, either way round, the loop points at the target.
    std::optional<float> AngleToTangent(Vec3 target) const {
        const Vec2 way = target.XY() - centre;
        // From inside the circle no tangent exists, and acos would get a value above 1. The small
        // margin also shuts out a target on the rim.
        if (way.Length() <= radius * 1.001f) return std::nullopt;
        const float towards = std::atan2(way.y, way.x), aside = std::acos(radius / way.Length());
        // For a clockwise loop of radius 1 from 90 degrees and a target 2 to the right of its
        // centre, `towards` is 0 and `aside` 60. The tangent point is at 60, so the answer is 30.
        return std::abs(std::remainder(Degrees(towards - static_cast<float>(turn) * aside) - first, 360.0f));
    }

    void AppendArc(std::vector<Vec3>& path, float sweep, int step) const {
        // The end of the sweep is left out: 135 in steps of 5 gives 27 points, the last at 130.
        for (int swept = 0; static_cast<float>(swept) < sweep; swept += step) {
            const float angle = Radians(first + static_cast<float>(turn * swept));
            path.push_back({centre.x + radius * std::cos(angle), centre.y + radius * std::sin(angle)});
        }
    }
};

}  // namespace

std::vector<Vec3> GetHuangLiFlyArcPathList(Vec3 start, Vec3 target, bool bClockWise) {
    constexpr Vec2 Diagonal{0.9f, 0.9f};
    constexpr float Radius = 0.9f * Sqrt2;
    // The centre lies one radius from the start along the diagonal, so 225 or 45 degrees is the
    // start itself.
    const Loop loop = bClockWise ? Loop{start.XY() + Diagonal, Radius, 225, Clockwise}
                                 : Loop{start.XY() - Diagonal, Radius, 45, Anticlockwise};
    std::vector<Vec3> path;
    // Clockwise, with the target two radii to the left of the centre, the tangent point is at 240,
    // 15 from the start, and the arc runs 345 degrees. Without a tangent the path is the target
    // alone.
    if (const auto angle = loop.AngleToTangent(target)) loop.AppendArc(path, 360 - *angle, 1);
    path.push_back(target);
    return path;
}

std::vector<Vec3> ButterflyPath(Vec3 start, Vec3 target) {
    constexpr float WideRadius = 1.8f, SmallRadius = 1;
    std::vector<Vec3> path;
    Loop{start.XY() + Vec2{1, 1} * (WideRadius / Sqrt2), WideRadius, 225, Clockwise}.AppendArc(path, 135, 5);

    // The wide arc stops at 95 degrees, just short of its top. The small loop hangs from that last
    // point, so the two join without a jump.
    const Vec3 top = path.back();
    const Loop loop{{top.x, top.y - SmallRadius}, SmallRadius, 90, Clockwise};
    if (const auto angle = loop.AngleToTangent(target)) {
        // Less than one round for a target above the top, more than one for the others: the 30
        // degrees of a target to the lower right make 390.
        loop.AppendArc(path, target.y > top.y ? 360 - *angle : 360 + *angle, 1);
    }
    path.push_back(target);
    return path;
}

}  // namespace Game::Flights
