/*
 * Decodes and encodes UTF-8 one code point at a time and answers, per code point, what line
 * breaking and trimming need to know. Trimming walks its text with the decoder, and the break rule
 * combines the white space and width tests with two sets of punctuation. Nothing is kept between
 * calls.
 */
#include "engine/text/Characters.h"

#include <algorithm>
#include <bit>

namespace Engine::Characters {
namespace {

constexpr char32_t Replacement = 0xFFFD;
constexpr std::u32string_view Closing = U"!%),.:;?]}’”…‥—·、。〉》」』】〕〗！％），．：；？］｝～ー々";
constexpr std::u32string_view Opening = U"$([{‘“〈《「『【〔〖（［｛￥¥";

bool IsIn(std::u32string_view set, char32_t character) {
    return set.find(character) != std::u32string_view::npos;
}

}  // namespace

char32_t TakeFirst(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    // The number of leading one bits is the length of the sequence: E4 B8 AD has three, so the
    // value grows from 4 to 0x138 to 0x4E2D. A count of 1 is a continuation byte without a lead.
    const int length = std::countl_one(lead);
    if (length == 0) return lead;
    if (length == 1 || length > 4) return Replacement;

    char32_t character = lead & (0x7F >> length);
    for (int i = 1; i < length; ++i) {
        // The byte that does not fit stays in the text, so the next call reads it as a lead of its
        // own.
        if (text.empty() || (text.front() & 0xC0) != 0x80) return Replacement;
        character = character << 6 | (text.front() & 0x3F);
        text.remove_prefix(1);
    }
    // Refuses overlong forms: C0 80 decodes to 0, below the 0x80 that two bytes must reach.
    constexpr char32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool isSurrogate = character >= 0xD800 && character <= 0xDFFF;
    return character < Smallest[length] || character > 0x10FFFF || isSurrogate ? Replacement : character;
}

void Append(std::string& text, char32_t character) {
    // The number of bytes after the first: 0x4E2D passes two of the tests, so it gets the lead
    // 0xE0 and two more.
    const int more = (character >= 0x80) + (character >= 0x800) + (character >= 0x10000);
    constexpr char32_t Lead[] = {0, 0xC0, 0xE0, 0xF0};
    text += static_cast<char>(Lead[more] | character >> (6 * more));
    for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (character >> (6 * i) & 0x3F));
}

bool IsFullWidth(char32_t c) {
    return (c >= 0x2E80 && c <= 0xD7AF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFE30 && c <= 0xFE4F) ||
           (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}

bool IsSpace(char32_t character) {
    return character == U' ' || character == U'\t' || character == U'\n' || character == 0x3000;
}

bool MayBreakBetween(char32_t before, char32_t after) {
    if (IsSpace(after) || IsIn(Closing, after) || IsIn(Opening, before)) return false;
    // A hyphen before a digit does not count as a dash, which keeps "-5" on one line.
    const bool isDash = (before == U'-' && (after < U'0' || after > U'9')) || before == U'—' || before == U'–';
    return IsSpace(before) || isDash || IsFullWidth(before) || IsFullWidth(after);
}

std::string Trimmed(std::string_view text) {
    // Both start at the end, so a text of nothing but white space gives an empty result.
    std::size_t begin = text.size(), end = text.size();
    for (std::string_view rest = text; !rest.empty();) {
        const std::size_t at = text.size() - rest.size();
        const char32_t character = TakeFirst(rest);
        if (IsSpace(character)) continue;
        begin = std::min(begin, at);
        end = text.size() - rest.size();
    }
    return std::string(text.substr(begin, end - begin));
}

}  // namespace Engine::Characters
