#include "assets/tables/Csv.h"

#include <algorithm>

namespace ContentBuild::Tables {
namespace {

class Parser {
public:
    explicit Parser(std::string_view text) : rest_(text) {}

    Csv Parse() {
        Skip("\xEF\xBB\xBF");
        while (!rest_.empty() && !csv_.error) {
            if (rest_.starts_with('#')) {
                TakeUntil("\n");  // A note is free text: its quotes need not pair up.
            } else {
                ReadRecord();
            }
            Skip("\r");
            if (Skip("\n")) ++line_;
        }
        return std::move(csv_);
    }

private:
    bool Skip(std::string_view prefix) {
        if (!rest_.starts_with(prefix)) return false;
        rest_.remove_prefix(prefix.size());
        return true;
    }

    std::string_view TakeUntil(std::string_view stops) {
        const std::string_view taken = rest_.substr(0, rest_.find_first_of(stops));
        rest_.remove_prefix(taken.size());
        return taken;
    }

    void ReadRecord() {
        CsvRecord record;
        do {
            CsvCell& cell = record.emplace_back(CsvCell{{}, line_, static_cast<int>(record.size()) + 1});
            if (Skip("\"")) {
                ReadQuoted(cell);
            } else {
                cell.text = TakeUntil(",\r\n");
            }
        } while (!csv_.error && Skip(","));

        const bool blank = std::ranges::all_of(record, [](const CsvCell& cell) { return cell.text.empty(); });
        const bool note = record.front().text.starts_with('#');
        if (!csv_.error && !blank && !note) csv_.records.push_back(std::move(record));
    }

    void ReadQuoted(CsvCell& cell) {
        while (true) {
            cell.text += TakeUntil("\"");
            if (!Skip("\"")) return Fail(cell, "the quote is never closed");
            if (!Skip("\"")) break;
            cell.text += '"';
        }
        line_ += static_cast<int>(std::ranges::count(cell.text, '\n'));
        std::erase(cell.text, '\r');
        if (!TakeUntil(",\r\n").empty()) Fail(cell, "text follows the closing quote");
    }

    void Fail(const CsvCell& cell, std::string why) { csv_.error = CsvCell{std::move(why), cell.line, cell.column}; }

    std::string_view rest_;
    int line_ = 1;
    Csv csv_;
};

}  // namespace

Csv ParseCsv(std::string_view text) {
    return Parser(text).Parse();
}

}  // namespace ContentBuild::Tables
