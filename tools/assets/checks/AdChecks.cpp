/*
 * Reports faulty rows of the advertisement table and, for the ad that rewards gold, the pictures
 * that its window would lack.
 */
#include <fmt/core.h>

#include "assets/checks/Checks.h"
#include "config/AdvRules.h"
#include "core/types/ADType.h"

namespace ContentBuild {

/// The window of free gold has a picture for each amount that the ad may give.
constexpr std::string_view FreeGoldFolder = "Assets/Res/UI/Furnish/Windows/";

void CheckAds(const Inspection& inspection) {
    using Game::AdvCfgManager;
    for (const auto& [id, row] : inspection.Rows<AdvCfgManager>()) {
        if (const auto fault = Game::FaultOfAdvRow(row))
            inspection.Problem<AdvCfgManager>(id, fault->column, fault->why);
        if (Game::ADType{id} != Game::ADType::RewardGold || inspection.LeavesOut(FreeGoldFolder)) continue;
        // The index names the picture, not the value: three entries need gold_icon_0 to
        // gold_icon_2. A content that leaves the folder out is not asked for them.
        for (std::size_t amount = 0; amount < row.paramNum.size(); ++amount) {
            const std::string picture = fmt::format("{}gold_icon_{}.png", FreeGoldFolder, amount);
            if (!inspection.Find(picture)) inspection.Problem<AdvCfgManager>(id, "paramNum", "there is no " + picture);
        }
    }
}

}  // namespace ContentBuild
