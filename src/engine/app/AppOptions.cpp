/*
 * Turns command line arguments into options. `Parse` takes flags by themselves and hands other
 * names to `SetValue` with the argument that follows. The first one that fails ends the parsing
 * without a result. When an option is repeated, the last value counts.
 */
#include "engine/app/AppOptions.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Console.h"

namespace Engine {
namespace {

constexpr int LargestSide = 8192;

// The whole text has to be the number: "12" is one, but "12px", " 12" and "+12" are not.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

// Stores first and then tests what it has stored. False for an unknown name, an empty folder or a
// value that can't be parsed.
bool SetValue(AppOptions& options, std::string_view name, std::string_view value) {
    if (name == "--content") return !(options.content = value).empty();
    if (name == "--data") return !(options.data = value).empty();
    if (name == "--size") return (options.size = ParseSize(value).value_or(Vec2())) != Vec2();
    if (name == "--seed") return (options.seed = ParseNumber<std::uint64_t>(value)).has_value();
    if (name == "--quit-after") return (options.quitAfter = ParseSeconds(value)).has_value();
    return false;
}

}  // namespace

std::optional<AppOptions> AppOptions::Parse(std::span<const char* const> arguments) {
    AppOptions options{.explainsFailure = true};
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view name = arguments[i];
        if (name == "--headless") {
            options.headless = true;
        } else if (name == "--offline") {
            options.offline = true;
        } else if (name == "--unattended") {
            options.explainsFailure = false;
        } else if (++i == arguments.size() || !SetValue(options, name, arguments[i])) {
            // A missing value is noticed before `arguments[i]` could read past the end. A value
            // may look like an option: "--data --headless" names a folder.
            Console::Error("Cannot make sense of {}. The options are: {}", name, Usage);
            return std::nullopt;
        }
    }
    return options;
}

std::optional<Vec2> ParseSize(std::string_view text) {
    const std::size_t by = text.find('x');
    if (by == std::string_view::npos) return std::nullopt;
    // A side that can't be parsed becomes 0 and fails the range test below. In "1280x720x2" the
    // height would be "720x2", so there is no size.
    const int width = ParseNumber<int>(text.substr(0, by)).value_or(0);
    const int height = ParseNumber<int>(text.substr(by + 1)).value_or(0);
    if (std::min(width, height) < 1 || std::max(width, height) > LargestSide) return std::nullopt;
    return Vec2{static_cast<float>(width), static_cast<float>(height)};
}

std::optional<double> ParseSeconds(std::string_view text) {
    const auto seconds = ParseNumber<double>(text);
    // `from_chars` also accepts "inf" and "nan", hence the test for a finite number.
    return seconds && std::isfinite(*seconds) && *seconds >= 0 ? seconds : std::nullopt;
}

}  // namespace Engine
