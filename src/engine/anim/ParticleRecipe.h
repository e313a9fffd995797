#pragma once

#include <memory>
#include <vector>

#include "engine/anim/Curve.h"
#include "engine/assets/Sprite.h"

namespace Engine {

class ComponentReader;

/// What an emitter gives off, as authored; all copies of a template share it. Lengths are the object's own units, times
/// seconds, angles degrees.
struct ParticleRecipe {
    /// Each particle draws its own value between the two.
    struct Range {
        float from = 0, to = 0;
    };
    enum class Shape { Disc, Ring, Box };

    static constexpr int MostParticles = 10000;
    /// No cycle, delay or life is longer.
    static constexpr float MostSeconds = 600;

    static ParticleRecipe Read(ComponentReader& reader);

    std::shared_ptr<Sprite> sprite;

    // When.
    float duration = 1;
    float delay = 0;
    int burst = 0;         ///< at the start of each cycle
    float perSecond = 0;   ///< all through the cycle
    float perUnit = 0;     ///< along the way that the object moves
    bool prewarm = false;  ///< a looping one begins as if it had always been running
    int most = 500;        ///< alive at one time

    // Where and how fast.
    Shape shape = Shape::Disc;
    Vec2 area;  ///< width and height of the shape
    Range speed;
    Range direction{0, 360};
    bool outwards = false;  ///< away from the centre, in place of `direction`
    Vec2 gravity;
    float drag = 0;           ///< the speed falls to a third in about 1 / drag seconds
    float sway = 0;           ///< swings sideways by so much, as a falling leaf does
    bool leftBehind = false;  ///< stays in the world where it was born when the object moves on

    // How it looks.
    Range life{1, 1};
    Range size{1, 1};  ///< the width
    Range angle, spin;
    bool facesAhead = false;
    std::vector<Color> colors;  ///< each particle picks one
    Curve<float> sizeOverLife, alphaOverLife;
    Curve<Color> colorOverLife;
};

}  // namespace Engine
