#pragma once

#include "engine/anim/ParticleRecipe.h"

namespace Engine {

/// What was drawn by lot when a particle was born. All else follows from its age, so nothing is worked out in a frame
/// that is not drawn. Its emitter owns it.
struct Particle {
    /// `slice`, within 0 to 1, is the part of the shape's round, or else of the directions, that it may take.
    static Particle Born(const ParticleRecipe& recipe, float age, const Affine& emitterToWorld,
                         ParticleRecipe::Range slice);

    /// From a picture one unit wide to the emitter's space.
    Affine Placement(const ParticleRecipe& recipe) const;
    Color Tint(const ParticleRecipe& recipe) const;

    float age = 0;
    float life = 0;
    Vec2 start, velocity;
    float size = 1, angle = 0, spin = 0, swayPhase = 0;
    Color color;
    Affine emitterToWorld;  ///< at its birth
};

}  // namespace Engine
