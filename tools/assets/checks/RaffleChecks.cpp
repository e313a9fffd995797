/*
 * Tests the two raffles and the room store for rows that give nothing or have an unknown kind, and
 * for tables from which too little can be drawn. One template serves both raffles, as it reads the
 * same fields from their rows. The store is counted while its rows are tested, and the counts are
 * judged at the end. A fault of a whole table goes to its first row, or to id 0 when it is empty.
 */
#include <algorithm>

#include "assets/checks/Checks.h"
#include "config/EconomyTables.h"
#include "core/types/AwardType.h"
#include "core/types/RoomStoreTypes.h"

namespace ContentBuild {
namespace {

using namespace Game;

bool HasAward(const RaffleConfig& row, AwardType type) {
    switch (type) {
        case AwardType::Clothe: return !row.rewardIClothes.empty();
        case AwardType::Resource: return row.resourceIds != 0 && row.resourceNum > 0;
        // The minimum needs at least one value, so the list is tested for being empty first. One 0
        // among the amounts, as in 2, 0, 5, refuses the award.
        case AwardType::MatchProp: return !row.itemNum.empty() && std::ranges::min(row.itemNum) > 0;
        // The type is cast from a number in the table, and an unknown one counts as an award that
        // is not there.
        default: return false;
    }
}

template <class Table>
void CheckRaffle(const Inspection& inspection) {
    const auto rows = inspection.Rows<Table>();
    bool canBeDrawn = false;
    for (const auto& [id, row] : rows) {
        // A single row may have the rate 0; it is enough that one row in the table has more.
        canBeDrawn |= row.rate > 0;
        if (row.rate < 0) inspection.Problem<Table>(id, "rate", "a rate is not negative");
        const auto isThere = [&](int type) { return HasAward(row, AwardType{type}); };
        // all_of is true for an empty list, so a row without any award kind has to be caught
        // before it.
        if (row.rewardType.empty() || !std::ranges::all_of(row.rewardType, isThere)) {
            inspection.Problem<Table>(id, "rewardType", "a row names an award kind, and has something of each");
        }
    }
    if (!canBeDrawn) inspection.Problem<Table>(rows.empty() ? 0 : rows.begin()->first, "rate", "the rates add up to 0");
}

void CheckRoomStore(const Inspection& inspection) {
    using Table = RoomstoreCfgManager;
    const auto rows = inspection.Rows<Table>();
    int fixed = 0, alwaysDrawn = 0;
    for (const auto& [id, row] : rows) {
        if (std::ranges::count(FixedRoomStoreGoods, id) > 0) {
            // A fixed good is not counted among the drawn ones, even when it needs level 0.
            ++fixed;
        } else if (row.unlockLevel == 0) {
            ++alwaysDrawn;
        }
        const RoomStoreItem item{row.itemType};
        if (item < RoomStoreItem::Building || item > RoomStoreItem::AvatarFrame) {
            inspection.Problem<Table>(id, "itemType", "a good is a building (1), clothes (2) or a frame (3)");
        }
        const RoomStorePrice price{row.buyType};
        if (price != RoomStorePrice::Diamonds && price != RoomStorePrice::Ads) {
            inspection.Problem<Table>(id, "buyType", "a good costs diamonds (1) or ads (2)");
        }
    }
    const int first = rows.empty() ? 0 : rows.begin()->first;
    // An id has one row at most, so a lower count means that a fixed good is missing.
    if (fixed < std::ssize(FixedRoomStoreGoods)) {
        inspection.Problem<Table>(first, "id", "the rows 1001 and 1002 are always on offer");
    }
    // Rows that need a higher level can't be relied on to fill the draw, so those with level 0
    // must be enough by themselves.
    if (alwaysDrawn < DrawnRoomStoreGoods) {
        inspection.Problem<Table>(first, "unlockLevel", "three rows besides 1001 and 1002 need level 0");
    }
}

}  // namespace

void CheckRafflesAndRoomStore(const Inspection& inspection) {
    CheckRaffle<RaffleCfgManager>(inspection);
    CheckRaffle<GoldRaffleCfgManager>(inspection);
    CheckRoomStore(inspection);
}

}  // namespace ContentBuild
