/*
 * Provides two tween tracks that move a scene object: one shakes it around its place, the other
 * leads it along a path. Each reads the object's position in Begin, so the motion starts from
 * where the object is then, and Write turns progress into a position. The shake draws its random
 * offsets on construction, while the path can measure its stretches only once the start is known.
 * The two functions at the end wrap a track in a tween.
 */
#include "engine/tween/PathTweens.h"

#include <algorithm>

#include "engine/base/Random.h"

namespace Engine {
namespace {

// A track runs only while its target is alive, so it may keep the plain pointer.

class ShakeTrack final : public TweenTrack {
public:
    ShakeTrack(SceneObject* object, const Shake& shake, double seconds) : object_(object) {
        constexpr double MostSwings = 10000;
        const double wanted = shake.vibrato * seconds;
        // At least two swings, so that there is an offset between the two zero ones and the
        // division by `swings - 1` holds.
        const int swings = wanted > 2 ? static_cast<int>(std::lround(std::min(wanted, MostSwings))) : 2;
        const float deviation = std::abs(shake.randomness);
        float degrees = Random::Looks().Float(0, 360);
        offsets_.emplace_back();
        for (int swing = 0; swing < swings - 1; ++swing) {
            // The reach falls evenly: five swings give 1, 0.75, 0.5 and 0.25 of the strength, and
            // then the closing zero brings the object back to its start.
            const float reach = shake.strength * (1 - static_cast<float>(swing) / static_cast<float>(swings - 1));
            offsets_.push_back(Vec2{std::cos(Radians(degrees)), std::sin(Radians(degrees))} * reach);
            // Each swing goes to the opposite side, give or take the deviation.
            degrees = std::fmod(degrees + 180 + Random::Looks().Float(-deviation, deviation), 360.0f);
        }
        offsets_.emplace_back();
    }

private:
    void Begin() override { start_ = object_->LocalPosition().XY(); }
    void Write(float progress) override {
        const float place = std::clamp(progress, 0.0f, 1.0f) * static_cast<float>(offsets_.size() - 1);
        // Stops at the last stretch, so that `from + 1` still exists at progress 1.
        const auto from = std::min(static_cast<std::size_t>(place), offsets_.size() - 2);
        const Vec2 position = start_ + Lerp(offsets_[from], offsets_[from + 1], place - static_cast<float>(from));
        // The depth is read afresh each time, so changes made to it elsewhere during the shake
        // survive.
        object_->SetLocalPosition({position.x, position.y, object_->LocalPosition().z});
    }

    SceneObject* object_;
    Vec2 start_;
    std::vector<Vec2> offsets_;
};

/// The curve through the points, as short straight stretches.
std::vector<Vec3> CatmullRom(const std::vector<Vec3>& points, int resolution) {
    std::vector<Vec3> steps;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const Vec3 from = points[i], to = points[i + 1];
        // Beyond its ends the way is taken to go straight on.
        const Vec3 before = i > 0 ? points[i - 1] : from * 2 - to;
        const Vec3 after = i + 2 < points.size() ? points[i + 2] : to * 2 - from;
        // The direction at a point is half the way between its two neighbours. With only two
        // points the square and cube terms vanish and the way is straight.
        const Vec3 leaving = (to - before) / 2, arriving = (after - from) / 2, across = to - from;
        // Leaves out t = 1, where the next stretch begins; the last point is added after the loop.
        // Three points at resolution 10 give 21.
        for (int step = 0; step < resolution; ++step) {
            const float t = static_cast<float>(step) / static_cast<float>(resolution);
            const Vec3 square = across * 3 - leaving * 2 - arriving, cube = leaving + arriving - across * 2;
            steps.push_back(from + (leaving + (square + cube * t) * t) * t);
        }
    }
    steps.push_back(points.back());
    return steps;
}

class PathTrack final : public TweenTrack {
public:
    PathTrack(SceneObject* object, std::vector<Vec3> points, const PathStyle& style)
        : object_(object), points_(std::move(points)), style_(style) {}

private:
    bool IsLocal() const { return style_.space == TweenSpace::Local; }

    // Rewrites the points and appends the distances, so it counts on running once per track.
    // Afterwards both lists have the same length.
    void Begin() override {
        constexpr float SamePlace = 1e-5f;
        const Vec3 start = IsLocal() ? object_->LocalPosition() : object_->Position();
        // The object's place becomes the first point, unless the given path already begins there.
        if (points_.empty() || (points_.front() - start).Length() > SamePlace) points_.insert(points_.begin(), start);
        // Merges equal neighbours, which would add stretches without length and bend the curve's
        // directions.
        points_.erase(std::unique(points_.begin(), points_.end()), points_.end());
        if (style_.shape == PathShape::CatmullRom) points_ = CatmullRom(points_, std::max(style_.resolution, 1));
        distances_.push_back(0);
        for (std::size_t i = 1; i < points_.size(); ++i) {
            distances_.push_back(distances_.back() + (points_[i] - points_[i - 1]).Length());
        }
    }

    void Write(float progress) override {
        const Vec3 position = At(progress);
        IsLocal() ? object_->SetLocalPosition(position) : object_->SetPosition(position);
        if (style_.turnsAlong) TurnAlong(progress);
    }

    Vec3 At(float progress) const {
        const float distance = std::max(progress, 0.0f) * distances_.back();
        // The point found lies strictly further on, so the share divides by a positive length.
        // From progress 1 on there is none, and the last point is the answer.
        const auto next = static_cast<std::size_t>(std::ranges::upper_bound(distances_, distance) - distances_.begin());
        if (next == 0 || next == points_.size()) return points_.back();
        const float share = (distance - distances_[next - 1]) / (distances_[next] - distances_[next - 1]);
        return Lerp(points_[next - 1], points_[next], share);
    }

    void TurnAlong(float progress) {
        constexpr float LeastLook = 0.001f;
        const float look = std::clamp(style_.lookAhead, LeastLook, 1.0f);
        // With a look ahead of 0.1, progress 0.95 uses the way from 0.9 to 1.
        const float from = std::clamp(progress, 0.0f, 1 - look);  // at the end it keeps its last direction
        const Vec2 way = (At(from + look) - At(from)).XY();
        // Without movement in the plane there is no direction, so the angles stay as they are.
        if (way == Vec2()) return;
        // Going left turns the object half round its y axis and measures the slope from the
        // absolute x, so it does not end upside down: a way of (-1, 1) gives 180 and 45.
        const Vec3 angles{0, way.x < 0 ? 180.0f : 0, Degrees(std::atan2(way.y, std::abs(way.x)))};
        IsLocal() ? object_->SetLocalAngles(angles) : object_->SetAngles(angles);
    }

    SceneObject* object_;
    std::vector<Vec3> points_;
    std::vector<float> distances_;  // of each point from the first
    PathStyle style_;
};

}  // namespace

Tween TweenShake(const Ref<SceneObject>& object, const Shake& shake, double seconds) {
    // The duration is also passed to the track, which needs it to count the swings.
    return StartTween(PlacementOf(object), seconds, std::make_unique<ShakeTrack>(object.Get(), shake, seconds));
}

Tween TweenPath(const Ref<SceneObject>& object, std::vector<Vec3> points, double seconds, const PathStyle& style) {
    return StartTween(PlacementOf(object), seconds,
                      std::make_unique<PathTrack>(object.Get(), std::move(points), style));
}

}  // namespace Engine
