#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

namespace Engine {

/// One value for `Format`, already as text: a text, an integer, an enumeration (its number) or a float.
class FormatValue {
public:
    FormatValue(std::string text) : text_(std::move(text)) {}
    FormatValue(std::string_view text) : text_(text) {}
    FormatValue(const char* text) : text_(text ? text : "") {}
    FormatValue(float number);
    FormatValue(double number);
    template <std::integral T>
    FormatValue(T number) : text_(std::to_string(number)), isInteger_(true) {}
    template <class T>
        requires std::is_enum_v<T>
    FormatValue(T value) : FormatValue(static_cast<std::int64_t>(value)) {}

    const std::string& Text() const { return text_; }
    bool IsInteger() const { return isInteger_; }

private:
    std::string text_;
    bool isInteger_ = false;
};

/// Fills {0}, {1} and {0:D2} (at least two digits); floats come in their shortest form. A placeholder that is broken or
/// has no value stays as it is, so this never fails.
std::string FormatList(std::string_view pattern, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    return FormatList(pattern, std::array<FormatValue, sizeof...(Values)>{FormatValue(values)...});
}

/// The text in a form that a text with markup shows letter for letter: for names that players choose.
std::string PlainText(std::string_view text);

using TextVariables = std::map<std::string, std::string, std::less<>>;

/// Replaces each {key=default} by its variable, else by the default. For a text that reads `markup`, values go in as
/// plain text.
std::string FillVariables(std::string_view pattern, const TextVariables& variables, bool markup);

}  // namespace Engine
