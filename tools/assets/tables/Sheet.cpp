#include "assets/tables/Sheet.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>
#include <stdexcept>

#include "config/SheetGenCommonFunc.h"
#include "config/TableError.h"

namespace ContentBuild::Tables {
namespace {

/// Says that one language does without a text. An empty one counts as forgotten.
constexpr std::string_view NoText = "NULL";

/// The keys of all {0}, {1:D2} and {name=default}.
std::set<std::string_view> Placeholders(std::string_view text) {
    std::set<std::string_view> keys;
    for (size_t open; (open = text.find('{')) != std::string_view::npos;) {
        text.remove_prefix(open + 1);
        keys.insert(text.substr(0, text.find_first_of(":=}")));
    }
    return keys;
}

}  // namespace

std::optional<Sheet> Sheet::Read(const Source& source, const TableLayout& layout, Content& content) {
    Sheet sheet(source, layout, content);
    Csv csv = ParseCsv(source.Text());
    if (!csv.records.empty()) {
        sheet.header_ = std::move(csv.records.front());
        csv.records.erase(csv.records.begin());
    }
    if (csv.error) {
        sheet.Problem(*csv.error, csv.error->text);
        return std::nullopt;
    }
    if (!sheet.MatchHeader()) return std::nullopt;

    bool readable = true;
    for (const CsvRecord& row : csv.records) readable &= sheet.CheckRow(row);
    if (!readable) return std::nullopt;
    sheet.rows_ = std::move(csv.records);
    return sheet;
}

bool Sheet::MatchHeader() {
    std::vector<bool> matched(header_.size());
    const auto take = [&](std::string_view name) -> std::optional<size_t> {
        const size_t index = std::ranges::find(header_, name, &CsvCell::text) - header_.begin();
        if (index == header_.size()) return std::nullopt;
        matched[index] = true;
        return index;
    };

    for (const ColumnLayout& column : layout_->columns) {
        std::optional<size_t> chinese = take(column.name);
        std::optional<size_t> english = chinese;
        if (!chinese && layout_->isTranslated && column.isText) {
            chinese = take(fmt::format("{}:tc", column.name));
            english = take(fmt::format("{}:en", column.name));
        }
        if (chinese && english) {
            places_.push_back({*chinese, *english});
        } else {
            const std::string_view language = chinese ? ":en" : english ? ":tc" : "";
            content_->Problem(*source_, header_.empty() ? 1 : header_.front().line,
                              fmt::format("the column {}{} is missing", column.name, language));
        }
    }
    for (size_t i = 0; i < header_.size(); ++i) {
        if (!matched[i]) Problem(header_[i], "the table has no such column, or it stands here twice");
    }
    return places_.size() == layout_->columns.size();
}

bool Sheet::CheckRow(const CsvRecord& row) {
    if (row.size() != header_.size()) {
        Problem(row[std::min(row.size() - 1, header_.size())],
                fmt::format("the row has {} cells and the header {}", row.size(), header_.size()));
        return false;
    }

    bool readable = true;
    for (size_t i = 0; i < places_.size(); ++i) {
        const CsvCell& chinese = row[places_[i].chinese];
        const CsvCell& english = row[places_[i].english];
        readable &= CheckType(layout_->columns[i], chinese);
        if (&english == &chinese) continue;
        readable &= CheckType(layout_->columns[i], english);
        if (english.text.empty() != chinese.text.empty()) {
            Problem(english.text.empty() ? english : chinese,
                    fmt::format("the text is missing in this language; {} says that it needs none", NoText));
        } else if (Placeholders(english.text) != Placeholders(chinese.text)) {
            Problem(english, "the placeholders differ from those of the Chinese text");
        }
    }
    if (!readable) return false;

    const CsvCell& id = Cell(row, "id");
    if (id.text.empty()) {
        Problem(id, "the row needs an id");
        return false;
    }
    const auto [first, isNew] = lineOfId_.emplace(Game::SheetGenCommonFunc::GetInt(id.text), id.line);
    if (!isNew) Problem(id, fmt::format("{} is already used in line {}", id.text, first->second));
    return true;
}

bool Sheet::CheckType(const ColumnLayout& column, const CsvCell& cell) const {
    try {
        column.encode(cell.text);
        return true;
    } catch (const Game::TableError& error) {
        Problem(cell, error.what());
        return false;
    }
}

const CsvCell& Sheet::Cell(const CsvRecord& row, std::string_view column) const {
    const size_t index = std::ranges::find(layout_->columns, column, &ColumnLayout::name) - layout_->columns.begin();
    if (index == places_.size()) throw std::logic_error(fmt::format("{} has no column {}", layout_->name, column));
    return row[places_[index].chinese];
}

std::string Sheet::Encode(Language language) const {
    std::string cells;
    for (const CsvRecord& row : rows_) {
        for (size_t i = 0; i < places_.size(); ++i) {
            const auto [chinese, english] = places_[i];
            const std::string& text = row[language == Language::English ? english : chinese].text;
            cells += layout_->columns[i].encode(chinese != english && text == NoText ? "" : text);
        }
    }
    return EncodeTable(static_cast<int>(rows_.size()), cells);
}

void Sheet::Problem(const CsvCell& cell, std::string_view text) const {
    const bool named = static_cast<size_t>(cell.column) <= header_.size();
    const std::string name = named ? fmt::format(" ({})", header_[cell.column - 1].text) : "";
    content_->Problem(*source_, cell.line, fmt::format("column {}{}: {}", cell.column, name, text));
}

void Sheet::Problem(int id, std::string_view column, std::string_view text) const {
    for (const CsvRecord& row : rows_) {
        if (Game::SheetGenCommonFunc::GetInt(Cell(row, "id").text) == id) return Problem(Cell(row, column), text);
    }
    content_->Problem(*source_, 1, text);
}

}  // namespace ContentBuild::Tables
