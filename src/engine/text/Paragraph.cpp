/*
 * Turns a text into letters with fixed places in a box. Set first measures the letters at the
 * authored size, then cuts them into lines, either at one width or through Shrink, which also
 * picks a factor. Place comes last because it needs the final box, text size and factor; it scales
 * lines and letters and gives each letter its pen. Until then lengths are unshrunk, so a smaller
 * scale is tried by widening the limit, without measuring again.
 */
#include "engine/text/Paragraph.h"

#include <algorithm>
#include <limits>
#include <span>

#include "engine/text/Characters.h"
#include "engine/text/Fonts.h"

namespace Engine {
namespace {

using Letter = Paragraph::Letter;
using Line = Paragraph::Line;

constexpr float Unlimited = std::numeric_limits<float>::infinity();
/// A box that was given a text's measured width must hold that text, whatever rounding did to it.
constexpr float Slack = 0.01f;
/// From the middle of a capital or a Chinese character down to the baseline, as a share of the size.
constexpr float MiddleToBaseline = 0.36f;
constexpr float SmallestUnbroken = 0.8f;
constexpr float SmallestFactor = 0.1f;
constexpr float ShrinkStep = 0.025f;

/// Quotes, dashes and dots exist in both fonts; beside Chinese characters they take the Chinese form.
bool FollowsNeighbours(char32_t code) {
    return code == U'·' || (code >= 0x2014 && code <= 0x2026);
}

std::vector<Letter> MeasureLetters(std::string_view text, const TextStyle& style) {
    const std::vector<StyledCharacter> characters = ReadCharacters(text, style);
    // The first full-width character picks one font for the ambiguous marks of the whole text.
    // Without such a character the pointer stays null and the marks go through the ordinary
    // lookup.
    const auto fullWidth = std::ranges::find_if(characters, Characters::IsFullWidth, &StyledCharacter::code);
    Font* fullWidthFont = fullWidth == characters.end() ? nullptr : Fonts::For(fullWidth->code, style.font);

    std::vector<Letter> letters;
    letters.reserve(characters.size());
    for (const StyledCharacter& character : characters) {
        Letter letter{character};
        // A tab takes the glyph and advance of a space, while the stored code stays a tab.
        const char32_t code = letter.code == U'\t' ? U' ' : letter.code;
        if (fullWidthFont && FollowsNeighbours(code) && fullWidthFont->GlyphOf(code) != Font::Missing) {
            letter.font = fullWidthFont;
        } else if (code != U'\n') {
            // A line break keeps its null font and so has no advance.
            letter.font = Fonts::For(code, style.font);
        }
        if (letter.font) {
            letter.glyph = letter.font->GlyphOf(code);
            letter.advance = letter.font->Advance(letter.glyph) * letter.size;
            // Kerning applies only between neighbours of one font, and letters in the full-width
            // font get none.
            if (!letters.empty() && letters.back().font == letter.font && letter.font != fullWidthFont) {
                letter.kerning = letter.font->Kerning(letters.back().code, code) * letter.size;
            }
        }
        letters.push_back(letter);
    }
    return letters;
}

/// Lines at the authored size.
struct Breaking {
    std::vector<Line> lines;
    Vec2 size;
    bool splitsWord = false;
};

/// Where the line that begins at `first` ends, the white space after it included.
std::size_t EndOfLine(std::span<const Letter> letters, std::size_t first, float limit, bool& splitsWord) {
    // As long as this equals `first`, no place to break has been found.
    std::size_t lastBreak = first;
    float width = 0;
    for (std::size_t i = first; i < letters.size(); ++i) {
        const Letter& letter = letters[i];
        if (letter.code == U'\n') return i + 1;
        width += letter.advance;
        // The first letter is taken even if it is wider than the limit. So a line holds at least
        // one letter and the loop in BreakLines moves on.
        if (i == first) continue;
        width += letter.kerning;
        // White space may hang over the edge: it adds to the width but does not end the line.
        if (limit == Unlimited || Characters::IsSpace(letter.code)) continue;
        // Noted before the width is tested, so the very letter that overflows can open the next
        // line.
        if (Characters::MayBreakBetween(letters[i - 1].code, letter.code)) lastBreak = i;
        if (width <= limit + Slack) continue;
        // Without a break the word is cut before the letter that overflows. The flag is only ever
        // set here, so one cut word marks the whole text.
        splitsWord |= lastBreak == first;
        return lastBreak == first ? i : lastBreak;
    }
    return letters.size();
}

Breaking BreakLines(std::span<const Letter> letters, const TextStyle& style, float limit) {
    Breaking breaking;
    const auto add = [&](std::size_t first, std::size_t end) {
        while (end > first && Characters::IsSpace(letters[end - 1].code)) --end;
        // A line with nothing to show takes the style's size, so that it keeps its height; others
        // grow from 0 to their largest letter.
        Line line{first, end, 0, end > first ? 0 : style.size};
        for (std::size_t i = first; i < end; ++i) {
            line.width += letters[i].advance + (i > first ? letters[i].kerning : 0);
            line.size = std::max(line.size, letters[i].size);
        }
        breaking.lines.push_back(line);
        breaking.size = {std::max(breaking.size.x, line.width), breaking.size.y + line.size * style.lineHeight};
    };
    for (std::size_t first = 0, end; first < letters.size(); first = end) {
        end = EndOfLine(letters, first, limit, breaking.splitsWord);
        add(first, end);
    }
    // An empty text, or one that ends in a line break, gets a last empty line: "a\n" has two
    // lines. FittingFactor relies on there being a first line.
    if (letters.empty() || letters.back().code == U'\n') add(letters.size(), letters.size());
    return breaking;
}

/// The largest factor up to 1 at which the lines fit. The air above the first line and below the last may stand out.
float FittingFactor(const Breaking& breaking, const TextStyle& style, Vec2 box) {
    // At size 36 and line height 1.25 a single line is 45 high, but only 36 of that has to fit. A
    // line height below 1 takes nothing off.
    const float height = breaking.size.y - std::max(0.f, style.lineHeight - 1) * breaking.lines.front().size;
    // A side of the box that is zero or less sets no limit. A line of 250 in a box of 200 gives
    // 0.8.
    const auto share = [](float room, float needed) { return room > 0 && needed > room + Slack ? room / needed : 1; };
    return std::max(SmallestFactor, std::min(share(box.x, breaking.size.x), share(box.y, height)));
}

// Prefers one line per paragraph of the text while that needs no factor below SmallestUnbroken.
// Otherwise it looks for the largest stepped factor at which broken lines fit without cutting a
// word, and failing that returns to the unbroken lines with their smaller factor.
Breaking Shrink(std::span<const Letter> letters, const TextStyle& style, Vec2 box, float& factor) {
    Breaking unbroken = BreakLines(letters, style, Unlimited);
    factor = FittingFactor(unbroken, style, box);
    if (factor >= SmallestUnbroken || box.x <= 0) return unbroken;
    for (float tried = 1; tried > factor; tried -= ShrinkStep) {
        // The letters are still unshrunk, so the limit grows instead: a box of 200 tried at 0.8
        // breaks at 250, which shrinks to 200.
        Breaking broken = BreakLines(letters, style, box.x / tried);
        if (broken.splitsWord || FittingFactor(broken, style, box) < tried) continue;
        factor = tried;
        return broken;
    }
    return unbroken;
}

template <class Align>
float Offset(Align align, float spareRoom) {
    // With 100 to spare this gives 0, 50 or 100. When the text is larger than the box the room is
    // negative, and a centred text stands out equally on both sides.
    return spareRoom * static_cast<float>(align) / 2;  // both kinds count start, middle, end
}

// Scales lines and letters in place, so it must run once per paragraph.
void Place(Paragraph& paragraph, const TextStyle& style) {
    const float factor = paragraph.shrinkFactor;
    float top = Offset(style.verticalAlign, paragraph.boxSize.y - paragraph.textSize.y);
    for (std::size_t index = 0; index < paragraph.lines.size(); ++index) {
        Line& line = paragraph.lines[index];
        line.width *= factor;
        line.size *= factor;
        line.topLeft = {Offset(style.align, paragraph.boxSize.x - line.width), top};

        // Letters of different sizes share this baseline, which follows from the line's largest.
        // At size 36 and line height 1.25 it lies 36 * 0.985 = 35.46 below the line's top.
        Vec2 pen = line.topLeft + Vec2{0, line.size * (style.lineHeight / 2 + MiddleToBaseline)};
        const bool isLast = index + 1 == paragraph.lines.size();
        // Runs to the start of the next line rather than to `line.end`, so the white space between
        // lines is scaled and placed too.
        const std::size_t end = isLast ? paragraph.letters.size() : paragraph.lines[index + 1].first;
        for (std::size_t i = line.first; i < end; ++i) {
            Letter& letter = paragraph.letters[i];
            letter.size *= factor;
            letter.advance *= factor;
            // Kerning is scaled only here; the stored value stays at the authored size.
            if (i > line.first) pen.x += letter.kerning * factor;
            letter.pen = pen;
            pen.x += letter.advance;
        }
        top += line.size * style.lineHeight;
    }
}

}  // namespace

Paragraph Paragraph::Set(std::string_view text, const TextStyle& style, Vec2 box) {
    Paragraph paragraph;
    paragraph.letters = MeasureLetters(text, style);

    const bool wraps = style.fit != TextFit::WidthFollows && box.x > 0;
    // Shrink writes the paragraph's factor through the reference, so this must come before the
    // text size is computed. In the other modes the factor stays 1.
    Breaking breaking = style.fit == TextFit::Shrink ? Shrink(paragraph.letters, style, box, paragraph.shrinkFactor)
                                                     : BreakLines(paragraph.letters, style, wraps ? box.x : Unlimited);
    paragraph.lines = std::move(breaking.lines);
    paragraph.textSize = breaking.size * paragraph.shrinkFactor;
    paragraph.boxSize = box;
    if (style.fit == TextFit::HeightFollows) paragraph.boxSize.y = paragraph.textSize.y;
    if (style.fit == TextFit::WidthFollows) paragraph.boxSize = paragraph.textSize;
    Place(paragraph, style);
    return paragraph;
}

}  // namespace Engine
