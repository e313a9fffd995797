#include "world/SceneEffectComponent.h"

#include "core/resources/ObjectManager.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/tween/SceneTweens.h"

namespace Game {

void SceneEffectComponent::SetSceneEffectModel(const SceneEffectModel& model) const {
    Owner().SetName(model.effectName);
    Owner().SetLocalPosition(model.position3D);
    for (const auto& emitter : Owner().FindAllBelow<ParticleEmitter>()) {
        emitter->SetLoop(model.loop);
        // One on a child takes only that child with it.
        const StopAction whenOver = &emitter->Owner() == &Owner() ? StopAction::Notify : StopAction::Destroy;
        emitter->SetStopAction(model.isTemporary ? whenOver : StopAction::None);
    }
}

// Destroyed behind its lender's back, it would keep a use of its template.
void SceneEffectComponent::OnParticlesStopped() {
    ObjectManager::Instance().ReleaseObject(&Owner(), /*destoryCache=*/true);
}

void SceneEffectComponent::SceneEffectPlayControl(bool play) const {
    for (const auto& emitter : Owner().FindAllBelow<ParticleEmitter>()) play ? emitter->Play() : emitter->Stop();
}

void SceneEffectComponent::SceneEffectMove(Vec3 target, double time, Delegate<> callback) const {
    KillTweens(PlacementOf(&Owner()));
    if (Owner().IsActive()) TweenPosition(&Owner(), target, time).OnComplete(std::move(callback));
}

}  // namespace Game
