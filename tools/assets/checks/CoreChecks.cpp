/*
 * Makes sure that ids written into the game's sources have a row in their table. One list of ids,
 * each with the file that names it, is walked once for each of the tables.
 */
#include <fmt/core.h>

#include "assets/checks/Checks.h"
#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"

namespace ContentBuild {
namespace {

struct Mention {
    int id;
    std::string_view file;
};

/// Gathered from the game's sources by tools/named-ids.sh.
constexpr Mention Mentions[] = {
#include "NamedIds.inc"
};

template <class Manager>
void CheckNamedRows(const Inspection& inspection, int firstId) {
    const auto rows = inspection.Rows<Manager>();
    for (const auto& [id, file] : Mentions) {
        // The division drops the last four digits: 7010001 gives 701, so the ids 7010000 to
        // 7019999 are looked up and the others are left to their own table.
        if (id / 10000 != firstId / 10000 || rows.contains(id)) continue;
        inspection.Problem<Manager>(id, "id", fmt::format("there is no row {}, which {} names", id, file));
    }
}

}  // namespace

void CheckCore(const Inspection& inspection) {
    CheckNamedRows<Game::StuffCfgManager>(inspection, Game::SysStuffIdDefine::USER_RESOURCE_ID);
    CheckNamedRows<Game::ClientStringCfgManager>(inspection, 7010001);
}

}  // namespace ContentBuild
