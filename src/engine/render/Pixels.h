#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A picture in memory: red, green, blue and alpha of one byte each, premultiplied, rows from the top without gaps.
/// Plain data, so any thread may make one.
struct Pixels {
    /// The longest side that is decoded, and that every device we run on takes as a texture.
    static constexpr int MaxSide = 4096;

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> bytes;

    /// Fully transparent.
    static Pixels Blank(int width, int height);
    /// From a PNG or JPEG file's bytes. None, with one console line that gives `name`, when they are broken.
    static std::optional<Pixels> Decode(std::string_view file, std::string_view name);
    /// The bytes of a PNG file; empty for an empty picture.
    std::string EncodePng() const;

    std::uint8_t* At(int x, int y) { return &bytes[(static_cast<std::size_t>(y) * width + x) * 4]; }
    const std::uint8_t* At(int x, int y) const { return &bytes[(static_cast<std::size_t>(y) * width + x) * 4]; }
    bool operator==(const Pixels&) const = default;
};

}  // namespace Engine
