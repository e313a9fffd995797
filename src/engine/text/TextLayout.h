#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/render/Batch.h"
#include "engine/text/TextStyle.h"

namespace Engine {

/// A text set in lines: a member of whatever shows it. The layout is in design pixels and the same in every window;
/// only the glyphs are rasterised at their size on screen. Work is done when an answer is needed, and only after a
/// change.
class TextLayout {
public:
    static constexpr int All = -1;

    TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;
    ~TextLayout();

    const std::string& Text() const { return text_; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return style_; }
    void SetStyle(const TextStyle& style);
    /// The box in which lines are broken and aligned. Text that does not fit is drawn all the same.
    void SetBox(Vec2 size);

    /// The box after the style's `fit` has had its say.
    Vec2 BoxSize() const;
    /// The widest line and the height of all lines, without the outline.
    Vec2 TextSize() const;
    int LineCount() const;
    /// What the given line shows, without markup and without the spaces at its end.
    std::string LineText(int line) const;
    /// 1, or less when the text had to shrink.
    float ShrinkFactor() const;
    /// The top of the place before a character, or after the last one: where a caret stands.
    Vec2 PositionOf(int character) const;

    /// Without markup; spaces and line breaks count.
    int CharacterCount() const;
    /// Draws only the first characters, each at its final place. It stays through changes of the text.
    void SetVisibleCount(int count) { visibleCount_ = count; }
    int VisibleCount() const { return visibleCount_; }
    /// Typing: shows one more character and answers whether there was one. Begin with
    /// `SetVisibleCount(0)`, cancel with `SetVisibleCount(All)`.
    bool ShowNextCharacter();

    /// `toWindow` maps the box, whose top left corner is zero and whose y runs down.
    void Draw(Batch& batch, const Affine& toWindow, const Paint& paint = {}) const;

    /// How often this run has set a text in lines.
    static int LayoutCount();

private:
    struct Cache;
    Cache& Current() const;

    std::string text_;
    TextStyle style_;
    Vec2 box_;
    int visibleCount_ = All;
    mutable bool changed_ = true;
    mutable std::unique_ptr<Cache> cache_;
};

}  // namespace Engine
