#pragma once

#include <optional>
#include <utility>

#include "core/Prelude.h"
#include "engine/base/Object.h"
#include "net/protocol/SaveMessages.h"

namespace Game::inline Core::inline Net {

/// Uploads the save. A whole save hands over its blocks, the base block first, and then has them sent; nobody waits
/// for the upload and nothing is retried, since the next save sends everything again. It lasts for the run.
class ClientFileSyncToServer : public Object {
public:
    static ClientFileSyncToServer& Instance();

    /// Also takes the file's id and times from the block.
    void SetBaseUserData(BaseUserData block);
    void SetResourceUserData(ResourceUserData block) { Held().resource_data = std::move(block); }
    void SetTaskUserData(TaskUserData block) { Held().task_data = std::move(block); }
    void SetMapFacilityJsonData(MapFacilityJsonData block) { Held().facility_data = std::move(block); }
    void SetStoryUserData(StoryUserData block) { Held().story_data = std::move(block); }
    void SetCharacterUserData(CharacterUserData block) { Held().character_data = std::move(block); }
    void SetCameraPositionUserData(CameraPositionData block) { Held().camera_position_data = std::move(block); }
    void SetMatchUserData(MatchUserData block) { Held().match_data = std::move(block); }
    void SetSettingData(SettingData block) { Held().setting_data = std::move(block); }
    void SetAvatarData(UserAvatarData block) { Held().avatar_data = std::move(block); }
    void SetPlantData(UserPlantData block) { Held().plant_data = std::move(block); }
    void SetBuildUserData(BuildUserData block) { Held().buildUser_data = std::move(block); }
    void SetUserClothesData(UserClothesData block) { Held().userClothes_data = std::move(block); }

    /// The body is fixed inside this call. Without any block nothing is sent.
    void SynchronizeLocalDataToServer();

private:
    DataClient& Held() { return dataClient_ ? *dataClient_ : dataClient_.emplace(); }
    void Save_File(const std::optional<DataResponse>& response);

    std::optional<DataClient> dataClient_;
};

}  // namespace Game::inline Core::inline Net
