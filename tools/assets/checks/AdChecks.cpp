#include "assets/checks/Checks.h"
#include "config/AdvRules.h"

namespace ContentBuild {

void CheckAds(const Inspection& inspection) {
    using Game::AdvCfgManager;
    for (const auto& [id, row] : inspection.Rows<AdvCfgManager>()) {
        if (const auto fault = Game::FaultOfAdvRow(row))
            inspection.Problem<AdvCfgManager>(id, fault->column, fault->why);
    }
}

}  // namespace ContentBuild
