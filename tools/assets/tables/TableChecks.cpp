#include "assets/tables/TableChecks.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <cstdint>
#include <set>

#include "assets/tables/TableRules.h"
#include "config/SheetGenCommonFunc.h"
#include "core/ui/UIPackageRes.h"

namespace ContentBuild::Tables {
namespace {

using Game::SheetGenCommonFunc;

/// What a cell lists; a plain cell lists one element, an empty one none.
std::vector<std::string> Elements(const CsvCell& cell) {
    if (cell.text == "NULL") return {};
    std::vector<std::string> elements = SheetGenCommonFunc::GetListString(cell.text, Game::ListSeparator);
    std::erase(elements, "");
    return elements;
}

/// The id in an element of a numeric cell. The game cuts off the fraction of one in a float column.
int IdOf(const std::string& element) {
    return static_cast<int>(std::clamp<double>(std::stod(element), INT32_MIN, INT32_MAX));
}

struct Selected {
    const CsvRecord& row;
    const CsvCell& cell;
    std::vector<std::string> elements;
};

/// Calls `check(sheet, selected)` once for each column of each table that the cells lie in.
template <class Check>
void ForEachColumn(const Sheets& sheets, const Cells& cells, Check check) {
    for (std::string_view table : cells.tables) {
        const auto found = sheets.find(table);
        if (found == sheets.end()) continue;
        const Sheet& sheet = found->second;
        for (std::string_view column : cells.columns) {
            std::vector<Selected> selected;
            for (const CsvRecord& row : sheet.Rows()) {
                if (!cells.when.empty()) {
                    const std::string& kind = sheet.Cell(row, cells.when).text;
                    if (std::ranges::count(cells.is, kind.empty() ? 0 : IdOf(kind)) == 0) continue;
                }
                const CsvCell& cell = sheet.Cell(row, column);
                std::vector<std::string> elements = Elements(cell);
                if (cells.element) {
                    if (*cells.element >= elements.size()) continue;
                    elements = {elements[*cells.element]};
                }
                selected.push_back({row, cell, std::move(elements)});
            }
            check(sheet, selected);
        }
    }
}

void Apply(const IdRule& rule, const Sheets& sheets) {
    if (!std::ranges::all_of(rule.targets, [&](std::string_view table) { return sheets.contains(table); })) return;
    ForEachColumn(sheets, rule.cells, [&](const Sheet& sheet, const std::vector<Selected>& selected) {
        for (const auto& [row, cell, elements] : selected) {
            for (const std::string& element : elements) {
                int id = IdOf(element);
                if (id == 0) continue;
                if (id < rule.base) id += rule.base;
                if (std::ranges::none_of(rule.targets, [&](auto table) { return sheets.at(table).HasId(id); })) {
                    sheet.Problem(cell, fmt::format("there is no row {} in {}", id, fmt::join(rule.targets, " or ")));
                }
            }
        }
    });
}

void Apply(const ListRule& rule, const Sheets& sheets) {
    ForEachColumn(sheets, rule.cells, [&](const Sheet& sheet, const std::vector<Selected>& selected) {
        for (const auto& [row, cell, elements] : selected) {
            const std::vector<std::string> others = Elements(sheet.Cell(row, rule.other));
            if (rule.relation == ListRule::PartOf) {
                for (const std::string& element : elements) {
                    if (element == "0" || std::ranges::count(others, element) > 0) continue;
                    sheet.Problem(cell, fmt::format("{} is not in {}", element, rule.other));
                }
            } else if (elements.size() != others.size()) {
                sheet.Problem(cell,
                              fmt::format("lists {}, but {} lists {}", elements.size(), rule.other, others.size()));
            }
        }
    });
}

/// The names that the assets below a folder answer to: without their ending, with and without their sub-folders.
std::set<std::string_view> NamesBelow(const std::string& folder, const Content& content) {
    std::set<std::string_view> names;
    const auto& outputs = content.Outputs();
    for (auto it = outputs.lower_bound(folder); it != outputs.end() && it->first.starts_with(folder); ++it) {
        std::string_view name = std::string_view(it->first).substr(folder.size());
        // A panel may be named like a picture.
        if (name.ends_with(".package") || name.ends_with(".panel")) continue;
        name = name.substr(0, name.find('.'));
        names.insert(name);
        names.insert(name.substr(name.rfind('/') + 1));
    }
    return names;
}

void Apply(const AssetRule& rule, const Sheets& sheets, const Content& content) {
    const std::string folder = fmt::format("Assets/Res/{}", rule.folder);
    const std::set<std::string_view> names = NamesBelow(folder, content);
    if (names.empty() && content.IsExcerpt()) return;
    ForEachColumn(sheets, rule.cells, [&](const Sheet& sheet, const std::vector<Selected>& selected) {
        for (const auto& [row, cell, elements] : selected) {
            for (const std::string& element : elements) {
                if (element == "0") continue;
                for (std::string_view form : rule.forms) {
                    const std::string name = fmt::format(fmt::runtime(form), element);
                    if (!names.contains(name)) sheet.Problem(cell, fmt::format("there is no {} in {}", name, folder));
                }
            }
        }
    });
}

/// The game loads no package but those of its list, so a panel that names another would never open.
void CheckPanelPackages(const Sheets& sheets) {
    using Game::UIPackageRes;
    ForEachColumn(sheets, {{"Panel"}, {"packageName"}}, [](const Sheet& sheet, const std::vector<Selected>& selected) {
        for (const auto& [row, cell, elements] : selected) {
            if (std::ranges::count(UIPackageRes::UIPackagePathArray, cell.text, &UIPackageRes::NameOf) > 0) continue;
            sheet.Problem(cell, fmt::format("there is no package \"{}\" in src/core/ui/UIPackageRes.h", cell.text));
        }
    });
}

}  // namespace

void CheckTables(const Sheets& sheets, const Content& content) {
    for (const IdRule& rule : IdRules()) Apply(rule, sheets);
    for (const ListRule& rule : ListRules()) Apply(rule, sheets);
    for (const AssetRule& rule : AssetRules()) Apply(rule, sheets, content);
    CheckPanelPackages(sheets);
}

}  // namespace ContentBuild::Tables
