#pragma once

#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "userdata/records/UserData.h"

// The home world: facilities, characters, effects, clouds and the camera.
namespace Game::inline Module::inline UserSystem {

/// One facility of the home world. It always comes from the world's template; the save only says which are shown.
struct MapFacilityData {
    int GUID = 0;
    int GroupId = 0;
    int FacilityOption = 0;  ///< the style of its group that it belongs to
    bool IsHide = false;
    float depthZ = 0;
    int FacilityConfigId = 0;
    std::vector<float> FacilitySize;
    std::vector<float> FacilityScale;
    std::vector<float> FacilityPosition;
    std::vector<float> FacilityRotation;
    float OffsetZ = 0;
    int SortingLayer = 0;
    int OrderinLayer = 0;
    std::string PrefabName;
    int FacilityType = 0;  ///< 0 none, 1 interactive, 2 land
    int AssetType = 0;     ///< 0 skeleton, 1 picture
    FIELDS(MapFacilityData, GUID, GroupId, FacilityOption, IsHide, depthZ, FacilityConfigId, FacilitySize,
           FacilityScale, FacilityPosition, FacilityRotation, OffsetZ, SortingLayer, OrderinLayer, PrefabName,
           FacilityType, AssetType)
};

/// The style chosen for one group of facilities.
struct FacilityGroupData {
    int GroupID = 0;
    int OptionID = 0;
    FIELDS(FacilityGroupData, GroupID, OptionID)
};

struct MapFacilityJsonData : UserData {
    std::vector<int> MapShowFacilityList;
    std::vector<FacilityGroupData> FacilityGroupDataList;
    std::optional<RecordList<MapFacilityData>> MapFacilityDataList;  ///< only the template has it
    FIELDS(MapFacilityJsonData, MapShowFacilityList, REQUIRED(FacilityGroupDataList), MapFacilityDataList)
};

struct BuildUserData : UserData {
    std::vector<int> HadBoughtList;
    std::vector<int> HadSpBuildingList;
    FIELDS(BuildUserData, HadBoughtList, HadSpBuildingList)
};

/// A character placed in the home world. The three lists hold x, y and z.
struct CharacterData {
    int characterID = 0;
    std::string prefabName;
    std::string characterName;
    std::vector<float> characterPosition;
    std::vector<float> characterRotation;
    std::vector<float> characterScale;
    FIELDS(CharacterData, characterID, prefabName, characterName, characterPosition, characterRotation, characterScale)
};

struct CharacterUserData : UserData {
    RecordList<CharacterData> Characters;
    FIELDS(CharacterUserData, REQUIRED(Characters))
};

struct CameraPositionData : UserData {
    std::vector<float> CameraPosition;
    FIELDS(CameraPositionData, REQUIRED(CameraPosition))
};

/// Whether the cloud over an area is still there, by the area's id as a decimal text.
using CloudVisibleMap = Engine::OrderedMap<std::string, bool>;

struct CloudVisibleUserData : UserData {
    std::optional<CloudVisibleMap> CloudVisibleDic;
    FIELDS(CloudVisibleUserData, CloudVisibleDic)
};

/// An effect that a story left in the world.
struct SceneEffectModel {
    int effectId = 0;
    std::string effectName;
    bool loop = false;
    bool isTemporary = false;
    Engine::Vec3 position3D;
    FIELDS(SceneEffectModel, effectId, effectName, loop, isTemporary, position3D)
};

struct SceneEffectUserData : UserData {
    RecordList<SceneEffectModel> SceneEffectDic;
    FIELDS(SceneEffectUserData, REQUIRED(SceneEffectDic))
};

}  // namespace Game::inline Module::inline UserSystem
