#pragma once

#include <string>
#include <string_view>

/// What the text layout knows about characters.
namespace Engine::Characters {

/// Takes one character off the front of a UTF-8 text that is not empty. A broken sequence gives U+FFFD.
char32_t TakeFirst(std::string_view& text);
void Append(std::string& text, char32_t character);

/// Chinese characters and their punctuation, kana and hangul.
bool IsFullWidth(char32_t character);
/// White space at which a line may end, and which then takes no room.
bool IsSpace(char32_t character);
/// Whether a line may end between the two: after a space or hyphen and beside Chinese characters, but never before
/// closing or after opening punctuation.
bool MayBreakBetween(char32_t before, char32_t after);

/// A typed text without the white space at both its ends.
std::string Trimmed(std::string_view text);

}  // namespace Engine::Characters
