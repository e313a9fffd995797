#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/assets/Blob.h"

namespace Engine {

/// How much of each pixel a glyph covers, rows from the top. `left` and `top` lead from the pen on the baseline to its
/// top left corner, y down.
struct GlyphPicture {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<std::uint8_t> coverage;
};

/// One face of a font file, for all sizes: measures are unhinted shares of the size, so a layout never depends on the
/// window. `Fonts` owns it.
class Font {
public:
    using Glyph = unsigned;
    static constexpr Glyph Missing = 0;

    /// `nullptr` when the bytes hold no such scalable face.
    static std::unique_ptr<Font> Open(Blob bytes, int face);
    ~Font();

    Glyph GlyphOf(char32_t character) const;
    float Advance(Glyph glyph) const;
    /// What is added to the advance of `first` when `second` follows.
    float Kerning(char32_t first, char32_t second);

    /// The glyph at `size` pixels, moved right by `shift` and grown by `spread` pixels on every side, with round
    /// corners.
    GlyphPicture Rasterise(Glyph glyph, float size, float shift, float spread);

private:
    struct Handles;
    explicit Font(std::unique_ptr<Handles> handles);

    std::unique_ptr<Handles> handles_;
    std::unordered_map<std::uint64_t, float> kernings_;
};

}  // namespace Engine
