#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Blob.h"

namespace Engine {

class Font;

/// The fonts of the run, by name. A character that a text's font lacks comes from the first registered font that has
/// it, and a text without a font, or with an unknown one, uses the first. The two fonts of the content folder are
/// always registered before all others.
namespace Fonts {

inline constexpr const char* Latin = "Latin";
inline constexpr const char* Chinese = "Chinese";

/// From the bytes of a TrueType or OpenType file; `face` chooses one of a collection. A name that is taken keeps its
/// place and gets the new font. False, with a console line, when the bytes are no font.
bool Register(const std::string& name, Blob bytes, int face = 0);
/// Gives a registered font one more name; nothing when there is no such font.
void RegisterAlias(const std::string& name, std::string_view font);
/// Forgets all but the two of the content folder.
void Clear();

// For the text layout.

/// The font that draws the character in a text of the named font; `nullptr` when there is no font at all. It lasts
/// until `Version` changes.
Font* For(char32_t character, std::string_view name);
int Version();

}  // namespace Fonts
}  // namespace Engine
