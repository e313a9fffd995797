#pragma once

#include <memory>
#include <vector>

#include "userdata/records/HomeRecords.h"

namespace Game {

/// The part of a live room that is saved. The furnishing module's `Room` derives from it, so that the store can read
/// a room without knowing that module.
struct RoomProgress {
    int RoomId = 0;
    int CurrentFurnishBatch = 1;
    bool FurnishComplete = false;
    bool ReceivedRewad = false;
    SharedList<int> CurrentBatchFurnitrues = std::make_shared<std::vector<int>>();
    SharedList<int> RoomFurnitrues = std::make_shared<std::vector<int>>();
    SharedList<int> AdditionFurnitrues = std::make_shared<std::vector<int>>();
    std::shared_ptr<RecordList<FurnitureData>> Options = std::make_shared<RecordList<FurnitureData>>();
};

}  // namespace Game
