/*
 * Answers which special buildings exist and, when the unlock event comes, adds one to the player's
 * saved list.
 */
#include "economy/collection/ScenePackegeProxy.h"

#include "config/WorldTables.h"
#include "core/ui/reddot/RedDotManager.h"
#include "userdata/UserDataManager.h"

namespace Game::inline Module::inline ScenePackage {

void ScenePackegeProxy::OnRegister() {
    subscriptions_.Add(GameEventType::ScenePackage_UnlockSceneItem, Bind(this, &ScenePackegeProxy::UnlockSceneItem));
}

// Reads the table at the first call and keeps the result; an empty result is looked up again each
// time.
const std::vector<int>& ScenePackegeProxy::AllSpBuilding() {
    constexpr int SpecialBuilding = 1;
    if (!allSpBuilding_.empty()) return allSpBuilding_;
    for (const auto& [id, row] : FacilityChangeCfgManager::Instance().TableDataDict()) {
        if (row->getType == SpecialBuilding) allSpBuilding_.push_back(id);
    }
    return allSpBuilding_;
}

void ScenePackegeProxy::UnlockSceneItem(int buildingId) {
    PlayerBuildingInfo::AddSpBuildingId(buildingId);
    RedDotManager::Instance().SetRedDotData(RedDotType::ScenePackage, true);
    // Comes after the id is added, so that this save contains it.
    UserDataManager::Instance().SerializeAllUserDatas(true);
}

}  // namespace Game::inline Module::inline ScenePackage
