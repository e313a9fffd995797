/*
 * Builds the table of save topics at compile time, turning each factory type into a file name and
 * a function that collects its record and writes it as JSON.
 */
#include "userdata/save/UserDataFactory.h"

#include <array>

#include "engine/json/Json.h"

namespace Game::inline Module::inline UserSystem {
namespace {

// The lambdas capture nothing, so they convert to the plain function pointers in `SaveTopic`.
template <class... Factories>
constexpr std::array TopicsOf = {
    SaveTopic{Factories::SaveDataFileName, [] { return Engine::Json::Write(Factories::Collect()); }}...};

}  // namespace

// The array has static storage, so the returned span stays valid.
std::span<const SaveTopic> SaveTopics() {
    return TopicsOf<BaseUserDataFactory, ResourceUserDataFactory, TaskUserDataFactory, FacilityUserDataFactory,
                    StoryUserDataFactory, CharacterUserDataFactory, CameraPositionUserDataFactory, MatchUserDataFactory,
                    CloudVisibleUserDataFactory, SceneEffectUserDataFactory, SettingDataFactory, UserAvatarDataFactory,
                    UserPackageDataFactory, ShopDataFactory, PlantUserDataFactory, BuildUserDataFactory,
                    UserADDataFactory, UserMemoryDataFactory, BeginnerTutorialDataFactory, RoomStoreDataFactory,
                    UserFurnishDataFactory, UserClothesDataFactory>;
}

}  // namespace Game::inline Module::inline UserSystem
