#pragma once

#include <optional>
#include <string>

#include "engine/text/Format.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Widget.h"

namespace Engine::UI {

/// A text in a box. Where its style lets the box follow the text, the new size is there when a setter returns.
class Text final : public Widget {
public:
    /// With its variables filled in.
    const std::string& GetText() const { return layout_.Text(); }
    /// Ends typing.
    void SetText(std::string_view text);
    /// The text as it stands in the panel file.
    const std::string& AuthoredText() const { return authored_; }
    void SetAuthoredText(std::string text);
    /// Shows the authored text with {0}, {1}… filled in; it can be filled again and again.
    template <class... Args>
    void Format(const Args&... args) {
        SetText(Engine::Format(authored_, args...));
    }
    /// From now on each {key=default} in its texts shows the key's value, else the default. Markup in a value has no
    /// effect.
    void SetVariables(TextVariables variables);
    /// The same for one; the others stay.
    void SetVariable(const std::string& key, std::string value);

    const TextStyle& Style() const { return layout_.Style(); }
    void SetStyle(const TextStyle& style);
    Color GetColor() const { return Style().color; }
    void SetColor(Color color) { Change(&TextStyle::color, color); }
    float FontSize() const { return Style().size; }
    void SetFontSize(float size) { Change(&TextStyle::size, size); }
    /// `TextFit::Shrink` makes it smaller until it fits.
    void SetFit(TextFit fit) { Change(&TextStyle::fit, fit); }
    void SetMarkup(bool markup) { Change(&TextStyle::markup, markup); }

    /// Of the letters, not of the box.
    float TextWidth() const { return layout_.TextSize().x; }
    float TextHeight() const { return layout_.TextSize().y; }
    const TextLayout& Layout() const { return layout_; }

    /// Hides all characters.
    void StartTyping() { layout_.SetVisibleCount(0); }
    /// Shows one more character and answers whether there was one.
    bool TypeNext() { return layout_.ShowNextCharacter(); }
    /// Shows all.
    void CancelTyping() { layout_.SetVisibleCount(TextLayout::All); }

private:
    template <class T>
    void Change(T TextStyle::* member, T value) {
        TextStyle style = Style();
        style.*member = value;
        SetStyle(style);
    }
    void OnResized() override;
    void Paint(const Painting& painting) const override;
    void FollowText();
    void FillInVariables();

    TextLayout layout_;
    std::string authored_, unfilled_;
    std::optional<TextVariables> variables_;
};

}  // namespace Engine::UI
