/*
 * Reads the simple kinds of value and keeps the account of a failure. The innermost `Read` gives
 * the reason through `Fail`; the callers on the way out put their key or index before the path,
 * and `Error` joins the two.
 */
#include "engine/json/Reader.h"

#include <fmt/core.h>

#include <cmath>

namespace Engine::Json {

std::string Reader::Error() const {
    if (path_.empty()) return std::string(reason_);
    return fmt::format("{}: {}", path_.substr(path_.starts_with('.') ? 1 : 0), reason_);
}

bool Reader::Read(const Value& from, bool& into) {
    const auto flag = from.AsBool();
    if (!flag) return Fail("true or false is expected");
    into = *flag;
    return true;
}

bool Reader::Read(const Value& from, float& into) {
    double number = 0;
    if (!Read(from, number)) return false;
    // A number such as 1e39 fits a double but becomes infinite here, so the check has to follow
    // the cast.
    into = static_cast<float>(number);
    return std::isfinite(into) || Fail("the number is out of range");
}

bool Reader::Read(const Value& from, double& into) {
    const auto number = from.AsNumber();
    if (!number) return Fail("a number is expected");
    into = *number;
    return true;
}

bool Reader::Read(const Value& from, std::string& into) {
    const std::string* text = from.AsText();
    if (!text) return Fail("a text is expected");
    into = *text;
    return true;
}

bool Reader::Read(const Value& from, Value& into) {
    into = from;
    return true;
}

bool Reader::Fail(std::string_view reason) {
    reason_ = reason;
    return false;
}

bool Reader::FailedAt(std::string_view key, const Value& value) {
    // The innermost value reports first, so its line stays while the outer levels only lengthen
    // the path: `.RoomId`, `[2].RoomId`, `.Rooms[2].RoomId`.
    if (!line_) line_ = value.Line();
    path_ = fmt::format(".{}{}", key, path_);
    return false;
}

bool Reader::FailedAt(size_t index, const Value& value) {
    if (!line_) line_ = value.Line();
    path_ = fmt::format("[{}]{}", index, path_);
    return false;
}

}  // namespace Engine::Json
