#include "engine/ai/Walk.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Clock.h"

namespace Engine {
namespace {

/// How far to the right of the middle, and how close two may come to each other.
constexpr float Side = 0.45f, Room = 0.7f;
/// A corner is cut from this near.
constexpr float Corner = 0.4f;
/// How many seconds ahead a walker looks.
constexpr float Foresight = 2.5f;
/// A step aside or a wait lasts at least this long, or the legs and the face would twitch.
constexpr float LeastSeconds = 0.7f;
/// The turns that may lead past somebody, in degrees: the smallest first, and to the right before the left.
constexpr float Turns[] = {-20, 20, -40, 40, -60, 60};
constexpr float Hair = 0.0001f;

constexpr float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
Vec2 Unit(Vec2 way) {
    const float length = way.Length();
    return length > 0 ? way / length : Vec2{};
}
constexpr Vec2 RightOf(Vec2 direction) {
    return {direction.y, -direction.x};
}

float OffLeg(Vec2 place, Vec2 from, Vec2 to) {
    const Vec2 leg = to - from;
    const float along = std::clamp(Dot(place - from, leg) / Dot(leg, leg), 0.0f, 1.0f);
    return (place - from - leg * along).Length();
}

/// Whether the straight way from one place to another leads through the wall.
bool Crosses(Vec2 from, Vec2 to, const Rect& wall) {
    const Vec2 leg = (to - from) / 2, apart = (from + to) / 2 - wall.Centre(), half = wall.Size() / 2;
    return std::abs(apart.x) < half.x + std::abs(leg.x) && std::abs(apart.y) < half.y + std::abs(leg.y) &&
           std::abs(Dot(RightOf(leg), apart)) < half.x * std::abs(leg.y) + half.y * std::abs(leg.x);
}

}  // namespace

Walk::Walk(const std::vector<Vec2>& way, float speed, std::vector<Rect> walls)
    : walls_(std::move(walls)), speed_(speed) {
    // Whoever stands in a wall all the same can leave it.
    std::erase_if(walls_, [&](const Rect& wall) { return wall.Contains(way.front()); });
    for (const Vec2 point : way) {
        if (middle_.empty() || (point - middle_.back()).Length() > Hair) middle_.push_back(point);
    }
    // Whoever stands beside the way does not go back to its first point.
    if (middle_.size() > 3 && OffLeg(middle_[0], middle_[1], middle_[2]) < Side + Hair)
        middle_.erase(middle_.begin() + 1);
    line_ = middle_;
    for (std::size_t i = 1; i + 1 < middle_.size(); ++i) {
        const Vec2 before = RightOf(Unit(middle_[i] - middle_[i - 1]));
        const Vec2 after = RightOf(Unit(middle_[i + 1] - middle_[i]));
        line_[i] += (before + after) * (Side / std::max(1.0f, 1 + Dot(before, after)));
    }
}

Walk Walk::Flight(const std::vector<Vec2>& way) {
    Walk flight;
    flight.line_ = way;
    return flight;
}

bool Walk::HasPassedNext(Vec2 place) const {
    const Vec2 left = line_[next_] - place, leg = line_[next_] - line_[next_ - 1];
    return left.Length() < Corner || Dot(left, leg) <= 0;
}

std::optional<Vec2> Walk::Next(Vec2 place, std::span<const Other> others) {
    while (!IsOnLastLeg() && HasPassedNext(place)) ++next_;
    if (line_.size() < 2) return place;
    if (middle_.empty()) return line_[next_];  // a flight

    const bool isHeld = heldFrames_ > 0;
    if (isHeld) --heldFrames_;
    if (isHeld && detour_ == Vec2{}) return std::nullopt;
    if (isHeld && IsFree(place, detour_, others)) return place + detour_;

    const float breadth = std::max(Breadth, OffMiddle(place));
    const float stride = speed_ * LeastSeconds;
    const auto leadsOn = [&](Vec2 direction, float reach) {
        const Vec2 end = place + direction * reach;
        const auto isInTheWay = [&](const Rect& wall) { return Crosses(place, end, wall); };
        return IsFree(place, direction, others) && OffMiddle(end) <= breadth &&
               std::ranges::none_of(walls_, isInTheWay);
    };
    const Vec2 left = line_[next_] - place, ahead = Unit(left);
    if (leadsOn(ahead, std::min(stride, left.Length()))) return line_[next_];
    heldFrames_ = static_cast<int>(Clock::FramesIn(LeastSeconds)) - 1;  // after this one
    if (Dot(detour_, ahead) > 0 && leadsOn(detour_, stride)) return place + detour_;
    for (const float turn : Turns) {
        detour_ = Affine::Placement({}, turn, {1, 1}).ApplyToDirection(ahead);
        if (leadsOn(detour_, stride)) return place + detour_;
    }
    detour_ = {};
    return std::nullopt;
}

// Whether nobody comes too close within the time that the walker looks ahead, if all go on as they do now.
bool Walk::IsFree(Vec2 place, Vec2 direction, std::span<const Other> others) const {
    const float seconds = std::min(Foresight, (line_[next_] - place).Length() / speed_);
    return std::ranges::none_of(others, [&](const Other& other) {
        const Vec2 apart = other.place - place, approach = direction * speed_ - other.velocity;
        const float pace = Dot(approach, approach);
        const float nearest = pace > 0 ? std::clamp(Dot(apart, approach) / pace, 0.0f, seconds) : 0;
        const float room = (apart - approach * nearest).Length();
        return room < Room - Hair && room < apart.Length() - Hair;
    });
}

float Walk::OffMiddle(Vec2 place) const {
    float least = std::numeric_limits<float>::infinity();
    for (std::size_t i = 1; i < middle_.size(); ++i) least = std::min(least, OffLeg(place, middle_[i - 1], middle_[i]));
    return least;
}

}  // namespace Engine
