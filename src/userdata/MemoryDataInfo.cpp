#include "userdata/MemoryDataInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

// Fills the run's list of memories and unlocks single ones in place; an id that is not listed
// changes nothing, so the list must be set first.
void MemoryDataInfo::SetMemoryData(RecordList<MemoryData> datas) {
    if (!datas.empty()) Data().userMemoryDatas = std::move(datas);
}

void MemoryDataInfo::MemoryDataUnlock(int id) {
    if (MemoryData* memory = FindBy(UserMemoryDatas(), &MemoryData::MemoryId, id)) memory->Unlocked = true;
}

}  // namespace Game
