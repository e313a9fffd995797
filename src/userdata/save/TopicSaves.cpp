/*
 * Gives 17 topics a named method that asks for their save. Each one passes only the factory's file
 * name to `Save`; no record is collected here. The name therefore has to identify the topic by
 * itself. Five of the 22 topics have no method here: story, characters, clouds, scene effects and
 * clothes.
 */
#include "userdata/UserDataManager.h"
#include "userdata/save/UserDataFactory.h"

namespace Game::inline Module::inline UserSystem {

// clang-format off
void UserDataManager::SerializeBaseUserData() { Save(BaseUserDataFactory::SaveDataFileName); }
void UserDataManager::SerializeResourceUserData() { Save(ResourceUserDataFactory::SaveDataFileName); }
void UserDataManager::SerializeTaskUserData() { Save(TaskUserDataFactory::SaveDataFileName); }
// The factory's constant, not the method's name, decides which file is meant: this one is
// `worldFacilityData`, although the methods around it mostly save files named after the user.
void UserDataManager::SerializeFacilityUserData() { Save(FacilityUserDataFactory::SaveDataFileName); }
void UserDataManager::SerializeCameraPositionUserData() { Save(CameraPositionUserDataFactory::SaveDataFileName); }
void UserDataManager::SerializeMatchUserData() { Save(MatchUserDataFactory::SaveDataFileName); }
void UserDataManager::SerializeSettingData() { Save(SettingDataFactory::SaveDataFileName); }
void UserDataManager::SerializeAvatarData() { Save(UserAvatarDataFactory::SaveDataFileName); }
void UserDataManager::SerializePackageData() { Save(UserPackageDataFactory::SaveDataFileName); }
void UserDataManager::SerializeShopData() { Save(ShopDataFactory::SaveDataFileName); }
void UserDataManager::SerializePlantData() { Save(PlantUserDataFactory::SaveDataFileName); }
void UserDataManager::SerializeBuildData() { Save(BuildUserDataFactory::SaveDataFileName); }
void UserDataManager::SerializeAdData() { Save(UserADDataFactory::SaveDataFileName); }
void UserDataManager::SerializeMemoryData() { Save(UserMemoryDataFactory::SaveDataFileName); }
void UserDataManager::SerializeBeginnerTutorialData() { Save(BeginnerTutorialDataFactory::SaveDataFileName); }
void UserDataManager::SerializeRoomStoreData() { Save(RoomStoreDataFactory::SaveDataFileName); }
void UserDataManager::SerializeFurnishData() { Save(UserFurnishDataFactory::SaveDataFileName); }
// clang-format on

}  // namespace Game::inline Module::inline UserSystem
