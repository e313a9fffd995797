#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/base/PerRun.h"
#include "userdata/records/HomeRecords.h"

namespace Game {

/// What is saved of the planting garden, for the run. The planting module keeps its live fields apart and reports
/// every change here. Times are server seconds; 0 means that nothing is running.
class PlantDataInfo {
public:
    static int PlantSeedCount() { return Data()._plantSeedNum; }
    static void SetPlantSeedCount(int count) { Data()._plantSeedNum = count; }
    /// When all seeds will be back.
    static int64_t SeedNumRecoveryTime() { return Data()._seedNumRecoveryTime; }
    static void SetLastRecoveryTime(int64_t time) { Data()._seedNumRecoveryTime = time; }
    /// 0 until the garden has been set up.
    static int PlantLevel() { return Data()._plantLevel; }
    static void SetPlantLevel(int level) { Data()._plantLevel = level; }
    /// When the golden tree's diamonds were last claimed.
    static int64_t LastReceiveTime() { return Data()._lastReciveTime; }
    static void SetLast2ReceiveTime(int64_t time) { Data()._lastReciveTime = time; }
    static int64_t FrenzyEndTime() { return Data()._frenzyEndTime; }
    static void SetFrenzyEndTime(int64_t time) { Data()._frenzyEndTime = time; }

    static const std::vector<Field>& Fields() { return Data()._fields; }
    static void SetAllFields(std::vector<Field> fields) { Data()._fields = std::move(fields); }
    static void UnlockAField(int fieldId);
    static void FieldPlantCrop(int fieldId, int level);

private:
    struct State {
        int _plantSeedNum = 0;
        int64_t _seedNumRecoveryTime = 0;
        int _plantLevel = 0;
        int64_t _lastReciveTime = 0;
        int64_t _frenzyEndTime = 0;
        std::vector<Field> _fields;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
