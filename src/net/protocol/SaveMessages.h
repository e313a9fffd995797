/*
 * Lays out the save that the client sends and the reply to it. DataClient gathers the file's
 * identity, its two times and one block per area of the game; DataResponse names the route and
 * reads back the envelope alone, since its data type has no fields.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "net/protocol/Response.h"
#include "userdata/records/HomeRecords.h"
#include "userdata/records/PlayerRecords.h"
#include "userdata/records/TaskRecords.h"
#include "userdata/records/WorldRecords.h"

namespace Game::inline Protocol {

/// A block that the server expects and the garden has no use for: it always goes out empty.
struct PlantFacilityJsonData {
    std::vector<FacilityGroupData> FieldFacilityDataList;
    FIELDS(PlantFacilityJsonData, FieldFacilityDataList)
};

struct DataClient {
    std::string file_id;
    int64_t file_create_time = 0;
    int64_t file_update_time = 0;
    BaseUserData base_data;
    ResourceUserData resource_data;
    TaskUserData task_data;
    MapFacilityJsonData facility_data;
    StoryUserData story_data;
    CharacterUserData character_data;
    CameraPositionData camera_position_data;
    MatchUserData match_data;
    SettingData setting_data;
    UserAvatarData avatar_data;
    PlantFacilityJsonData plant_facility_data;
    UserPlantData plant_data;
    BuildUserData buildUser_data;
    UserClothesData userClothes_data;
    // A new block has to be declared above and listed here too, as this list is what puts a member
    // on the wire.
    FIELDS(DataClient, file_id, file_create_time, file_update_time, base_data, resource_data, task_data, facility_data,
           story_data, character_data, camera_position_data, match_data, setting_data, avatar_data, plant_facility_data,
           plant_data, buildUser_data, userClothes_data)
};

// Gives Response a type for its optional data where the reply has nothing to read.
struct NoData {
    FIELDS(NoData)
};

struct DataResponse : Response<NoData> {
    using Data = NoData;
    static constexpr const char* GroupName = "data";
    static constexpr const char* MethodName = "save_file";
};

}  // namespace Game::inline Protocol
