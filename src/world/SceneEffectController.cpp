/*
 * Keeps a map entry for each effect id while its object loads in the background. CreateSceneEffect
 * opens the entry and the finished load fills in the component; until then a stop order waits in
 * the entry. Deletion erases the entry, and a load under way goes with it. InitSceneEffect sends
 * the recorded models down the same path.
 */
#include "world/SceneEffectController.h"

#include <fmt/core.h>

#include "core/defines/SysPathDefine.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ObjectManager.h"
#include "engine/base/Console.h"
#include "engine/scene/Scenes.h"
#include "userdata/PlayerSceneEffectInfo.h"
#include "world/SceneEffectComponent.h"

namespace Game {
namespace {

void Destroy(const Ref<SceneObject>& effect) {
    effect->SetActive(false);  // it lives until the frame ends, and its last particle would give it back once more
    ObjectManager::Instance().ReleaseObject(effect, /*destoryCache=*/true);
}

}  // namespace

void SceneEffectController::InitSceneEffect() {
    // Passing false matters: nothing may be added to the dictionary while this loop walks it.
    for (const auto& [id, model] : PlayerSceneEffectInfo::SceneEffectModelDict()) CreateSceneEffect(*model, false);
}

void SceneEffectController::CreateSceneEffect(const SceneEffectModel& model, bool storyCreate) {
    if (storyCreate && !model.isTemporary) {
        PlayerSceneEffectInfo::AddSceneEffectToModelDict(std::make_shared<SceneEffectModel>(model));
    }
    if (const auto component = ComponentOf(model.effectId)) return component->SetSceneEffectModel(model);
    const Ref<SceneObject> group = Scenes::Find("Map/FullShot/Dynamic");
    if (!group) return;

    // Drops an earlier load for this id together with its stop order. Were the entry reused, the
    // older object would arrive as well.
    _sceneEffectObjDic.erase(model.effectId);
    const std::string path = fmt::format(SysPathDefine::SCENE_EFFECT_TEMPLATE_PATH, model.effectName);
    if (!AssetBundleManager::Instance().HasAsset(path)) {
        return Console::Error("The scene effect {} has no template {}", model.effectId, path);
    }
    Effect& effect = _sceneEffectObjDic[model.effectId];
    // The model is copied because the caller's may be gone when the load ends. The reference to
    // the entry holds, as std::map does not move its entries and the callback is bound to the
    // entry's own scope.
    const auto adopt = [&effect, group, model](const Ref<SceneObject>& object) {
        if (!object) return;
        // The scene went during the load, so the object has no parent to join and is given back.
        if (!group) return Destroy(object);
        object->SetParent(group, Keep::Local);
        effect.component = object->Add<SceneEffectComponent>();
        effect.component->SetSceneEffectModel(model);
        if (effect.isStopped) effect.component->SceneEffectPlayControl(false);
    };
    ObjectManager::Instance().InstantiateObjectAsync(path, AsyncPriority::HIGHT, Bind(effect.loading, adopt));
}

void SceneEffectController::DeleteSceneEffect(int effectId) {
    // The object is reached through the entry and so must go before it. Removing the record keeps
    // InitSceneEffect from bringing the effect back.
    if (const auto object = GetSceneEffectFromObjDic(effectId)) Destroy(object);
    _sceneEffectObjDic.erase(effectId);
    PlayerSceneEffectInfo::DeleSceneEffectFromModelDict(effectId);
}

Ref<SceneEffectComponent> SceneEffectController::ComponentOf(int effectId) const {
    const auto found = _sceneEffectObjDic.find(effectId);
    return found == _sceneEffectObjDic.end() ? nullptr : found->second.component;
}

Ref<SceneObject> SceneEffectController::GetSceneEffectFromObjDic(int effectId) const {
    const auto component = ComponentOf(effectId);
    return component ? &component->Owner() : nullptr;
}

void SceneEffectController::ControlSceneEffectPlaying(int effectId, bool play, EffectType effectType) {
    const auto found = _sceneEffectObjDic.find(effectId);
    if (effectType != EffectType::World || found == _sceneEffectObjDic.end()) return;
    Effect& effect = found->second;
    effect.isStopped = !play;
    if (effect.component) effect.component->SceneEffectPlayControl(play);
}

void SceneEffectController::SceneEffectMove(int effectId, Vec3 target, double duration, Delegate<> callback) const {
    if (const auto component = ComponentOf(effectId)) component->SceneEffectMove(target, duration, std::move(callback));
}

}  // namespace Game
