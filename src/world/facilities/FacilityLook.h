#pragma once

#include "core/Prelude.h"
#include "engine/base/Ref.h"

namespace Engine {
class Renderer;
}

namespace Game {

/// How a facility moves, which differs between a picture and a skeleton. Its `FacilityComponent` owns it. Whatever the
/// template or the content lacks for a step, that step does nothing.
class FacilityLook : public Object {
public:
    /// Seconds of one half of a glint.
    static constexpr double ChangeDuration = 0.5;

    /// The one whose sorting the facility's record sets.
    virtual Ref<Renderer> MainRenderer() const = 0;

    virtual void Idle() {}
    virtual void Grow() = 0;
    virtual void Click() = 0;
    /// There and back, once.
    virtual void Glint() = 0;
    virtual void EndGlint() {}
    /// Answers the seconds after which nothing is left to see.
    virtual double Disappear() = 0;
};

}  // namespace Game
