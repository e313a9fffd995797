/*
 * Sets up the player's memory records and unlocks them as main tasks are finished. Both handlers
 * unlock through MemoryDataInfo and then save.
 */
#include "story/memories/MemoriesProxy.h"

#include "config/WorldTables.h"
#include "core/ui/reddot/RedDotManager.h"
#include "userdata/MemoryDataInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {

void MemoriesProxy::OnRegister() {
    subscriptions_.Add(GameEventType::Memories_InitMemoriesData, Bind(this, &MemoriesProxy::OnInitUserMemoriesData));
    subscriptions_.Add(GameEventType::Task_TaskMainComplete, Bind(this, &MemoriesProxy::OnUserTaskFinishedUpdate));
}

void MemoriesProxy::OnInitUserMemoriesData() {
    const MemoryCfgManager& table = MemoryCfgManager::Instance();
    MemoryDatas = MemoryDataInfo::UserMemoryDatas();
    std::erase(MemoryDatas, nullptr);
    // Only a player without any records gets a list made from the table, in which a status of 1
    // means unlocked from the start.
    if (MemoryDatas.empty()) {
        for (const auto& [id, row] : table.TableDataDict()) {
            MemoryDatas.push_back(std::make_shared<MemoryData>(MemoryData{id, row->status == 1}));
        }
        MemoryDataInfo::SetMemoryData(MemoryDatas);
    }
    // Catches up on tasks that were finished before this point. No red dot is set for these, and a
    // record whose id is no longer in the table is passed over.
    for (const auto& memory : MemoryDatas) {
        const auto row = table.GetConfigByID(memory->MemoryId);
        if (row && PlayerTaskInfo::IsTaskFinished(row->unlockTaskID)) MemoryDataInfo::MemoryDataUnlock(row->id);
    }
    UserDataManager::Instance().SerializeMemoryData();
}

void MemoriesProxy::OnUserTaskFinishedUpdate(int taskId) {
    for (const auto& [id, row] : MemoryCfgManager::Instance().TableDataDict()) {
        // One that this player's gallery lacks could never be tapped, so its red dot would stay.
        if (row->unlockTaskID != taskId || !StoreHelpers::FindBy(std::as_const(MemoryDatas), &MemoryData::MemoryId, id))
            continue;
        MemoryDataInfo::MemoryDataUnlock(id);
        // If one task unlocks several memories, the last in the table's order remains here, and
        // its item alone carries the dot.
        UnlockMemoryId = id;
        RedDotManager::Instance().SetRedDotData(RedDotType::User_Memories, true);
        UserDataManager::Instance().SerializeMemoryData();
    }
}

}  // namespace Game
