/*
 * Swings the object on a straight line through the place where it stood at the start: an endless
 * linear tween runs an angle round the circle, and its sine scales the authored offset.
 */
#include "world/Drift.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/SlowSteps.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

namespace Game {
namespace {

/// To a unit, about.
constexpr float GardenPixels = 50;

}  // namespace

Drift::Authored Drift::Authored::Read(ComponentReader& reader) {
    return {.by = reader.Vector2("by"), .seconds = reader.Number("seconds", 20)};
}

void Drift::OnStarted() {
    // A sine is fastest at its middle, at amplitude times a full circle over the period: 0.6 by
    // 0.1 in 24 seconds gives about 0.16 units a second.
    const float topSpeed = std::hypot(settings_.by.x, settings_.by.y) * Radians(360.f) / settings_.seconds;
    const int pause = SlowSteps::PauseFor(topSpeed * GardenPixels * SlowSteps::LongestPause / Clock::FramesPerSecond);
    const auto place = [this, home = Owner().LocalPosition(), pause](float degrees) {
        // Skipped frames lose nothing, as the place comes from the angle and is not added up.
        if (Clock::Frame() % pause != 0) return;
        const Vec2 offset = settings_.by * std::sin(Radians(degrees));
        Owner().SetLocalPosition(home + Vec3{offset.x, offset.y, 0});
    };
    TweenNumber(this, 0, 360, settings_.seconds, Bind(this, place)).WithEase(Ease::Linear).WithLoops(ForEver);
}

}  // namespace Game
