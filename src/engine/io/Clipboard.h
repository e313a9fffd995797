#pragma once

#include <string>

/// The system's clipboard. A run without a window on screen has one of its own.
namespace Engine::Clipboard {

void SetText(const std::string& text);
std::string Text();

}  // namespace Engine::Clipboard
