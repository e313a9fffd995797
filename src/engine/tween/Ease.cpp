/*
 * Maps a share of time to a share of progress by formula; the Back curves leave the range from 0
 * to 1 on their way.
 */
#include "engine/tween/Ease.h"

#include "engine/base/Math.h"

namespace Engine {
namespace {

constexpr float Overshoot = 1.70158f;
// The larger value makes up for the halving in BackInOut, so both Back curves overshoot by about a
// tenth.
constexpr float OvershootOfHalf = Overshoot * 1.525f;

float BackIn(float t, float overshoot) {
    return t * t * ((overshoot + 1) * t - overshoot);
}

}  // namespace

float Eased(Ease ease, float t) {
    // The negated test also sends a value that is not a number to 0.
    if (!(t > 0)) return 0;
    if (t >= 1) return 1;
    const float rest = 1 - t;
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::SineIn: return 1 - std::cos(Pi * t / 2);
        case Ease::SineOut: return std::sin(Pi * t / 2);
        case Ease::QuadIn: return t * t;
        case Ease::QuadOut: return 1 - rest * rest;
        case Ease::QuadInOut: return t < 0.5f ? 2 * t * t : 1 - 2 * rest * rest;
        case Ease::CubicIn: return t * t * t;
        case Ease::CubicOut: return 1 - rest * rest * rest;
        case Ease::QuintIn: return t * t * t * t * t;
        case Ease::CircIn: return 1 - std::sqrt(1 - t * t);
        case Ease::BackInOut:
            // The second half mirrors the first, and they meet at 0.5.
            return t < 0.5f ? BackIn(2 * t, OvershootOfHalf) / 2 : 1 - BackIn(2 * rest, OvershootOfHalf) / 2;
        case Ease::BackOut: return 1 - BackIn(rest, Overshoot);
        case Ease::SineInOut: return (1 - std::cos(Pi * t)) / 2;
    }
    return t;
}

}  // namespace Engine
