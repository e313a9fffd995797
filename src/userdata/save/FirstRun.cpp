/*
 * Fills the stores with starting values from the config tables, the world template, the device and
 * the clock. InitAllLocalDataFile runs all the steps when there is no save folder or an older one
 * has been moved away. The readers of the base, resource, avatar and clothes files call a single
 * step when their file gives no record. The steps change the stores and write no file themselves;
 * loadChangedSave_ gets the result saved.
 */
#include <fmt/core.h>

#include <stdexcept>

#include "config/SystemTables.h"
#include "config/WorldTables.h"
#include "core/Prelude.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/time/TimeHelper.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/ShopDataInfo.h"
#include "userdata/UserDataManager.h"
#include "userdata/WorldFacilityTemplate.h"

// What a new player starts with. Each topic stands alone, because one whose file is lost starts anew by itself. A topic
// that is not named here starts as its store does: unmuted, without a win streak, with empty lists.
namespace Game::inline Module::inline UserSystem {
namespace {

// Throws instead of returning null, so callers can use the row unchecked. LoadStep turns the
// exception into hasLoadFailed_.
std::shared_ptr<const StuffConfig> StuffRow(int id) {
    auto row = StuffCfgManager::Instance().GetConfigByID(id);
    if (!row) throw std::runtime_error(fmt::format("The Stuff table has no row {}", id));
    return row;
}

}  // namespace

void UserDataManager::InitAllLocalDataFile() {
    using Self = UserDataManager;
    // Every step has its own guard: if the resource step throws, the shop, avatar and clothes
    // steps still run.
    for (const auto step : {&Self::InitBaseUserData, &Self::InitFacilityUserData, &Self::InitResourceUserData,
                            &Self::InitShopData, &Self::InitUserAvatarData, &Self::InitClothesData}) {
        LoadStep(step);
    }
    SerializeAllUserDatas(false);
    loadChangedSave_ = true;
}

void UserDataManager::InitBaseUserData() {
    // The ids go in first because ReportUserID below reads the user id from the store.
    PlayerBaseInfo::SetUserID(GetUserIDFromLocal());
    PlayerBaseInfo::SetDeviceId(GetDeviceIDFromLocal());
    PlayerBaseInfo::SetFileVersion(std::string(LOCAL_FILE_VERSION));
    ReportUserID();

    // One reading of the clock serves both times, so a new save starts with equal creation and
    // update times.
    const int64_t now = TimeHelper::TimeStampMilli();
    PlayerBaseInfo::SetCacheFileCreateTime(now);
    PlayerBaseInfo::SetCacheFileUpdateTime(now);
}

void UserDataManager::InitFacilityUserData() {
    for (const auto& [id, group] : FacilityGroupCfgManager::Instance().TableDataDict()) {
        // The option is the first argument and the group's id the second.
        PlayerFacilityInfo::AddCurrentOptionForGroup(group->defaultOption, id);
    }
    for (const auto& facility : LoadWorldFacilityTemplate()) {
        PlayerFacilityInfo::AddWorldFacilityItem(facility->GUID, facility);
    }
}

void UserDataManager::InitResourceUserData() {
    // Both rows are fetched before anything is added, so a missing one throws while the balances
    // are still untouched.
    const auto balances = StuffRow(SysStuffIdDefine::USER_RESOURCE_ID);
    const auto power = StuffRow(SysStuffIdDefine::BUY_POWER_ID);
    PlayerResourceInfo::AddResource(ResourceType::Diamond, balances->config1);
    PlayerResourceInfo::AddResource(ResourceType::Gold, balances->config2);
    PlayerResourceInfo::AddResource(ResourceType::Yurbel, balances->config3);
    PlayerResourceInfo::AddResource(ResourceType::Power, power->config1);
    PlayerResourceInfo::SetLeftPowerRecoveryTime(PlayerResourceInfo::NoRecovery);
}

void UserDataManager::InitShopData() {
    ShopDataInfo::SetFirstEnterTime(TimeHelper::TimeStamp());
}

void UserDataManager::InitUserAvatarData() {
    PlayerAvatarInfo::InitAvatars();
    PlayerAvatarInfo::InitAvatarFrames();
}

void UserDataManager::InitClothesData() {
    PlayerClothesInfo::InitDressData();
}

}  // namespace Game::inline Module::inline UserSystem
