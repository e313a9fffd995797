#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace Engine {

/// None unless the whole text is a decimal integer that an `int` can hold.
inline std::optional<int> ParseInteger(std::string_view text) {
    int number = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

}  // namespace Engine
