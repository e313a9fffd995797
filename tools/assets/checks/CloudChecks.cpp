/*
 * Compares the area masks of one built file with the two tables that refer to areas. The names of
 * the file's top nodes are gathered first; then the shade rows and the area-unlocking feedback
 * rows must find their area number among them. Without the file no row is looked at.
 */
#include <fmt/core.h>

#include <set>

#include "assets/checks/Checks.h"
#include "config/TaskTables.h"
#include "config/WorldTables.h"
#include "engine/assets/DataNode.h"

namespace ContentBuild {

// Without its mask an area lies open from the start, and its celebration flies to the middle of nowhere.
void CheckClouds(const Inspection& inspection) {
    constexpr std::string_view path = Game::SysPathDefine::CLOUDROOT_HIDE_MIDDLE_PATH;
    constexpr int AreaUnlockType = 1;
    const Output* file = inspection.Need(path);
    if (!file) return;

    std::set<std::string> masks;
    for (const Engine::DataNode& mask : Engine::DataNode::Decode(file->data.View()).children) {
        if (mask.tag == "CloudSort") inspection.Problem(*file, mask.line, "CloudSort would rename the areas' masks");
        if (const std::string* name = mask.Find("name")) masks.insert(*name);
    }
    // A mask is named by the bare number, so area 3 needs the name "3", and "03" would not do.
    const auto lacks = [&](int areaId) { return !masks.contains(std::to_string(areaId)); };
    const auto why = [&](int areaId) { return fmt::format("there is no mask {} in {}", areaId, path); };

    for (const auto& [id, shade] : inspection.Rows<Game::ShadeCfgManager>()) {
        // A shade row with area 0 needs no mask. The feedback rows below have no such exception.
        if (shade.areaId != 0 && lacks(shade.areaId))
            inspection.Problem<Game::ShadeCfgManager>(id, "areaId", why(shade.areaId));
    }
    for (const auto& [id, row] : inspection.Rows<Game::TaskFeedbackCfgManager>()) {
        if (row.type == AreaUnlockType && lacks(row.areaId)) {
            inspection.Problem<Game::TaskFeedbackCfgManager>(id, "areaId", why(row.areaId));
        }
    }
}

}  // namespace ContentBuild
