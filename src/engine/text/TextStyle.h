#pragma once

#include <optional>
#include <string>

#include "engine/base/Math.h"

namespace Engine {

enum class TextAlign { Left, Centre, Right };
enum class TextVerticalAlign { Top, Middle, Bottom };

/// How a text and its box give way to each other.
enum class TextFit {
    Wrap,           ///< breaks lines at the box's width; the box stays
    HeightFollows,  ///< the same, and the box takes the text's height
    WidthFollows,   ///< breaks only at "\n"; the box takes the text's width and height
    Shrink,         ///< gets smaller, to 80 % at most; then breaks lines if they fit; then gets smaller still
};

/// The look of a text. Lengths are design pixels.
struct TextStyle {
    std::string font;  ///< empty: the first registered one
    float size = 36;
    Color color;
    /// With it the letters run from `color` at their top to this at their foot.
    std::optional<Color> bottomColor;
    std::optional<Color> outline;
    /// On each side, as a share of the size. Without one: 11 %, and 8 % for Chinese characters.
    std::optional<float> outlineWidth;
    /// Thickens the letters by 3 % of the size on each side, as titles, buttons and numbers want. Chinese characters
    /// stay as they are.
    bool plump = false;

    TextAlign align = TextAlign::Left;
    TextVerticalAlign verticalAlign = TextVerticalAlign::Top;
    /// As a multiple of the size. Capitals, digits and Chinese characters stand in the middle of their line.
    float lineHeight = 1.25f;
    TextFit fit = TextFit::Wrap;
    /// Whether [color=#rrggbb], [color=#top,#bottom] and [size=n] are read.
    bool markup = false;

    bool operator==(const TextStyle&) const = default;
};

}  // namespace Engine
