#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "assets/Content.h"
#include "assets/tables/Csv.h"
#include "assets/tables/TableLayout.h"

namespace ContentBuild::Tables {

enum class Language { Chinese, English };

/// The source of one table, with its cells matched to the columns of the game's row type. It lives for one run of the
/// table step and names the place of whatever is wrong in it.
class Sheet {
public:
    /// Reports what the sheet shows by itself: header, types, doubled ids, placeholders. None when a row cannot be
    /// read, so that the checks between tables only ever see well-formed cells.
    static std::optional<Sheet> Read(const Source& source, const TableLayout& layout, Content& content);

    const std::vector<CsvRecord>& Rows() const { return rows_; }
    bool HasId(int id) const { return lineOfId_.contains(id); }

    /// The Chinese cell where there are two. Throws when the table has no such column.
    const CsvCell& Cell(const CsvRecord& row, std::string_view column) const;

    /// The table's file in one language.
    std::string Encode(Language language) const;

    void Problem(const CsvCell& cell, std::string_view text) const;
    /// At the first line when there is no such row.
    void Problem(int id, std::string_view column, std::string_view text) const;

private:
    /// Where a column stands in a record: both are the same unless it is translated.
    struct Place {
        size_t chinese;
        size_t english;
    };

    Sheet(const Source& source, const TableLayout& layout, Content& content)
        : source_(&source), layout_(&layout), content_(&content) {}

    bool MatchHeader();
    bool CheckRow(const CsvRecord& row);
    bool CheckType(const ColumnLayout& column, const CsvCell& cell) const;

    const Source* source_;
    const TableLayout* layout_;
    Content* content_;
    CsvRecord header_;
    std::vector<Place> places_;  ///< in the order of the layout
    std::vector<CsvRecord> rows_;
    std::map<int, int> lineOfId_;
};

/// By table name.
using Sheets = std::map<std::string_view, Sheet>;

}  // namespace ContentBuild::Tables
