#include "world/SceneEffectComponent.h"

#include "engine/anim/ParticleEmitter.h"
#include "engine/tween/SceneTweens.h"

namespace Game {

void SceneEffectComponent::SetSceneEffectModel(const SceneEffectModel& model) const {
    Owner().SetName(model.effectName);
    Owner().SetLocalPosition(model.position3D);
    for (const auto& emitter : Owner().FindAllBelow<ParticleEmitter>()) {
        emitter->SetLoop(model.loop);
        emitter->SetStopAction(model.isTemporary ? StopAction::Destroy : StopAction::None);
    }
}

void SceneEffectComponent::SceneEffectPlayControl(bool play) const {
    for (const auto& emitter : Owner().FindAllBelow<ParticleEmitter>()) play ? emitter->Play() : emitter->Stop();
}

void SceneEffectComponent::SceneEffectMove(Vec3 target, double time, Delegate<> callback) const {
    KillTweens(PlacementOf(&Owner()));
    if (Owner().IsActive()) TweenPosition(&Owner(), target, time).OnComplete(std::move(callback));
}

}  // namespace Game
