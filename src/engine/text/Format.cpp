/*
 * Fills placeholders in patterns, either by number or by key with a default. Both ways share one
 * scan for braces and differ in the function that answers for the content of a pair; no answer
 * leaves the pair as it stands. Values that go into markup are escaped on the way.
 */
#include "engine/text/Format.h"

#include <fmt/core.h>

#include <charconv>
#include <optional>

namespace Engine {
namespace {

constexpr std::size_t MostDigits = 99;

std::optional<std::size_t> ParseCount(std::string_view digits) {
    // `from_chars` stops at the first character that is no digit, hence the check of the end.
    // Empty, signed and overflowing counts give no value.
    std::size_t count = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), count);
    return error == std::errc() && end == digits.data() + digits.size() ? std::optional(count) : std::nullopt;
}

/// Replaces each innermost pair of braces for whose content `replace` has an answer. Answers are not searched again.
template <class Replace>
std::string ReplaceBraces(std::string_view pattern, Replace replace) {
    std::string result;
    for (std::size_t close; (close = pattern.find('}')) != std::string_view::npos; pattern.remove_prefix(close + 1)) {
        // Searching back from the closing brace finds the innermost pair. "{{0}}" with the value 5
        // yields "{", then "5", and the last brace finds no partner and is copied: "{5}".
        const std::size_t open = pattern.rfind('{', close);
        std::optional<std::string> value;
        if (open != std::string_view::npos) value = replace(pattern.substr(open + 1, close - open - 1));
        result += pattern.substr(0, value ? open : close + 1);
        if (value) result += *value;
    }
    return result += pattern;
}

}  // namespace

// Has its own overload because widening to double would print 0.1f as 0.10000000149011612.
FormatValue::FormatValue(float number) : text_(fmt::format("{}", number)) {}

FormatValue::FormatValue(double number) : text_(fmt::format("{}", number)) {}

std::string FormatList(std::string_view pattern, std::span<const FormatValue> values) {
    return ReplaceBraces(pattern, [&](std::string_view inside) -> std::optional<std::string> {
        const std::size_t colon = inside.find(':');
        const auto index = ParseCount(inside.substr(0, colon));
        if (!index || *index >= values.size()) return std::nullopt;
        std::string text = values[*index].Text();
        if (colon == std::string_view::npos) return text;

        const std::string_view form = inside.substr(colon + 1);
        const auto digits = form.starts_with('D') || form.starts_with('d') ? ParseCount(form.substr(1)) : std::nullopt;
        // An unknown form or too large a count leaves the placeholder visible. The limit also
        // bounds the zeros that a pattern can ask for.
        if (!digits || *digits > MostDigits) return std::nullopt;
        // Texts and floats ignore the digits: 1.5 in {0:D2} stays 1.5.
        if (values[*index].IsInteger()) {
            const std::size_t sign = text.starts_with('-') ? 1 : 0;
            // Zeros go in after the sign, which does not count as a digit: -5 in {0:D3} becomes
            // -005.
            if (text.size() - sign < *digits) text.insert(sign, *digits - (text.size() - sign), '0');
        }
        return text;
    });
}

std::string PlainText(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        // These are the two characters that `ReadCharacters` treats specially, and a backslash
        // before either makes it plain.
        if (c == '[' || c == '\\') escaped += '\\';
        escaped += c;
    }
    return escaped;
}

std::string FillVariables(std::string_view pattern, const TextVariables& variables, bool markup) {
    return ReplaceBraces(pattern, [&](std::string_view inside) -> std::optional<std::string> {
        const std::size_t equals = inside.find('=');
        // Without an equals sign the braces stay, so {0} is still there for `FormatList`. Only the
        // first one separates, so a default may contain more.
        if (equals == std::string_view::npos) return std::nullopt;
        const auto found = variables.find(inside.substr(0, equals));
        // The default is part of the pattern and goes in unescaped, so its tags take effect.
        if (found == variables.end()) return std::string(inside.substr(equals + 1));
        return markup ? PlainText(found->second) : found->second;
    });
}

}  // namespace Engine
