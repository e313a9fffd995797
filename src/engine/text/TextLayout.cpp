/*
 * Keeps a text, its style and its box, and sets them in lines only when an answer needs it. The
 * setters merely note a change; the getters and Draw go through Current, which rebuilds the cached
 * paragraph if something was noted or the fonts have a new version. Drawing hands the cached
 * letters to the cached quads.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/base/PerRun.h"
#include "engine/text/Characters.h"
#include "engine/text/Fonts.h"
#include "engine/text/Paragraph.h"
#include "engine/text/TextQuads.h"

namespace Engine {

namespace {

struct Tally {
    int layouts = 0;
};

}  // namespace

struct TextLayout::Cache {
    Paragraph paragraph;
    TextQuads quads;
    int fontsVersion = 0;
};

// These are defaulted here, where Cache is a complete type, because the unique_ptr must be able to
// destroy it.
TextLayout::TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;
TextLayout::~TextLayout() = default;

void TextLayout::SetText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    changed_ = true;
}

void TextLayout::SetStyle(const TextStyle& style) {
    if (style == style_) return;
    style_ = style;
    changed_ = true;
}

void TextLayout::SetBox(Vec2 size) {
    // What follows the text has no say, so handing `BoxSize` back costs nothing.
    const bool widthCounts = style_.fit != TextFit::WidthFollows;
    const bool heightCounts = widthCounts && style_.fit != TextFit::HeightFollows;
    // Adds to the flag instead of assigning it, so a change still waiting from another setter is
    // not lost.
    changed_ |= (widthCounts && size.x != box_.x) || (heightCounts && size.y != box_.y);
    // Stored even when it does not count now, since a later style may use it.
    box_ = size;
}

TextLayout::Cache& TextLayout::Current() const {
    const int fontsVersion = Fonts::Version();
    if (cache_ && !changed_ && cache_->fontsVersion == fontsVersion) return *cache_;
    if (!cache_) cache_ = std::make_unique<Cache>();
    cache_->paragraph = Paragraph::Set(text_, style_, box_);
    ++PerRun<Tally>().layouts;
    // The quads compare only scale, letter count and atlas generation, so they would not notice
    // "10" turning into "11" by themselves.
    cache_->quads.Invalidate();
    cache_->fontsVersion = fontsVersion;
    changed_ = false;
    return *cache_;
}

int TextLayout::LayoutCount() {
    return PerRun<Tally>().layouts;
}

// Wrap and Shrink leave the box as it was given, so they answer without setting the text.
Vec2 TextLayout::BoxSize() const {
    return style_.fit == TextFit::Wrap || style_.fit == TextFit::Shrink ? box_ : Current().paragraph.boxSize;
}

Vec2 TextLayout::TextSize() const {
    return Current().paragraph.textSize;
}

int TextLayout::LineCount() const {
    return static_cast<int>(Current().paragraph.lines.size());
}

std::string TextLayout::LineText(int line) const {
    std::string text;
    if (line < 0 || line >= LineCount()) return text;
    const Paragraph& paragraph = Current().paragraph;
    const Paragraph::Line& range = paragraph.lines[line];
    for (std::size_t i = range.first; i < range.end; ++i) Characters::Append(text, paragraph.letters[i].code);
    return text;
}

float TextLayout::ShrinkFactor() const {
    return Current().paragraph.shrinkFactor;
}

Vec2 TextLayout::PositionOf(int character) const {
    const Paragraph& paragraph = Current().paragraph;
    const auto index = static_cast<std::size_t>(std::clamp(character, 0, CharacterCount()));
    // Finds the last line that begins at or before the index. The first line begins at 0, so there
    // is one. For "ab\ncd" index 2 stands after the b, and index 3 at the start of the second
    // line.
    const auto& line = *std::prev(std::ranges::upper_bound(paragraph.lines, index, {}, &Paragraph::Line::first));
    if (index == line.first) return line.topLeft;
    const Paragraph::Letter& before = paragraph.letters[index - 1];
    return {before.pen.x + before.advance, line.topLeft.y};
}

int TextLayout::CharacterCount() const {
    return static_cast<int>(Current().paragraph.letters.size());
}

// At the end the count goes back to All, so the text stays whole even if it grows later. Two
// letters begun at 0 answer true, true, false.
bool TextLayout::ShowNextCharacter() {
    const bool any = visibleCount_ >= 0 && visibleCount_ < CharacterCount();
    visibleCount_ = any ? visibleCount_ + 1 : All;
    return any;
}

void TextLayout::Draw(Batch& batch, const Affine& toWindow, const Paint& paint) const {
    if (text_.empty()) return;
    Cache& cache = Current();
    std::span<const Paragraph::Letter> letters = cache.paragraph.letters;
    // The letters are cut after layout, so those shown do not move as more appear. The minimum
    // covers a count left over from a longer text.
    if (visibleCount_ >= 0) letters = letters.first(std::min<std::size_t>(letters.size(), visibleCount_));
    cache.quads.Draw(letters, style_, batch, toWindow, paint);
}

}  // namespace Engine
