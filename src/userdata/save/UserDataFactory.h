/*
 * Ties each save file to the record type it holds and to the function that fills the record. The
 * factories have no state and no virtual functions: `Record` comes from the base template, and
 * code that knows the type uses the static members directly. `SaveTopics` drops the types, so that
 * a whole save can walk the files in one loop. A new file needs a factory here, an entry in the
 * list of `SaveTopics` and a reader that fills the stores again.
 */
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "userdata/records/HomeRecords.h"
#include "userdata/records/PlayerRecords.h"
#include "userdata/records/ShopRecords.h"
#include "userdata/records/TaskRecords.h"
#include "userdata/records/WorldRecords.h"

namespace Game::inline Module::inline UserSystem {

/// The base of the 22 factories, one for each save file. A factory knows the file's name, without folder and ending,
/// and `Collect`s its record from the stores as they are now. The way back is the file's reader in `UserDataManager`.
template <class RecordType>
struct UserDataFactory {
    using Record = RecordType;
};

// The file name is also the file's identity: `SaveWriter` merges waiting entries by name, so two
// factories must not share one. A changed name would leave an existing save file unread.
struct BaseUserDataFactory : UserDataFactory<BaseUserData> {
    static constexpr std::string_view SaveDataFileName = "userBaseData";
    static Record Collect();
};

struct ResourceUserDataFactory : UserDataFactory<ResourceUserData> {
    static constexpr std::string_view SaveDataFileName = "userResourceData";
    static Record Collect();
};

// The record holds the tasks as a list, though the store keeps them in a map by id.
struct TaskUserDataFactory : UserDataFactory<TaskUserData> {
    static constexpr std::string_view SaveDataFileName = "userTaskData";
    static Record Collect();
};

// Holds which facilities are shown and which option each group has; the facilities themselves come
// from the world template at load.
struct FacilityUserDataFactory : UserDataFactory<MapFacilityJsonData> {
    static constexpr std::string_view SaveDataFileName = "worldFacilityData";
    static Record Collect();
};

struct StoryUserDataFactory : UserDataFactory<StoryUserData> {
    static constexpr std::string_view SaveDataFileName = "userStoryData";
    static Record Collect();
};

// Reading it back fills up position, rotation and scale lists that are shorter than three.
struct CharacterUserDataFactory : UserDataFactory<CharacterUserData> {
    static constexpr std::string_view SaveDataFileName = "userRoleAndNPCData";
    static Record Collect();
};

struct CameraPositionUserDataFactory : UserDataFactory<CameraPositionData> {
    static constexpr std::string_view SaveDataFileName = "cameraData";
    static Record Collect();
};

struct MatchUserDataFactory : UserDataFactory<MatchUserData> {
    static constexpr std::string_view SaveDataFileName = "matchData";
    static Record Collect();
};

struct CloudVisibleUserDataFactory : UserDataFactory<CloudVisibleUserData> {
    static constexpr std::string_view SaveDataFileName = "cloudVisibleData";
    static Record Collect();
};

// The effects are saved as a plain list, despite the `Dic` in the field's name.
struct SceneEffectUserDataFactory : UserDataFactory<SceneEffectUserData> {
    static constexpr std::string_view SaveDataFileName = "sceneEffectData";
    static Record Collect();
};

struct SettingDataFactory : UserDataFactory<SettingData> {
    static constexpr std::string_view SaveDataFileName = "settingData";
    static Record Collect();
};

struct UserAvatarDataFactory : UserDataFactory<UserAvatarData> {
    static constexpr std::string_view SaveDataFileName = "userAvatarData";
    static Record Collect();
};

struct UserPackageDataFactory : UserDataFactory<UserPackageData> {
    static constexpr std::string_view SaveDataFileName = "userPackageData";
    static Record Collect();
};

struct ShopDataFactory : UserDataFactory<UserShopData> {
    static constexpr std::string_view SaveDataFileName = "shopData";
    static Record Collect();
};

struct PlantUserDataFactory : UserDataFactory<UserPlantData> {
    static constexpr std::string_view SaveDataFileName = "plantData";
    static Record Collect();
};

struct BuildUserDataFactory : UserDataFactory<BuildUserData> {
    static constexpr std::string_view SaveDataFileName = "buildData";
    static Record Collect();
};

struct UserADDataFactory : UserDataFactory<UserADData> {
    static constexpr std::string_view SaveDataFileName = "adData";
    static Record Collect();
};

struct UserMemoryDataFactory : UserDataFactory<UserMemoryData> {
    static constexpr std::string_view SaveDataFileName = "memoriesData";
    static Record Collect();
};

struct BeginnerTutorialDataFactory : UserDataFactory<BeginnerTutorialData> {
    static constexpr std::string_view SaveDataFileName = "beginnerTutorialData";
    static Record Collect();
};

// This is the one file name that starts with a capital; on a file system that tells case apart,
// the spelling matters.
struct RoomStoreDataFactory : UserDataFactory<UserRoomStoreData> {
    static constexpr std::string_view SaveDataFileName = "RoomStoreData";
    static Record Collect();
};

struct UserFurnishDataFactory : UserDataFactory<UserFurnishData> {
    static constexpr std::string_view SaveDataFileName = "furnishData";
    static Record Collect();
};

struct UserClothesDataFactory : UserDataFactory<UserClothesData> {
    static constexpr std::string_view SaveDataFileName = "clothesData";
    static Record Collect();
};

/// A factory without its type.
struct SaveTopic {
    // A view of the factory's constant, which lives as long as the program.
    std::string_view SaveDataFileName;
    std::string (*SerializeData)();  ///< the file's text for the stores as they are now
};

/// All 22, in the order in which a whole save writes them.
std::span<const SaveTopic> SaveTopics();

}  // namespace Game::inline Module::inline UserSystem
