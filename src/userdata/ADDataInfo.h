#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/base/PerRun.h"
#include "userdata/records/ShopRecords.h"

namespace Game {

/// How many rewarded ads of each kind are left today, for the run.
class ADDataInfo {
public:
    static const std::vector<ADData>& ADList() { return Data().adList; }
    static void SetADList(std::vector<ADData> datas) { Data().adList = std::move(datas); }
    /// 0 for a kind without a record.
    static int GetLeftTimes(int id);
    static void SetAdTimes(int id, int times);

    /// The server second of the last daily reset; 0 for never.
    static int64_t LastRefrenshTime() { return Data().lastRefrenshTime; }
    /// Ignores 0.
    static void SetRefrenshTime(int64_t time);

private:
    struct State {
        std::vector<ADData> adList;
        int64_t lastRefrenshTime = 0;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
