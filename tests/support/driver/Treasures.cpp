/*
 * Arranges what the raffles and the room store offer, and taps rows of lists. The data is replaced
 * first and the matching event raised afterwards, so that listeners read the new state.
 */
#include "support/driver/Treasures.h"

#include "core/events/EventCenter.h"
#include "engine/ui/List.h"
#include "support/EditRow.h"
#include "support/driver/Play.h"
#include "userdata/RoomStoreInfo.h"

namespace Game::Treasures {
namespace {

template <class Table>
void FillWith(RaffleConfig prize) {
    for (const auto& [id, row] : Table::Instance().TableDataDict()) {
        // The row keeps its own id while all else comes from the prize, so lookups by id still
        // find it.
        prize.id = id;
        EditRow<Table>(id, [&](RaffleConfig& edited) { edited = prize; });
    }
}

}  // namespace

void Rig(RaffleType type, RaffleConfig prize, int rate) {
    prize.rate = rate;
    type == RaffleType::AD ? FillWith<RaffleCfgManager>(prize) : FillWith<GoldRaffleCfgManager>(prize);
    Raise(GameEventType::Raffle_InitRaffleData);
}

void Offer(const std::vector<int>& ids) {
    RecordList<RoomStoreGoodData> goods;
    for (const int id : ids) goods.push_back(std::make_shared<RoomStoreGoodData>(RoomStoreGoodData{.Id = id}));
    RoomStoreInfo::SetCurGoods(std::move(goods));
    Raise(GameEventType::RoomStore_RefreshGoods);
}

void TapRow(std::string_view list, int index) {
    const auto rows = Play::WaitFor(list).As<UI::List>();
    for (const auto& row : rows->Children()) {
        // Rows are matched by the item they show, not by their place among the children. An item
        // without a row at the moment ends in the throw below.
        if (rows->ItemOf(row) != index) continue;
        Play::Tap(row->LocalToGlobal(row->Size() / 2));
        return Play::Wait(1);
    }
    throw std::runtime_error("The row is not in sight");
}

}  // namespace Game::Treasures
