/*
 * Declares the look of facilities that are skeletons: growing and tapping run an animation once
 * and return to idling, while leaving also starts particles and answers how long both take.
 */
#pragma once

#include <string_view>

#include "engine/scene/SceneObject.h"
#include "world/facilities/FacilityLook.h"

namespace Engine {
class SkeletonPlayer;
}

namespace Game {

class FacilityParticles;

/// Moves a facility that is a skeleton by its four animations.
class SkeletonLook final : public FacilityLook {
public:
    SkeletonLook(SceneObject& facility, FacilityParticles& particles);

    Ref<Renderer> MainRenderer() const override;
    void Idle() override;
    void Grow() override { PlayIntoIdle("shengzhang"); }
    void Click() override { PlayIntoIdle("dianji"); }
    void Glint() override;
    double Disappear() override;

private:
    bool Has(std::string_view animation) const;
    void PlayIntoIdle(std::string_view animation);

    Ref<SkeletonPlayer> _skeletonAnimation;
    // Held by reference, so the particles must outlive this object.
    FacilityParticles& particles_;
};

}  // namespace Game
