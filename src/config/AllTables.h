#pragma once

#include <type_traits>

#include "config/EconomyTables.h"
#include "config/FurnishTables.h"
#include "config/MatchTables.h"
#include "config/SystemTables.h"
#include "config/TaskTables.h"
#include "config/WardrobeTables.h"
#include "config/WorldTables.h"

namespace Game {

template <class... Managers>
struct TableList {
    /// Calls `visit(std::type_identity<Manager>)` for each table.
    template <class Visitor>
    static void ForEach(Visitor&& visit) {
        (visit(std::type_identity<Managers>{}), ...);
    }
};

/// Every design table, for those who deal with all of them: the content build, tests and benchmarks. An English twin
/// has no entry, since it is made from the source of its base table.
using AllTables =
    TableList<ClientStringCfgManager, PanelCfgManager, LanguageCfgManager, ServerInfoCfgManager, StuffCfgManager,
              iconCfgManager, pushCfgManager, GuideCfgManager, ElementCfgManager, LevelTypeCfgManager,
              GoldDoubleCfgManager, MatchPropCfgManager, RoleCfgManager, NpcAICfgManager, NpcActCfgManager,
              NpcPlantActCfgManager, ModelStyleCfgManager, FacilityChangeCfgManager, FacilityGroupCfgManager,
              ShadeCfgManager, CharacterFileCfgManager, MemoryCfgManager, StoryDialogCfgManager,
              StoryChooseOptionCfgManager, TaskCfgManager, ChapterCfgManager, TaskDailyCfgManager, RoomtaskCfgManager,
              TaskFeedbackCfgManager, UserResourceCfgManager, ItemsCfgManager, RewardCfgManager, ShopCfgManager,
              IAPCfgManager, VipCfgManager, RaffleCfgManager, GoldRaffleCfgManager, AdvCfgManager, RoomstoreCfgManager,
              ClothesCfgManager, SuitCfgManager, BrandCfgManager, AvatarCfgManager, AvatarFrameCfgManager,
              NickNameCfgManager, RoomCfgManager, RoomFurnitureCfgManager, FurnitureChooseCfgManager, SeedCfgManager,
              LandCfgManager, LandLevelCfgManager, GoldenTreeCfgManager>;

}  // namespace Game
