#pragma once

#include <string_view>
#include <vector>

#include "assets/Content.h"
#include "assets/tables/Sheet.h"
#include "config/TableReader.h"
#include "engine/base/OrderedMap.h"

namespace ContentBuild {

/// What a feature's checks see: the tables as the game's own rows, and everything that was built. It lives for the last
/// step of the content build. Tables are named by their managers:
///
///     for (const auto& [id, item] : inspection.Rows<ItemsCfgManager>()) {
///         if (item.maxPildNum < 1) inspection.Problem<ItemsCfgManager>(id, "maxPildNum", "a cell holds at least 1");
///     }
class Inspection {
public:
    Inspection(const Tables::Sheets& sheets, Content& content) : sheets_(sheets), content_(content) {}

    /// By id, in the order of the file, with the Chinese texts.
    template <class Manager>
    Engine::OrderedMap<int, typename Manager::Row> Rows() const {
        Engine::OrderedMap<int, typename Manager::Row> rows;
        const std::string file = sheets_.at(Manager::Name).Encode(Tables::Language::Chinese);
        for (const auto& row : Game::ReadTable<typename Manager::Row>(file)) rows.insert_or_assign(row.id, row);
        return rows;
    }

    /// Fails the build at that cell; at the table's first line when it has no such row.
    template <class Manager>
    void Problem(int id, std::string_view column, std::string_view text) const {
        sheets_.at(Manager::Name).Problem(id, column, text);
    }
    /// Fails the build in the source of an asset. `Json::Value::Line` tells the line of a value.
    void Problem(const Output& asset, int line, std::string_view text) const;

    const Output* Find(std::string_view path) const { return content_.Find(path); }
    /// An asset without which the game can't be played: that it is missing fails the build.
    const Output* Need(std::string_view path) const;
    /// Whether the content is an excerpt without this folder.
    bool LeavesOut(std::string_view folder) const { return content_.IsExcerpt() && Below(folder).empty(); }
    /// The assets whose path begins so, sorted.
    std::vector<const Output*> Below(std::string_view prefix) const;

private:
    const Tables::Sheets& sheets_;
    Content& content_;
};

}  // namespace ContentBuild
