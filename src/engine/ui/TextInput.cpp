/*
 * Edits a string of characters with a caret index and draws it through a child text, whose layout
 * tells where each character stands. Once a frame the focused field takes the keystrokes: `Apply`
 * changes the characters, then `Show` rebuilds the displayed text, places it and scrolls the caret
 * into view. What an input method is composing is held apart from the entered text and joined to
 * it at the caret for display. The toolkit points to the field that has the focus, and a field
 * gaining it takes it from the one before.
 */
#include "engine/ui/TextInput.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/input/Input.h"
#include "engine/text/Characters.h"
#include "engine/ui/Scroller.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

constexpr float CaretWidth = 3;
// Half a blink: the caret is drawn in frames 0 to 31 after the last `Show`, hidden in 32 to 63,
// and so on.
constexpr std::int64_t BlinkFrames = 32;
constexpr Color MarkColor{0.2f, 0.55f, 0.9f, 0.35f};
/// More than any input method composes at once.
constexpr std::size_t LongestComposition = 200;

/// The first `most` characters that a field can hold; control characters are left out.
std::u32string Decode(std::string_view text, std::size_t most, bool withLineBreaks) {
    std::u32string characters;
    // The limit counts the characters kept, so control characters that are dropped use up none of
    // it.
    while (!text.empty() && characters.size() < most) {
        const char32_t character = Characters::TakeFirst(text);
        const bool isControl = character < 0x20 || (character >= 0x7F && character < 0xA0);
        if (!isControl || (withLineBreaks && character == '\n')) characters += character;
    }
    return characters;
}

/// What the marked text gives way to; the other keys only move the caret.
bool Replaces(const Keystroke& stroke) {
    using enum Keystroke::Kind;
    return stroke.kind == Text || stroke.kind == Composing || stroke.kind == Backspace || stroke.kind == Delete;
}

std::string Encode(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) Characters::Append(text, character);
    return text;
}

}  // namespace

void TextInput::OnBuilt() {
    field_ = Child<Component>("field");
    shown_ = field_ ? field_->Child<Text>("text") : nullptr;
    prompt_ = field_ ? field_->Child<Text>("prompt") : nullptr;
    if (shown_) shown_->GetRelations().Clear();  // `Show` places it
    Show();
}

void TextInput::OnDestroying() {
    DropFocus();
    Component::OnDestroying();
}

std::string TextInput::GetText() const {
    return Encode(text_);
}

void TextInput::SetText(std::string_view text) {
    text_.clear();
    composing_.clear();
    marked_ = false;
    caret_ = 0;
    Insert(text);
    Show();
}

std::string TextInput::Prompt() const {
    return prompt_ ? prompt_->GetText() : std::string();
}

void TextInput::SetPrompt(std::string_view prompt) {
    if (prompt_) prompt_->SetText(prompt);
}

// A negative limit counts as 0. Setting the text again cuts it to the new limit, but also moves
// the caret to its end and drops a composition.
void TextInput::SetMaxLength(int characters) {
    maxLength_ = std::max(characters, 0);
    SetText(GetText());
}

void TextInput::SetMultiline(bool multiline) {
    multiline_ = multiline;
    // Decoding the text anew removes its line breaks when the field becomes single-line.
    SetText(GetText());
}

void TextInput::Focus() {
    if (hasFocus_ || IsDisposed()) return;
    // The toolkit must point to this field before the other one drops its focus: `DropFocus`
    // resets the pointer if it still names the field that is losing the focus.
    if (const Ref<TextInput> other = std::exchange(Toolkit::Instance().focused, this)) other->DropFocus();
    hasFocus_ = true;
    Show();
}

void TextInput::DropFocus() {
    if (!std::exchange(hasFocus_, false)) return;
    if (Toolkit* toolkit = FindPerRun<Toolkit>(); toolkit && toolkit->focused == this) toolkit->focused = nullptr;
    composing_.clear();
    marked_ = false;
    if (!IsDisposed()) Show();
}

void TextInput::OnClicked(const TouchContext& context) {
    // During a composition the layout also holds the composed characters, so a place found in it
    // would not be an index into the entered text. The caret then stays where it is.
    if (shown_ && composing_.empty()) caret_ = CharacterNear(shown_->GlobalToLocal(context.position));
    marked_ = false;
    hasFocus_ ? Show() : Focus();
    used_.Call();
}

std::optional<Rect> TextInput::TakeTyping() {
    if (!IsOnScreen() || !IsEnabled() || !shown_) DropFocus();
    // Stays true for the whole frame once a composition was seen, even if a keystroke ends it. An
    // Enter that comes in the same frame as the finished text is therefore ignored and doesn't
    // submit.
    composes_ = !composing_.empty();
    for (const Keystroke& stroke : Input::Keystrokes()) {
        if (!hasFocus_) break;
        used_.Call();
        Apply(stroke);
        composes_ |= !composing_.empty();
        // A handler called above may have destroyed the field.
        if (IsAlive()) Show();
    }
    if (!hasFocus_) return std::nullopt;
    const Rect caret = CaretAt(caret_);
    const Vec2 top = shown_->LocalToGlobal(caret.Position());
    const Vec2 size = shown_->LocalToGlobal(caret.Position() + caret.Size()) - top;
    return Rect{top.x, top.y, size.x, size.y};
}

void TextInput::Apply(const Keystroke& stroke) {
    using Kind = Keystroke::Kind;
    // While the input method composes, the keys are its own.
    const bool isTyped = stroke.kind == Kind::Text || stroke.kind == Kind::Composing;
    if (composes_ && !isTyped) return;
    if (isTyped && stroke.text.empty() && composing_.empty()) return;  // an input method that has nothing to show
    // Any key that gets here ends the marking, even an arrow. Backspace and Delete are done once
    // the text is cleared, while typed text goes on to be inserted into the empty field.
    if (std::exchange(marked_, false) && Replaces(stroke)) {
        text_.clear();
        caret_ = 0;
        if (!isTyped) return;
    }
    const Rect caret = CaretAt(caret_);
    const float middle = caret.y + caret.height / 2;
    switch (stroke.kind) {
        case Kind::Text:
            composing_.clear();
            Insert(stroke.text);
            break;
        case Kind::Composing: composing_ = Decode(stroke.text, LongestComposition, false); break;
        case Kind::Backspace:
            if (caret_ > 0) text_.erase(--caret_, 1);
            break;
        // At the end of the text this removes nothing, since erasing from an index equal to the
        // size is allowed.
        case Kind::Delete: text_.erase(caret_, 1); break;
        case Kind::Left: caret_ -= caret_ > 0; break;
        case Kind::Right: caret_ += caret_ < text_.size(); break;
        // Aims one line height above the caret's middle. On the first line that line is still the
        // nearest, so the caret doesn't move.
        case Kind::Up: caret_ = CharacterNear({caret.x, middle - caret.height}); break;
        case Kind::Down: caret_ = CharacterNear({caret.x, middle + caret.height}); break;
        case Kind::Home: caret_ = CharacterNear({0, middle}); break;
        // The x lies to the right of the text, so the last place on the caret's line is the
        // nearest.
        case Kind::End: caret_ = CharacterNear({CaretAt(text_.size()).x + shown_->Width(), middle}); break;
        case Kind::Enter:
            if (multiline_) return Insert("\n");
            submitted_.IsEmpty() ? DropFocus() : submitted_.Call();
            break;
        case Kind::SelectAll: marked_ = !text_.empty(); break;
    }
}

void TextInput::Insert(std::string_view text) {
    // The text is never longer than the limit, because `SetMaxLength` inserts it anew; otherwise
    // this unsigned difference would wrap. With a limit of 10 and 8 characters held, 2 more are
    // taken from the front of the added text.
    const std::u32string added = Decode(text, static_cast<std::size_t>(maxLength_) - text_.size(), multiline_);
    text_.insert(caret_, added);
    caret_ += added.size();
}

void TextInput::Show() {
    // Restarts the blinking, so the caret is visible right after a change.
    blinkStart_ = Clock::Frame();
    if (prompt_) prompt_->SetVisible(text_.empty() && composing_.empty());
    if (!shown_ || !field_) return;

    TextStyle style = shown_->Style();
    style.markup = false;
    style.fit = multiline_ ? TextFit::HeightFollows : TextFit::WidthFollows;
    shown_->SetStyle(style);
    if (multiline_) shown_->SetWidth(field_->Width());
    // The composition goes into a copy; the entered text changes when the input method delivers
    // its result.
    shown_->SetText(Encode(std::u32string(text_).insert(caret_, composing_)));
    const Vec2 room = field_->Size() - shown_->Size();
    // Align values 0, 1 and 2 become 0, 0.5 and 1 of the free width: with 40 free, a value of 1
    // puts the text at 20. Text wider than the field starts at 0 and scrolls.
    const float alignment = static_cast<float>(style.align) / 2;
    shown_->SetPosition(multiline_ ? Vec2() : Vec2{std::max(room.x, 0.0f) * alignment, room.y / 2});

    field_->MakeScrolling(multiline_ ? Direction::Vertical : Direction::Horizontal);
    const Rect caret = CaretAt(hasFocus_ ? caret_ + composing_.size() : 0);
    field_->GetScroller()->BringIntoView({caret.x + shown_->X(), caret.y + shown_->Y(), caret.width, caret.height});
}

Rect TextInput::CaretAt(std::size_t character) const {
    const Vec2 top = shown_->Layout().PositionOf(static_cast<int>(character));
    return {top.x, top.y, CaretWidth, shown_->FontSize() * shown_->Style().lineHeight};
}

std::size_t TextInput::CharacterNear(Vec2 point) const {
    const auto distance = [&](std::size_t character) {
        const Rect caret = CaretAt(character);
        // Pairs compare their first part first, so the nearest line wins and the horizontal
        // distance decides within it. On a tie the loop below keeps the earlier character.
        return std::pair(std::abs(caret.y + caret.height / 2 - point.y), std::abs(caret.x - point.x));
    };
    std::size_t nearest = 0;
    for (std::size_t character = 1; character <= text_.size(); ++character) {
        if (distance(character) < distance(nearest)) nearest = character;
    }
    return nearest;
}

void TextInput::Paint(const Painting& painting) const {
    Component::Paint(painting);
    if (!hasFocus_ || !shown_ || !field_) return;
    const Affine fieldToGlobal = painting.toGlobal * field_->ToParent();
    const Affine textToGlobal = fieldToGlobal * shown_->ToParent();
    const Engine::Paint ink = painting.With(shown_->GetColor());
    const Rect start = CaretAt(caret_), end = CaretAt(caret_ + composing_.size());
    // Makes the caret 1.1 font sizes high, centred in its line: size 20 in a line of 30 leaves (30
    // - 22) / 2 = 4 above and below.
    const float margin = (end.height - shown_->FontSize() * 1.1f) / 2;

    // Wider than the field by one caret, so that a caret at the right edge isn't cut off.
    painting.batch.PushClip(fieldToGlobal, {0, 0, field_->Width() + CaretWidth, field_->Height()});
    if (!composing_.empty()) {
        // A composition that runs over several lines is underlined on its last line, from the
        // line's start.
        const float from = start.y == end.y ? start.x : 0;
        painting.batch.Fill(textToGlobal, {from, end.y + end.height - margin, end.x - from, CaretWidth}, ink);
    }
    if (marked_) {
        painting.batch.Fill(textToGlobal, {0, 0, shown_->Width(), shown_->Height()}, painting.With(MarkColor));
    } else if ((Clock::Frame() - blinkStart_) / BlinkFrames % 2 == 0) {
        painting.batch.Fill(textToGlobal, {end.x, end.y + margin, end.width, end.height - 2 * margin}, ink);
    }
    painting.batch.PopClip();
}

}  // namespace Engine::UI
