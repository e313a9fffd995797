/*
 * Looks for item and resource rows with numbers that the game can't work with: cells that hold
 * nothing, automatic or usable items without an amount, and a power row without a limit or a time
 * per point. Faults go to the column that causes them.
 */
#include "assets/checks/Checks.h"
#include "config/EconomyTables.h"
#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/RewardTypes.h"

namespace ContentBuild {
namespace {

using namespace Game;

void CheckItems(const Inspection& inspection) {
    for (const auto& [id, item] : inspection.Rows<ItemsCfgManager>()) {
        if (item.maxPildNum < 1) inspection.Problem<ItemsCfgManager>(id, "maxPildNum", "a cell holds at least 1");

        const std::vector<int>& params = item.itemParams;
        // The size is tested first. The reads of params[0] and params[1] below rely on it, as they
        // come after hasAmount.
        const bool hasAmount = params.size() >= 3 && params[2] > 0;
        // An automatic item that has its seconds still goes on to the next test if it is usable
        // too: 1, 5, 30 passes both.
        if (PackageItemType{item.type} == PackageItemType::Auto && !hasAmount) {
            inspection.Problem<ItemsCfgManager>(id, "itemParams", "the third value gives the seconds that it works");
        } else if (item.isUse == 1 && !(hasAmount && params[0] == 1 && params[1] != 0)) {
            inspection.Problem<ItemsCfgManager>(id, "itemParams", "a usable item has 1, what it gives, and how much");
        }
    }
}

void CheckPower(const Inspection& inspection) {
    const auto rows = inspection.Rows<StuffCfgManager>();
    const StuffConfig* power = rows.TryGet(SysStuffIdDefine::BUY_POWER_ID);
    if (!power) return;  // refused with the other ids that the code names
    if (power->config2 < 1) inspection.Problem<StuffCfgManager>(power->id, "config2", "the power limit is at least 1");
    if (power->config3 < 1)
        inspection.Problem<StuffCfgManager>(power->id, "config3", "a point takes at least 1 second");
}

}  // namespace

void CheckEconomy(const Inspection& inspection) {
    CheckItems(inspection);
    CheckPower(inspection);
}

}  // namespace ContentBuild
