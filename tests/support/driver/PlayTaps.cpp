#include "engine/base/PerRun.h"
#include "engine/base/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/List.h"
#include "engine/ui/Root.h"
#include "support/driver/Play.h"

namespace Engine::Play {
namespace {

/// The game's own random numbers know nothing of it. That of an odd seed never keeps still: whoever tries again often
/// enough would otherwise get past a click that only steady hands can make.
struct Hand {
    std::uint64_t seed = 1;
    Random random{seed};

    float Drift() { return seed % 2 == 0 ? random.Float(0, 3) : random.Float(5, 7); }
};

Hand& TheHand() {
    return PerRun<Hand>();
}

/// What a click there would be meant for, if anything answers it.
Ref<UI::Widget> TargetAt(Vec2 point) {
    Ref<UI::Widget> hit = UI::Root::Instance().ObjectAt(point);
    while (hit && hit->OnClick().IsEmpty() && !hit.As<UI::Button>() && !hit->Parent().As<UI::List>()) {
        hit = hit->Parent();
    }
    return hit;
}

Vec2 DriftFrom(Vec2 point) {
    constexpr Vec2 Ways[] = {{1, 0},  {0.7f, 0.7f},   {0, 1},  {-0.7f, 0.7f},
                             {-1, 0}, {-0.7f, -0.7f}, {0, -1}, {0.7f, -0.7f}};
    const Vec2 end = point + *TheHand().random.Pick(Ways) * TheHand().Drift();
    return TargetAt(end) == TargetAt(point) ? end : point;
}

/// Answers where the finger lifts.
Vec2 Hold(Vec2 point, double seconds) {
    const Vec2 end = DriftFrom(point);
    TouchDown(point);
    Wait(seconds / 2);
    if (end != point) TouchMove(end);
    Wait(seconds / 2);
    TouchUp(end);
    return end;
}

}  // namespace

void SeedHand(std::uint64_t seed) {
    TheHand() = {seed};
}

void Tap(Vec2 point) {
    Hold(point, TheHand().random.Float(0.08f, 0.25f));
}

void DoubleTap(Vec2 point) {
    const auto tap = [](Vec2 place) { return Hold(place, TheHand().random.Float(0.06f, 0.1f)); };
    const Vec2 end = tap(point);
    Wait(TheHand().random.Float(0.05f, 0.1f));
    tap(end);
}

void LongPress(Vec2 point, double seconds) {
    Hold(point, seconds);
}

void TapExactly(Vec2 point) {
    TouchDown(point);
    TouchUp(point);
}

}  // namespace Engine::Play
