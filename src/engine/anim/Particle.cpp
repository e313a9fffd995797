/*
 * Draws a particle's lot at birth and works out its place and colour from its age alone. Born
 * makes the random choices once and stores them; Placement and Tint only read them, so they can be
 * asked for any age in any order and change nothing.
 */
#include "engine/anim/Particle.h"

#include "engine/base/Random.h"

namespace Engine {
namespace {

constexpr float SwayDegreesPerSecond = 150;

Vec2 Heading(float degrees) {
    return {std::cos(Radians(degrees)), std::sin(Radians(degrees))};
}

/// A point of the shape, which here is one unit wide and high.
Vec2 PointIn(ParticleRecipe::Shape shape, float shareOfRound, Random& random) {
    if (shape == ParticleRecipe::Shape::Box) return {random.Float(-0.5f, 0.5f), random.Float(-0.5f, 0.5f)};
    // The root spreads points evenly over the disc: a quarter of the draws fall below 0.25 and so
    // within half the radius, which holds a quarter of the area.
    const float radius = shape == ParticleRecipe::Shape::Ring ? 1 : std::sqrt(random.Float());
    return Heading(shareOfRound * 360) * (radius / 2);
}

}  // namespace

Particle Particle::Born(const ParticleRecipe& recipe, float age, const Affine& emitterToWorld,
                        ParticleRecipe::Range slice) {
    Random& random = Random::Looks();
    const auto draw = [&](ParticleRecipe::Range range) { return Lerp(range.from, range.to, random.Float()); };

    Particle particle{.age = age, .life = draw(recipe.life), .emitterToWorld = emitterToWorld};
    const float share = draw(slice);
    particle.start = PointIn(recipe.shape, recipe.outwards ? share : random.Float(), random) * recipe.area;
    const float distance = particle.start.Length();
    const float direction = Lerp(recipe.direction.from, recipe.direction.to, share);
    // A particle born exactly at the centre has no way outwards, so it takes the drawn direction,
    // which also avoids a division by zero.
    const Vec2 heading = recipe.outwards && distance > 0 ? particle.start / distance : Heading(direction);
    particle.velocity = heading * draw(recipe.speed);
    particle.size = draw(recipe.size);
    particle.angle = draw(recipe.angle);
    particle.spin = draw(recipe.spin);
    particle.swayPhase = random.Float(0, 360);
    if (const Color* color = random.Pick(recipe.colors)) particle.color = *color;
    return particle;
}

Affine Particle::Placement(const ParticleRecipe& recipe) const {
    // The exact course under gravity and a drag that grows with the speed; a tiny drag would drown in rounding.
    const bool drags = recipe.drag > 0.01f;
    // These are the share of the first speed that is left, the way per unit of that speed, and the
    // way per unit of gravity. At age 1 a drag of 1 gives about 0.37, 0.63 and 0.37; no drag gives
    // 1, 1 and 0.5.
    const float kept = drags ? std::exp(-recipe.drag * age) : 1;
    const float coasted = drags ? (1 - kept) / recipe.drag : age;
    const float fallen = drags ? (age - coasted) / recipe.drag : age * age / 2;

    Vec2 position = start + velocity * coasted + recipe.gravity * fallen;
    if (recipe.sway != 0) {
        // Subtracting the sway at birth makes the offset 0 at age 0, so the particle begins at its
        // drawn start whatever its phase.
        position.x += recipe.sway * (Heading(swayPhase + age * SwayDegreesPerSecond).y - Heading(swayPhase).y);
    }
    float turn = angle + spin * age;
    if (recipe.facesAhead) {
        const Vec2 now = velocity * kept + recipe.gravity * coasted;
        turn += Degrees(std::atan2(now.y, now.x));
    }
    // The life must be above 0; the emitter sees to that by keeping only particles younger than
    // their life.
    const float width = size * recipe.sizeOverLife.At(age / life, 1);
    return Affine::Placement(position, turn, {width, width});
}

Color Particle::Tint(const ParticleRecipe& recipe) const {
    const Color tint = color * recipe.colorOverLife.At(age / life);
    return tint.WithAlpha(tint.a * recipe.alphaOverLife.At(age / life, 1));
}

}  // namespace Engine
