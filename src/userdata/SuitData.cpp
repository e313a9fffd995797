/*
 * Works out a suit's pieces and which of them the player owns. The constructor fills both lists,
 * `All` from the table row and `HadId` by asking the wardrobe, and `OnClotheAdd` then extends
 * `HadId` alone. Completeness is judged by comparing their lengths.
 */
#include "userdata/SuitData.h"

#include <limits>
#include <map>

#include "core/events/EventCenter.h"
#include "engine/base/Console.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

namespace {

/// By slot; pieces of one slot stay in the order of the row, and those without a row come last.
std::vector<int> SortedBySlot(const std::vector<int>& pieces) {
    // A multimap keeps equal keys in insertion order, which a plain sort would not promise.
    std::multimap<int, int> bySlot;
    for (const int id : pieces) {
        const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
        if (!row) Console::Error("Clothe表中找不到对应ID：{}", id);
        bySlot.emplace(row ? row->type : std::numeric_limits<int>::max(), id);
    }
    std::vector<int> sorted;
    for (const auto& [slot, id] : bySlot) sorted.push_back(id);
    return sorted;
}

}  // namespace

SuitData::SuitData(int id) : Id(id), Cfg(SuitCfgManager::Instance().GetConfigByID(id)) {
    if (!Cfg) {
        Console::Error("The suit table has no row {}", id);
        return;
    }
    All = SortedBySlot(Cfg->clothesId);
    for (const int piece : All) {
        if (PlayerClothesInfo::Owns(piece)) HadId.push_back(piece);
    }
}

void SuitData::OnClotheAdd(int clotheId) {
    // `Complete` compares only sizes, so a piece noted twice could stand in for a missing one.
    if (Contains(All, clotheId)) AddOnce(HadId, clotheId);
    if (Complete()) Raise(GameEventType::ClothesCollect_SuitComplete, Id);
}

}  // namespace Game
