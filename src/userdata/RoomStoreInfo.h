#pragma once

#include <cstdint>
#include <utility>

#include "engine/base/PerRun.h"
#include "userdata/records/ShopRecords.h"

namespace Game {

/// What the room store offers today and how many ads have been watched towards each good, for the run.
class RoomStoreInfo {
public:
    static const RecordList<RoomStoreGoodData>& CurRoomStoreGoods() { return Data().curRoomStoreGoods; }
    /// Each good takes its `Cost` from the ad record, so that has to be set first.
    static void SetCurGoods(RecordList<RoomStoreGoodData> datas);

    /// Outlasts a change of the goods.
    static const RecordList<RoomStoreGoodData>& AdGoodsRecord() { return Data().adGoodsRecord; }
    static void SetAdGoodsRecord(RecordList<RoomStoreGoodData> datas) { Data().adGoodsRecord = std::move(datas); }
    static void InitAdGoodsRecord() { Data().adGoodsRecord.clear(); }
    static int AdsWatchedFor(int goodId);
    /// Counts one more ad for this good in the record.
    static void AddADRecord(const RoomStoreGoodData& good);

    /// The server second at which the goods are chosen anew.
    static int64_t NextRefreshTime() { return Data().nextRefreshTime; }
    static void SetNextRefreshTime(int64_t time) { Data().nextRefreshTime = time; }

private:
    struct State {
        RecordList<RoomStoreGoodData> curRoomStoreGoods;
        RecordList<RoomStoreGoodData> adGoodsRecord;
        int64_t nextRefreshTime = 0;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
