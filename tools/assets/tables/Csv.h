#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace ContentBuild::Tables {

struct CsvCell {
    std::string text;
    int line = 0;    ///< on which the cell begins, from 1
    int column = 0;  ///< as a spreadsheet counts, from 1
};

using CsvRecord = std::vector<CsvCell>;

struct Csv {
    std::vector<CsvRecord> records;
    /// The place where the text stopped making sense; its `text` says why.
    std::optional<CsvCell> error;
};

/// Reads comma-separated text as spreadsheets write it: quotes around a cell with commas, line breaks or (doubled)
/// quotes, either kind of line end, a byte order mark. Blank records and those that begin with # are left out.
Csv ParseCsv(std::string_view text);

}  // namespace ContentBuild::Tables
