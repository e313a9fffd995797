#pragma once

#include <map>

#include "core/Singleton.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

class SceneEffectComponent;

enum class EffectType { World, Facility };

/// The keeper of the effects that stories put into the home world, one for each id, for the run. Those that are not
/// temporary are kept in `PlayerSceneEffectInfo` and come back with the scene.
class SceneEffectController : public Singleton<SceneEffectController> {
public:
    /// On every entry into the scene.
    void InitSceneEffect();

    /// The template is loaded in the background, and the last request for an id counts. An id that has an object keeps
    /// it, whatever template is named. With `storyCreate`, a lasting effect is recorded at once.
    void CreateSceneEffect(const SceneEffectModel& model, bool storyCreate);
    void DeleteSceneEffect(int effectId);
    /// None while it loads.
    Ref<SceneObject> GetSceneEffectFromObjDic(int effectId) const;

    void ControlSceneEffectPlaying(int effectId, bool play, EffectType effectType = EffectType::World);
    /// See `SceneEffectComponent`; without an object nothing happens.
    void SceneEffectMove(int effectId, Vec3 target, double duration, Delegate<> callback = {}) const;

private:
    struct Effect {
        Ref<SceneEffectComponent> component;
        /// It was told to stop while it was loading.
        bool isStopped = false;
        /// Its load falls silent with the entry.
        Scope loading;
    };

    Ref<SceneEffectComponent> ComponentOf(int effectId) const;

    std::map<int, Effect> _sceneEffectObjDic;
};

}  // namespace Game
