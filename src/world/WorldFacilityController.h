#pragma once

#include "core/Singleton.h"
#include "engine/scene/SceneObject.h"
#include "userdata/PlayerFacilityInfo.h"

namespace Game {

/// The keeper of the home world's facilities, for the run. It shares the player's records but has tables of its own:
/// emptying the store's map would lose the facilities and stop every whole save. It builds no objects yet, and so
/// never raises `SwitchScene_LoadFacilityComplete`.
class WorldFacilityController : public Singleton<WorldFacilityController> {
public:
    static constexpr int AREA_MAX_INDEX = 7;

    void InitWorldFacilityController(Ref<SceneObject> mountNode, Ref<SceneObject> landNode) {
        _mountNode = std::move(mountNode);
        _landNode = std::move(landNode);
        _mapFacilityDataDict = PlayerFacilityInfo::FacilityModelDict();
    }
    void LoadWorldFacilityBySceneIndex(int /*areaIndex*/) {}

    /// For leaving the world, whose objects go with their scene.
    void ClearWorldFacilityCache() { _mapFacilityDataDict.clear(); }
    void DestoryAllModelObjects() { ClearWorldFacilityCache(); }

private:
    Ref<SceneObject> _landNode;
    Ref<SceneObject> _mountNode;
    PlayerFacilityInfo::FacilityMap _mapFacilityDataDict;
};

}  // namespace Game
