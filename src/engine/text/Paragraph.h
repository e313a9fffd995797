#pragma once

#include <string_view>
#include <vector>

#include "engine/text/Font.h"
#include "engine/text/Markup.h"

namespace Engine {

/// The result of setting a text: every character's place in the box, in design pixels. A `TextLayout` keeps one until
/// its text, its style, its box or the fonts change.
struct Paragraph {
    struct Letter : StyledCharacter {
        Font* font = nullptr;
        Font::Glyph glyph = Font::Missing;
        float advance = 0;
        float kerning = 0;  ///< towards the letter before, unless this one begins a line
        Vec2 pen;           ///< on the baseline
    };

    struct Line {
        std::size_t first = 0;
        std::size_t end = 0;  ///< without the white space at its end
        float width = 0;
        float size = 0;  ///< of its largest letter
        Vec2 topLeft;
    };

    /// Sizes and advances of the answer have shrunk already.
    static Paragraph Set(std::string_view text, const TextStyle& style, Vec2 box);

    std::vector<Letter> letters;
    std::vector<Line> lines;  ///< at least one
    Vec2 textSize;
    Vec2 boxSize;
    float shrinkFactor = 1;
};

}  // namespace Engine
