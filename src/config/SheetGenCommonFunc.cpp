/*
 * Turns the text of table cells into numbers and lists. The number lists are split by
 * `GetListString` and each part goes through `Parse`, so one bad part fails the whole cell.
 */
#include "config/SheetGenCommonFunc.h"

#include <fmt/core.h>

#include <charconv>
#include <cmath>

#include "config/TableError.h"

namespace Game {
namespace {

template <class Number>
Number Parse(std::string_view text, std::string_view kind) {
    std::string_view digits = text;
    // `from_chars` takes no leading plus. In "+-5" the plus stays, so that the text is refused
    // instead of read as -5.
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    Number value{};
    const char* const end = digits.data() + digits.size();
    const auto [stop, error] = std::from_chars(digits.data(), end, value);
    // `stop != end` refuses leftovers as in "12a"; `isfinite` refuses "inf" and "nan", which
    // `from_chars` accepts for floats.
    if (error != std::errc() || stop != end || !std::isfinite(value)) {
        throw TableError(fmt::format("\"{}\" is not {}", text, kind));
    }
    return value;
}

}  // namespace

std::vector<int> SheetGenCommonFunc::GetListInt(std::string_view str, char split) {
    std::vector<int> list;
    if (str == "NULL") return list;
    for (const std::string& part : GetListString(str, split)) {
        if (!part.empty()) list.push_back(GetInt(part));
    }
    return list;
}

std::vector<float> SheetGenCommonFunc::GetListFloat(std::string_view str, char split) {
    std::vector<float> list;
    for (const std::string& part : GetListString(str, split)) list.push_back(GetFloat(part));
    return list;
}

std::vector<std::string> SheetGenCommonFunc::GetListString(std::string_view str, char split) {
    std::vector<std::string> list;
    for (size_t end; (end = str.find(split)) != std::string_view::npos; str.remove_prefix(end + 1)) {
        list.emplace_back(str.substr(0, end));
    }
    // What follows the last separator is a part too: "a;b;" gives "a", "b" and an empty text.
    list.emplace_back(str);
    return list;
}

int SheetGenCommonFunc::GetInt(std::string_view str) {
    return Parse<int>(str, "a 32-bit integer");
}

float SheetGenCommonFunc::GetFloat(std::string_view str) {
    return Parse<float>(str, "a number");
}

}  // namespace Game
