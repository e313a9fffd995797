#include "assets/tables/TableBuilder.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/checks/Checks.h"
#include "assets/tables/TableChecks.h"
#include "core/defines/SysPathDefine.h"
#include "engine/assets/Asset.h"

namespace ContentBuild {
namespace {

using namespace Tables;

std::string SourcePath(const TableLayout& layout) {
    return fmt::format("{}{}.csv", Game::SysPathDefine::TableConfigPath, layout.name);
}

void Publish(const Source& source, std::string_view ending, std::string bytes, Content& content) {
    content.Publish(source, {source.PathAs(ending), std::string(Engine::BytesAsset::Kind), Blob(std::move(bytes))});
}

}  // namespace

Sheets BuildTables(Sources sources, Content& content) {
    for (const Source& source : sources) {
        if (std::ranges::count(AllLayouts(), source.path, SourcePath) == 0) {
            content.Problem(source, 1, "the game has no such table (see src/config/AllTables.h)");
        }
    }

    Sheets sheets;
    for (const TableLayout& layout : AllLayouts()) {
        const auto source = std::ranges::find(sources, SourcePath(layout), &Source::path);
        if (source == sources.end()) {
            content.Problem(SourcePath(layout), 1, "the source of this table is missing");
        } else if (std::optional<Sheet> sheet = Sheet::Read(*source, layout, content)) {
            Publish(*source, ".bytes", sheet->Encode(Language::Chinese), content);
            if (layout.isTranslated) Publish(*source, "_En.bytes", sheet->Encode(Language::English), content);
            sheets.emplace(layout.name, std::move(*sheet));
        }
    }
    CheckTables(sheets, content);
    return sheets;
}

void BuildTablesAndInspect(Sources sources, Content& content) {
    const Sheets sheets = BuildTables(sources, content);
    const bool isReadable = sheets.size() == AllLayouts().size() && content.IsWellFormed();
    if (isReadable) RunChecks(Inspection(sheets, content));
}

}  // namespace ContentBuild
