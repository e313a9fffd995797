#pragma once

#include <string>
#include <string_view>

/// The fonts of the run, by name. A character that a text's font lacks comes from the first registered font that has
/// it, and a text without a font, or with an unknown one, uses the first: so register the Latin font first.
namespace Engine::Fonts {

/// From the bytes of a TrueType or OpenType file; `face` chooses one of a collection. A name that is taken keeps its
/// place and gets the new font. False, with a console line, when the bytes are no font.
bool Register(const std::string& name, std::string bytes, int face = 0);
/// The same for a file, which is mapped and not read: a large font takes only the memory of the glyphs in use.
bool RegisterFile(const std::string& name, const std::string& path, int face = 0);
bool Has(std::string_view name);

}  // namespace Engine::Fonts
