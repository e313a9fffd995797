/*
 * Compares the plant levels with the seeds and the crop pictures: the number of a level must be
 * the id of a seed row, and the pictures from 1 up to it must be there.
 */
#include <fmt/core.h>

#include "assets/checks/Checks.h"
#include "config/FurnishTables.h"

namespace ContentBuild {

// At a plant level every crop up to it is shown, and the last one is harvested.
void CheckPlants(const Inspection& inspection) {
    using Game::LandLevelCfgManager;
    constexpr std::string_view folder = "Assets/Res/UI/Planting/";
    // An excerpt without this folder would fail at each level, so the pictures are not asked for
    // there. The seeds still are.
    const bool hasPictures = !inspection.LeavesOut(folder);
    const auto seeds = inspection.Rows<Game::SeedCfgManager>();
    for (const auto& [id, row] : inspection.Rows<LandLevelCfgManager>()) {
        const auto problem = [&](const std::string& why) {
            inspection.Problem<LandLevelCfgManager>(id, "landLevel", why);
        };
        if (!seeds.contains(row.landLevel))
            problem(fmt::format("Seed has no row {} to pay the harvest", row.landLevel));
        // Level 3 asks for Lv1.png to Lv3.png. The first that is missing ends the search, so a row
        // gives one such fault at most.
        for (int level = 1; hasPictures && level <= row.landLevel; ++level) {
            const std::string picture = fmt::format("{}Lv{}.png", folder, level);
            if (inspection.Find(picture)) continue;
            problem("there is no " + picture);
            break;
        }
    }
}

}  // namespace ContentBuild
