#pragma once

#include "core/Prelude.h"
#include "engine/scene/Component.h"

namespace Game {

/// Gives a pooled effect back to `MatchObjectPoolManager` when it has played, once for each activation. It stands in
/// the effect's template, beside the topmost emitter.
class ParticleSystemCommon : public Component {
private:
    void OnCreated() override;
    void OnDisabled() override { _IsTriggeredCallback = false; }
    void OnParticlesStopped() override;

    bool _IsTriggeredCallback = false;
};

}  // namespace Game
