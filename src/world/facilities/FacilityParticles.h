#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Prelude.h"
#include "engine/scene/SceneObject.h"

namespace Game {

/// The particles of one facility: the children of its template whose names contain "click" or "disappear", and for a
/// tap on one without such a child, a shared effect that is made at the first tap. Its `FacilityComponent` owns it.
class FacilityParticles final : public Object {
public:
    /// `clickEffect` names a template, or is empty.
    FacilityParticles(SceneObject& facility, std::string clickEffect, Vec3 clickEffPos)
        : facility_(facility), _clickEffect(std::move(clickEffect)), _clickEffPos(clickEffPos) {}

    void PlayClickParticle();
    void ClearClickFacilityEffect();
    /// Answers the longest duration among them.
    float ShowFacilityDisappearParticle();

private:
    std::vector<Ref<SceneObject>> ChildrenNamed(std::string_view word) const;
    /// None after the first time.
    Ref<SceneObject> ShowFacilityClickParticle();

    SceneObject& facility_;
    std::string _clickEffect;
    Vec3 _clickEffPos;
    Ref<SceneObject> _clickEffectObj;
};

}  // namespace Game
