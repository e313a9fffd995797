#pragma once

#include "engine/base/PerRun.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// Which pictures of the gallery of memories are unlocked, for the run.
class MemoryDataInfo {
public:
    static const RecordList<MemoryData>& UserMemoryDatas() { return Data().userMemoryDatas; }
    /// Ignores an empty list.
    static void SetMemoryData(RecordList<MemoryData> datas);
    static void MemoryDataUnlock(int id);

private:
    struct State {
        RecordList<MemoryData> userMemoryDatas;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
