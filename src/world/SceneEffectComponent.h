#pragma once

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

/// Plays, stops and moves one effect of the home world, on whose object it stands.
class SceneEffectComponent final : public Component {
public:
    /// A temporary effect removes itself when its particles have gone.
    void SetSceneEffectModel(const SceneEffectModel& model) const;
    /// Stopped, the particles that are there live to their end.
    void SceneEffectPlayControl(bool play) const;
    /// To a place in the world. The callback does not come for a move that another replaces, nor for an effect that is
    /// inactive or goes meanwhile.
    void SceneEffectMove(Vec3 target, double time, Delegate<> callback = {}) const;

private:
    void OnParticlesStopped() override;
};

}  // namespace Game
