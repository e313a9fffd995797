/*
 * Takes the settings of level play out of rows of the Stuff table, looked up afresh on each call.
 * Row throws on a missing row, so the other functions read its result without a null check.
 */
#include "match/level/LevelTuning.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"

namespace Game::LevelTuning {

std::shared_ptr<const StuffConfig> Row(int id) {
    auto row = StuffCfgManager::Instance().GetConfigByID(id);
    if (!row) throw TableError("The Stuff table has no row " + std::to_string(id));
    return row;
}

// Ids and unlock levels stand in two rows and are paired by column, config1 with config1 and so
// on.
std::array<Prop, 4> Boosters() {
    const auto ids = Row(SysStuffIdDefine::MATCH_PROP_ID), from = Row(SysStuffIdDefine::MATCH_BASE3);
    return {{{ids->config1, from->config1},
             {ids->config2, from->config2},
             {ids->config3, from->config3},
             {ids->config4, from->config4}}};
}

// The ids begin at config5 of the row shared with Boosters, but the unlock levels begin at config1
// of their own row.
std::array<Prop, 3> PreLevelBombs() {
    const auto ids = Row(SysStuffIdDefine::MATCH_PROP_ID), from = Row(SysStuffIdDefine::MATCH_BASE2);
    return {{{ids->config5, from->config1},
             {static_cast<int>(ids->config6), from->config2},
             {static_cast<int>(ids->config7), from->config3}}};
}

// A negative table value counts as 0.
int PassGold() {
    return std::max(Row(SysStuffIdDefine::MATCH_BASE)->config3, 0);
}

}  // namespace Game::LevelTuning
