#include "match/effects/ParticleSystemCommon.h"

#include "engine/anim/ParticleEmitter.h"
#include "match/effects/MatchObjectPoolManager.h"

namespace Game {

void ParticleSystemCommon::OnCreated() {
    // Whatever the template says: an effect that destroyed itself would be lost to the pool.
    if (const Ref<ParticleEmitter> emitter = Owner().Find<ParticleEmitter>())
        emitter->SetStopAction(StopAction::Notify);
}

void ParticleSystemCommon::OnParticlesStopped() {
    if (_IsTriggeredCallback) return;
    _IsTriggeredCallback = true;
    MatchObjectPoolManager::Instance().ReturnMatchParticle(&Owner());
}

}  // namespace Game
