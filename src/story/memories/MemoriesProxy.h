#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// Unlocks the memories and keeps them saved. It shares its records with `MemoryDataInfo`.
class MemoriesProxy final : public Proxy {
public:
    static constexpr const char* NAME = "MemoriesProxy";

    MemoriesProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    RecordList<MemoryData> MemoryDatas;
    /// The memory that was unlocked last in this run, until it has been tapped; else 0.
    int UnlockMemoryId = 0;

private:
    void OnInitUserMemoriesData();
    void OnUserTaskFinishedUpdate(int taskId);

    Subscriptions subscriptions_;
};

}  // namespace Game
