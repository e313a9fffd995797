/*
 * Turns a text into styled characters by taking tags and characters off its front in turn. Open
 * tags live on two stacks, one for colours and one for sizes, and the tops of both dress the next
 * character. A tag that is refused leaves text and stacks unchanged, so its characters are then
 * read as ordinary ones.
 */
#include "engine/text/Markup.h"

#include <charconv>

#include "engine/text/Characters.h"

namespace Engine {
namespace {

constexpr unsigned LargestSize = 1000;
// Bounds the search for the closing bracket, both brackets included. The longest colour tag, with
// two colours, has 23 characters.
constexpr std::size_t LongestTag = 32;

std::optional<unsigned> ParseNumber(std::string_view digits, int base) {
    unsigned number = 0;
    // The whole text must be a number, so "12px" gives nothing.
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, base);
    return error == std::errc() && end == digits.data() + digits.size() ? std::optional(number) : std::nullopt;
}

std::optional<Color> ParseColor(std::string_view text, float alpha) {
    const auto rgb = text.size() == 7 && text.front() == '#' ? ParseNumber(text.substr(1), 16) : std::nullopt;
    return rgb ? std::optional(Color::Rgb(*rgb, alpha)) : std::nullopt;
}

/// The open tags, above what the style says.
class Tags {
public:
    // The style is the bottom entry of both stacks. `Close` refuses to remove it, so `back` and
    // `front` have something to return.
    explicit Tags(const TextStyle& style)
        : fills_{{style.color, style.bottomColor.value_or(style.color)}}, sizes_{style.size} {}

    StyledCharacter Dress(char32_t code) const {
        return {code, sizes_.back(), fills_.back().top, fills_.back().bottom};
    }

    /// Takes a tag off the front of the text, if one that is understood stands there.
    bool Take(std::string_view& text) {
        // The text must not be empty. Without a bracket at the front no search is made.
        const std::size_t end = text.front() == '[' ? text.substr(0, LongestTag).find(']') : std::string_view::npos;
        if (end == std::string_view::npos || !Apply(text.substr(1, end - 1))) return false;
        text.remove_prefix(end + 1);
        return true;
    }

private:
    struct Fill {
        Color top, bottom;
    };

    bool Apply(std::string_view tag) {
        // Colours and sizes close independently, so their tags may overlap: after
        // [color=#FF0000][size=20], [/color] leaves the size open.
        if (tag == "/color") return Close(fills_);
        if (tag == "/size") return Close(sizes_);
        // Without an equals sign `npos + 1` wraps to 0 and the value is the whole tag, which the
        // two prefix tests then reject.
        const std::string_view value = tag.substr(tag.find('=') + 1);
        if (tag.starts_with("color=")) return OpenColor(value);
        if (tag.starts_with("size=")) return OpenSize(value);
        return false;
    }

    bool OpenColor(std::string_view value) {
        const std::size_t comma = value.find(',');
        // Tags carry no alpha; they take that of the style's own colour, at the bottom of the
        // stack.
        const float alpha = fills_.front().top.a;
        const auto top = ParseColor(value.substr(0, comma), alpha);
        const auto bottom = comma == std::string_view::npos ? top : ParseColor(value.substr(comma + 1), alpha);
        // Both colours must be readable, or nothing is pushed and the tag is shown.
        if (top && bottom) fills_.push_back({*top, *bottom});
        return top && bottom;
    }

    bool OpenSize(std::string_view value) {
        // An unreadable number becomes 0 and is refused together with a real 0.
        const unsigned size = ParseNumber(value, 10).value_or(0);
        if (size == 0 || size > LargestSize) return false;
        sizes_.push_back(static_cast<float>(size));
        return true;
    }

    template <class Stack>
    static bool Close(Stack& stack) {
        if (stack.size() == 1) return false;
        stack.pop_back();
        return true;
    }

    std::vector<Fill> fills_;
    std::vector<float> sizes_;
};

}  // namespace

std::vector<StyledCharacter> ReadCharacters(std::string_view text, const TextStyle& style) {
    std::vector<StyledCharacter> characters;
    Tags tags(style);
    while (!text.empty()) {
        if (style.markup && tags.Take(text)) continue;
        // The character behind the backslash is taken at once, before `Take` can see it, so
        // "\[size=20]" is shown as text. After a double backslash, a tag still takes effect.
        if (style.markup && (text.starts_with("\\[") || text.starts_with("\\\\"))) text.remove_prefix(1);
        const char32_t code = Characters::TakeFirst(text);
        // Drops control characters such as the carriage return, while tab and newline pass as
        // white space.
        if (code >= U' ' || Characters::IsSpace(code)) characters.push_back(tags.Dress(code));
    }
    return characters;
}

}  // namespace Engine
