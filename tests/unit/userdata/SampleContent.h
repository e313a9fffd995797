/*
 * Builds in memory the bundle entries that a test run needs: the world text as a bytes asset, then
 * small config tables of a few rows each. Rows refer to one another by id, as a suit does to its
 * clothes and a brand to its suits, and the stores' tests expect results computed from these very
 * numbers. Changing a row can therefore break tests that never mention the table.
 */
#pragma once

#include <algorithm>

#include "config/SystemTables.h"
#include "config/TaskTables.h"
#include "config/WardrobeTables.h"
#include "config/WorldTables.h"
#include "support/TestTables.h"

namespace Game {

/// Three facilities, of which the third is hidden.
inline constexpr const char* SampleWorld =
    R"({"MapFacilityDataList":[{"GUID":1},{"GUID":2},{"GUID":3,"IsHide":true}]})";

/// All that the save needs of the content. It is the tests' own, so that the golden files do not change with the
/// game's.
inline std::vector<Engine::BundleEntry> SampleContent(const std::string& world = SampleWorld) {
    // Suit 3 is deliberately awkward: piece 777 has no row in Clothes, and the others are not in
    // slot order. Clothes 10002 and 10004 share slot 2, which shows how ties are ordered.
    std::vector<Engine::BundleEntry> entries = {
        {SysPathDefine::LOAD_WORLD_FACILITY_PATH, std::string(Engine::BytesAsset::Kind), Engine::Blob(world)},
        TableEntry<StuffConfig>("Stuff", {{1040001, 50, 500, 20}, {1040005, 30}}),
        TableEntry<FacilityGroupConfig>("FacilityGroup",
                                        {{.id = 4020001, .defaultOption = 11}, {.id = 4020002, .defaultOption = 21}}),
        TableEntry<AvatarConfig>("Avatar", {{.id = 201}, {.id = 202, .status = 1}}),
        TableEntry<AvatarFrameConfig>("AvatarFrame", {{.id = 301, .status = 1}, {.id = 302}}),
        TableEntry<ClothesConfig>("Clothes",
                                  {{10001, "", 1, 4}, {10002, "", 2, 4}, {10003, "", 5, 3}, {10004, "", 2, 3}}),
        TableEntry<SuitConfig>("Suit",
                               {{1, "", {10001}}, {2, "", {10003, 10002}}, {3, "", {777, 10003, 10004, 10002, 10001}}}),
        TableEntry<BrandConfig>("Brand", {{1, "", {1, 2}}}),
        TableEntry<TaskDailyConfig>(
            "TaskDaily",
            {{.id = 1, .taskParam = 501, .goalParam = 5, .taskType = 1, .unlockType = 1, .unlockNum = 3020001}}),
        TableEntry<ClientStringConfig>("ClientString", {{7010274, "请更新"}}),
        TableEntry<ClientStringConfig>("ClientString_En", {{7010274, "Please update"}}),
        TableEntry<ServerInfoConfig>("ServerInfo", {{7020002, "product", "", "v1"}}),
    };
    for (const std::string name : {"Clothes", "Suit", "Brand", "TaskDaily"}) {
        const std::string path = SysPathDefine::TableConfigPath + name;
        // Each name in the loop needs its entry in the list above, because the result of the
        // search is dereferenced at once. The twin is a copy, so push_back may move the vector's
        // storage without harm.
        Engine::BundleEntry twin = *std::ranges::find(entries, path + ".bytes", &Engine::BundleEntry::path);
        twin.path = path + "_En.bytes";
        entries.push_back(std::move(twin));
    }
    return entries;
}

}  // namespace Game
