#pragma once

#include <cstdint>
#include <string>

/// Table files written by hand, also wrong ones.
namespace Game::TableBytes {

inline std::string Int(int32_t value) {
    return {char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
}

inline std::string Text(const std::string& text) {
    return Int(static_cast<int32_t>(text.size())) + text;
}

inline std::string File(int rowCount, const std::string& cells) {
    return Text(Int(rowCount) + cells);
}

}  // namespace Game::TableBytes
