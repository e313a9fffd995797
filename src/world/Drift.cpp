#include "world/Drift.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

namespace Game {
namespace {

/// In units: about half a pixel in the garden.
constexpr float FinestStep = 0.01f;
constexpr int LongestPause = 8;

/// Drawing many clouds anew for a tenth of a pixel would cost most of a resting picture. So what is slow moves in fewer
/// frames, and in the same ones as all others.
int FramesToAStep(float topSpeed) {
    int frames = 1;
    while (frames < LongestPause && topSpeed * 2 * frames <= FinestStep * Clock::FramesPerSecond) frames *= 2;
    return frames;
}

}  // namespace

Drift::Authored Drift::Authored::Read(ComponentReader& reader) {
    return {.by = reader.Vector2("by"), .seconds = reader.Number("seconds", 20)};
}

void Drift::OnStarted() {
    const float topSpeed = std::hypot(settings_.by.x, settings_.by.y) * Radians(360.f) / settings_.seconds;
    const auto place = [this, home = Owner().LocalPosition(), frames = FramesToAStep(topSpeed)](float degrees) {
        if (Clock::Frame() % frames != 0) return;
        const Vec2 offset = settings_.by * std::sin(Radians(degrees));
        Owner().SetLocalPosition(home + Vec3{offset.x, offset.y, 0});
    };
    TweenNumber(this, 0, 360, settings_.seconds, Bind(this, place)).WithEase(Ease::Linear).WithLoops(ForEver);
}

}  // namespace Game
