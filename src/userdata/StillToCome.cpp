/*
 * Works out from the config tables and the player's progress what is left to play, pay and
 * collect. Nothing is cached, so each call reflects the tasks and level of that moment.
 */
#include "userdata/StillToCome.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "config/TaskTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/ResourceType.h"
#include "core/types/TaskTypes.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {

int StillToCome::LastLevel() {
    // This row's `config4` holds a level id with the base included; a base of 1000 and an id of
    // 1200 would give 200.
    const auto limits = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::PLANT_UNLOCK_ID);
    return limits ? limits->config4 - SysConfigDefine::MATCH_INSTANCE_ID_BASE : 0;
}

int StillToCome::Levels() {
    // The current level counts as not passed: with last level 200, level 198 leaves 3 and level
    // 201 leaves 0.
    return std::max(LastLevel() - PlayerMatchInfo::CurrentLevelId() + 1, 0);
}

int StillToCome::Yurbels() {
    int sum = 0;
    for (const auto& [id, task] : TaskCfgManager::Instance().TableDataDict()) {
        const bool takesYurbels = ResourceType{task->openItemId} == ResourceType::Yurbel;
        if (takesYurbels && !PlayerTaskInfo::IsTaskFinished(id)) sum += task->openItemNum;
    }
    return sum;
}

bool StillToCome::AsksForPiece(int clothesId) {
    for (const auto& [id, task] : TaskCfgManager::Instance().TableDataDict()) {
        // The first parameter is used as a suit id below, and `front` needs a list that is not
        // empty.
        const bool asksForClothes = TaskType{task->taskType} == TaskType::Clothes && !task->taskParam.empty();
        if (!asksForClothes || PlayerTaskInfo::IsTaskFinished(id)) continue;
        const auto suit = SuitCfgManager::Instance().GetConfigByID(task->taskParam.front());
        if (suit && StoreHelpers::Contains(suit->clothesId, clothesId)) return true;
    }
    return false;
}

}  // namespace Game
