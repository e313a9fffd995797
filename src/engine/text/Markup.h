#pragma once

#include <string_view>
#include <vector>

#include "engine/text/TextStyle.h"

namespace Engine {

/// A character with what the style and the tags round it say.
struct StyledCharacter {
    char32_t code = 0;
    float size = 0;
    Color top, bottom;
};

/// The characters that a text shows. Where the style reads markup, its tags take effect, `\[` and `\\` stand for their
/// second character, and a tag that is unknown, broken or closes nothing is shown.
std::vector<StyledCharacter> ReadCharacters(std::string_view text, const TextStyle& style);

}  // namespace Engine
