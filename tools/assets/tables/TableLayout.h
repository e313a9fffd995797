#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace ContentBuild::Tables {

struct ColumnLayout {
    std::string_view name;
    /// The bytes of a cell with this text in the table's file. Throws `Game::TableError` when the text is not of the
    /// column's type, or when the game would not read the bytes back.
    std::string (*encode)(std::string_view text);
    bool isText;
};

/// A table as the game's row type describes it.
struct TableLayout {
    std::string_view name;
    bool isTranslated;
    std::vector<ColumnLayout> columns;
};

std::span<const TableLayout> AllLayouts();

/// A whole table file from the encoded cells of its rows.
std::string EncodeTable(int rowCount, std::string_view cells);

}  // namespace ContentBuild::Tables
