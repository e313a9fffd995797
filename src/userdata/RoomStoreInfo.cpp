/*
 * Carries the count of watched ads, held in `Cost`, from the lasting ad record over to the goods
 * on offer.
 */
#include "userdata/RoomStoreInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void RoomStoreInfo::SetCurGoods(RecordList<RoomStoreGoodData> datas) {
    for (const auto& good : datas) {
        for (const auto& watched : AdGoodsRecord()) {
            // Writes into the record passed in, which its other holders see as well. A good with
            // no ad record keeps the `Cost` it came with.
            if (watched->Id == good->Id) good->Cost = watched->Cost;
        }
    }
    Data().curRoomStoreGoods = std::move(datas);
}

int RoomStoreInfo::AdsWatchedFor(int goodId) {
    const RoomStoreGoodData* watched = FindBy(AdGoodsRecord(), &RoomStoreGoodData::Id, goodId);
    return watched ? watched->Cost : 0;
}

// The first ad creates a record with only the id and a `Cost` of 1; the next makes it 2.
void RoomStoreInfo::AddADRecord(const RoomStoreGoodData& good) {
    if (RoomStoreGoodData* watched = FindBy(AdGoodsRecord(), &RoomStoreGoodData::Id, good.Id)) {
        watched->Cost = Saturate(int64_t{watched->Cost} + 1);
    } else {
        Data().adGoodsRecord.push_back(
            std::make_shared<RoomStoreGoodData>(RoomStoreGoodData{.Id = good.Id, .Cost = 1}));
    }
}

}  // namespace Game
