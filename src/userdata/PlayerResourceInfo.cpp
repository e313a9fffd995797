#include "userdata/PlayerResourceInfo.h"

#include "core/events/EventCenter.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void PlayerResourceInfo::AddResource(int resourceId, int addNum) {
    int& amount = Data()._playerResourceDict[resourceId];
    amount = Saturate(int64_t{amount} + addNum);
}

void PlayerResourceInfo::ReduceResource(int resourceId, int reduceNum) {
    const auto [entry, isNew] = Data()._playerResourceDict.try_emplace(resourceId, 0);
    if (!isNew) entry->second = Saturate(int64_t{entry->second} - reduceNum, 0);

    if (resourceId == static_cast<int>(ResourceType::Yurbel)) {
        RTCount spent;
        spent.Count = reduceNum;
        Raise(GameEventType::Task_RoomTaskProgressUpdate, RoomTaskType::UseYurbel, spent);
    }
}

}  // namespace Game
