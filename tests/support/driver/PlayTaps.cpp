#include "engine/base/PerRun.h"
#include "engine/base/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/List.h"
#include "engine/ui/Root.h"
#include "support/driver/Play.h"

namespace Engine::Play {
namespace {

/// How the player's hand trembles. The game's own streams know nothing of it.
struct Hand {
    Random random{1};
};

Random& TheHand() {
    return PerRun<Hand>().random;
}

/// What a click there would be meant for, if anything answers it.
Ref<UI::Widget> TargetAt(Vec2 point) {
    Ref<UI::Widget> hit = UI::Root::Instance().ObjectAt(point);
    while (hit && hit->OnClick().IsEmpty() && !hit.As<UI::Button>() && !hit->Parent().As<UI::List>()) {
        hit = hit->Parent();
    }
    return hit;
}

/// Mostly two or three pixels on, and now and then none.
Vec2 DriftFrom(Vec2 point) {
    constexpr int Furthest = 6;
    const int reach = TheHand().RangeInclusive(0, Furthest);
    const auto drift = [&] { return static_cast<float>(TheHand().RangeInclusive(-reach, reach)); };
    const Vec2 end = point + Vec2{drift(), drift()};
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
    TheHand() = Random(seed);
}

void Tap(Vec2 point) {
    Hold(point, TheHand().Float(0.08f, 0.25f));
}

void DoubleTap(Vec2 point) {
    const auto tap = [](Vec2 place) { return Hold(place, TheHand().Float(0.06f, 0.1f)); };
    const Vec2 end = tap(point);
    Wait(TheHand().Float(0.05f, 0.1f));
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
