/*
 * Static helpers through which the board's controllers create scene objects, play pooled effects
 * and sounds, and read tuning rows. The effect calls are layered: the one-shot and skeleton
 * variants all start from PlayParticleLoop, which borrows from the pool, and differ in who hands
 * the effect back and when. Plain copies are a separate path, made by the object manager and
 * destroyed rather than pooled, so each kind has to go back through its own return method.
 */
#include "match/board/MatchController.h"

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ObjectManager.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "match/LevelScope.h"
#include "match/MatchUtils.h"
#include "match/effects/MatchObjectPoolManager.h"
#include "match/effects/ParticleSystemCommon.h"

namespace Game {

Ref<SceneObject> MatchController::GetSceneObject(std::string_view assetPath, const Ref<SceneObject>& parent) {
    if (!AssetBundleManager::Instance().HasAsset(assetPath)) {
        Console::Error("The element object is null! load path: {}", assetPath);
        return {};
    }
    const Ref<SceneObject> object = ObjectManager::Instance().InstantiateObject(assetPath);
    if (object && parent) object->SetParent(parent, Keep::Local);
    return object;
}

bool MatchController::ReturnSceneObject(const Ref<SceneObject>& object) {
    if (!object) return false;
    ObjectManager::Instance().ReleaseObject(object, /*destoryCache=*/true, /*bImmediate=*/true);
    return true;
}

Ref<SceneObject> MatchController::ShowParticleOnce(std::string_view particlePath, Vec3 playPosition,
                                                   const Ref<SceneObject>& parent) {
    const Ref<SceneObject> effect = PlayParticleLoop(particlePath, playPosition, parent);
    if (!effect) return {};
    if (!effect->Find<ParticleEmitter>()) {
        Console::Error("There is no particle system attaching to the layer particle! {}", particlePath);
        ReturnParticleLoop(effect);
        return {};
    }
    // The pool can hand out an object that has been through here before, so the component is added
    // just once.
    if (!effect->Find<ParticleSystemCommon>()) effect->Add<ParticleSystemCommon>();
    return effect;
}

float MatchController::PlayParticleOnce(std::string_view particlePath, Vec3 playPosition,
                                        const Ref<SceneObject>& parent) {
    const Ref<SceneObject> effect = ShowParticleOnce(particlePath, playPosition, parent);
    // The emitter needs no check of its own, since ShowParticleOnce answers with nothing when an
    // effect lacks one.
    return effect ? effect->Find<ParticleEmitter>()->Duration() : 0;
}

Ref<SceneObject> MatchController::PlayParticleLoop(std::string_view particlePath, Vec3 playPosition,
                                                   const Ref<SceneObject>& parent) {
    return MatchObjectPoolManager::Instance().GetMatchCommonParticle(particlePath, playPosition, parent);
}

bool MatchController::ReturnParticleLoop(const Ref<SceneObject>& particleObject) {
    return MatchObjectPoolManager::Instance().ReturnMatchParticle(particleObject);
}

float MatchController::PlaySkeletonAnimation(std::string_view path, std::string_view animationName, Vec3 playPosition,
                                             const Ref<SceneObject>& parent, Delegate<> playCompleteCB) {
    const Ref<SceneObject> object = PlayParticleLoop(path, playPosition, parent);
    if (!MatchAnimUtils::PlaySkeletonAnimationWithObject(object, animationName)) {
        if (object) Console::Error("There is no animation \"{}\" in {}", animationName, path);
        ReturnParticleLoop(object);
        // Here the callback runs before the method has returned its 0, so a caller can't count on
        // having the length by then.
        playCompleteCB();
        return 0;
    }
    const float length = object->FindBelow<SkeletonPlayer>()->LengthOf(animationName);
    // The capture keeps a reference to the object until the animation is over. The callback
    // depends on the pool taking the object back, so it stays silent if that is refused.
    LevelScope::After(length, [object, playCompleteCB] {
        if (ReturnParticleLoop(object)) playCompleteCB();
    });
    return length;
}

void MatchController::PlayAudioOnce(std::string_view audioName) {
    AudioManager::Instance().PlayMatchAudioClip(audioName);
}

const StuffConfig& MatchController::Tuning(int stuffId) {
    // The table has no translation, so its rows stay for the run.
    if (const auto* row = StuffCfgManager::Instance().TableDataDict().TryGet(stuffId)) return **row;
    Console::Error("The Stuff table has no row {}", stuffId);
    return PerRun<StuffConfig>();
}

}  // namespace Game
