/*
 * Carries facilities, buildings, characters, the camera, clouds and scene effects between the
 * stores and their save records. Facilities are not saved whole: the save lists only the GUIDs of
 * the shown ones, and loading takes the facilities from the world template and keeps those listed.
 * Some values are repaired or dropped on the way in, such as short position lists and special
 * building ids of 0.
 */
#include <algorithm>
#include <functional>
#include <unordered_set>

#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerCameraInfo.h"
#include "userdata/PlayerCloudInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerSceneEffectInfo.h"
#include "userdata/WorldFacilityTemplate.h"
#include "userdata/save/Loading.h"

// From the stores to the records of WorldRecords.h, and back.
namespace Game::inline Module::inline UserSystem {
namespace {

/// The world indexes these lists without asking for their length.
void PadToThree(std::vector<float>& xyz, float with) {
    // Longer lists keep all their values; {1.5, 2} filled with 0 becomes {1.5, 2, 0}.
    if (xyz.size() < 3) xyz.resize(3, with);
}

}  // namespace

MapFacilityJsonData FacilityUserDataFactory::Collect() {
    MapFacilityJsonData record;
    for (const auto& [guid, facility] : PlayerFacilityInfo::FacilityModelDict()) {
        // A hidden facility is remembered only by its absence from the list.
        if (!facility->IsHide) record.MapShowFacilityList.push_back(guid);
    }
    for (const auto& [group, option] : PlayerFacilityInfo::FacilityGroupOptionDict()) {
        record.FacilityGroupDataList.push_back({group, option});
    }
    return record;
}

void UserDataManager::DeserializeFacilityUserData() {
    const auto record = DeserializeData<FacilityUserDataFactory>();
    if (!record) return InitFacilityUserData();

    for (const FacilityGroupData& group : record->FacilityGroupDataList) {
        // Mind the order: the option goes first and the group second, the reverse of how `Collect`
        // stores the pair.
        PlayerFacilityInfo::AddCurrentOptionForGroup(group.OptionID, group.GroupID);
    }

    const std::unordered_set<int> shown(record->MapShowFacilityList.begin(), record->MapShowFacilityList.end());
    const auto isShown = [&](const auto& facility) { return shown.contains(facility->GUID); };
    RecordList<MapFacilityData> facilities = LoadWorldFacilityTemplate();
    // A list that fits nothing counts as no list: a world without facilities would stop every whole save.
    if (std::ranges::any_of(facilities, isShown)) {
        // With template GUIDs 1, 2 and 3 and a saved list of {2, 9}, only 2 remains and is shown,
        // and 9 is ignored. With {9} alone this block is skipped, and all three go in with the
        // template's own `IsHide`.
        std::erase_if(facilities, std::not_fn(isShown));
        // The template may mark a listed facility as hidden, but the save decides.
        for (const auto& facility : facilities) facility->IsHide = false;
    }
    for (const auto& facility : facilities) PlayerFacilityInfo::AddWorldFacilityItem(facility->GUID, facility);
}

BuildUserData BuildUserDataFactory::Collect() {
    return {.HadBoughtList = PlayerBuildingInfo::HadBoughtList(),
            .HadSpBuildingList = PlayerBuildingInfo::HadSpBuildingList()};
}

void UserDataManager::DeserializeBuildData() {
    const auto record = DeserializeData<BuildUserDataFactory>();
    if (!record) return;

    for (const int id : record->HadBoughtList) PlayerBuildingInfo::AddAOptionId(id);
    for (const int id : record->HadSpBuildingList) {
        // A saved 0 is skipped and never reaches the store.
        if (id != 0) PlayerBuildingInfo::AddSpBuildingId(id);
    }
}

CharacterUserData CharacterUserDataFactory::Collect() {
    return {.Characters = PlayerRoleAndNPCInfo::CharacterDatas()};
}

void UserDataManager::DeserializeCharacterUserData() {
    auto record = DeserializeData<CharacterUserDataFactory>();
    if (!record) return;

    for (const auto& character : record->Characters) {
        PadToThree(character->characterPosition, 0);
        PadToThree(character->characterRotation, 0);
        // A missing scale becomes 1, since 0 would flatten the character along that axis.
        PadToThree(character->characterScale, 1);
    }
    PlayerRoleAndNPCInfo::SetAllCharactersDatas(std::move(record->Characters));
}

CameraPositionData CameraPositionUserDataFactory::Collect() {
    const Vec3 position = PlayerCameraInfo::CameraPosition();
    return {.CameraPosition = {position.x, position.y, position.z}};
}

void UserDataManager::DeserializeCameraPositionUserData() {
    if (const auto record = DeserializeData<CameraPositionUserDataFactory>()) {
        PlayerCameraInfo::SetCameraPosition(record->CameraPosition);
    }
}

CloudVisibleUserData CloudVisibleUserDataFactory::Collect() {
    return {.CloudVisibleDic = PlayerCloudInfo::CloudVisibleDic()};
}

void UserDataManager::DeserialzeCloudVisibleUserData() {
    if (auto record = DeserializeData<CloudVisibleUserDataFactory>()) {
        // `CloudVisibleDic` gives access to the store's own data, so this replaces the content as
        // a whole instead of merging into it.
        PlayerCloudInfo::CloudVisibleDic() = std::move(record->CloudVisibleDic);
    }
}

SceneEffectUserData SceneEffectUserDataFactory::Collect() {
    SceneEffectUserData record;
    // The ids are not saved beside the effects; loading hands over the effect alone.
    for (const auto& [id, effect] : PlayerSceneEffectInfo::SceneEffectModelDict())
        record.SceneEffectDic.push_back(effect);
    return record;
}

void UserDataManager::DeserializeSceneEffectUserData() {
    if (const auto record = DeserializeData<SceneEffectUserDataFactory>()) {
        for (const auto& effect : record->SceneEffectDic) PlayerSceneEffectInfo::AddSceneEffectToModelDict(effect);
    }
}

}  // namespace Game::inline Module::inline UserSystem
