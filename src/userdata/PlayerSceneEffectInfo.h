#pragma once

#include <memory>
#include <utility>

#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

/// The effects that stories have left in the home world, by effect id, for the run.
class PlayerSceneEffectInfo {
public:
    using EffectMap = Engine::OrderedMap<int, std::shared_ptr<SceneEffectModel>>;

    static const EffectMap& SceneEffectModelDict() { return Data()._sceneEffectModelDict; }

    static std::shared_ptr<SceneEffectModel> GetSceneEffectFromModelDict(int effectId) {
        const auto* effect = SceneEffectModelDict().TryGet(effectId);
        return effect ? *effect : nullptr;
    }
    /// Replaces an effect with the same id.
    static void AddSceneEffectToModelDict(const std::shared_ptr<SceneEffectModel>& sceneEffectModel) {
        if (sceneEffectModel) Data()._sceneEffectModelDict[sceneEffectModel->effectId] = sceneEffectModel;
    }
    static void DeleSceneEffectFromModelDict(int effectId) { Data()._sceneEffectModelDict.erase(effectId); }

private:
    struct State {
        EffectMap _sceneEffectModelDict;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
