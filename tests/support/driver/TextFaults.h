#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// What a player would find wrong with the texts of the UI and of views on scene objects, a line for each: a text is
/// cut off, leaves its box or the screen, is shrunk below 80 %, lacks a glyph, shows a placeholder, or holds Chinese in
/// an English run. A text that nobody can see has no fault. `excused` names objects whose texts, also those below them,
/// are not looked at.
std::vector<std::string> TextFaults(std::span<const std::string_view> excused = {});

}  // namespace Engine
