#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/Component.h"

namespace Engine {
struct Keystroke;
}

namespace Engine::UI {

class Text;

/// A field that the player types in, also through the system's input method or on-screen keyboard. A click gives it the
/// focus, a touch elsewhere takes it away. Its child "field" holds the texts "text" and "prompt"; markup is never read.
class TextInput final : public Component {
public:
    TextInput() { SetSolid(true); }
    ~TextInput() override { DestroyNow(); }

    /// Without what the input method is still composing.
    std::string GetText() const;
    /// The limit holds for this too.
    void SetText(std::string_view text);
    /// Shown while it is empty.
    std::string Prompt() const;
    void SetPrompt(std::string_view prompt);
    /// In characters.
    int MaxLength() const { return maxLength_; }
    void SetMaxLength(int characters);
    /// Lines wrap and Enter begins a new one; otherwise Enter submits, or ends the typing where nobody listens.
    void SetMultiline(bool multiline);

    void Focus();
    void DropFocus();
    /// The player has clicked into it or pressed a key.
    HandlerList<>& OnUsed() { return used_; }
    HandlerList<>& OnSubmit() { return submitted_; }
    /// In this frame the input method was at work, so the keys were its own.
    bool IsComposing() const { return hasFocus_ && composes_; }

private:
    friend class Toolkit;

    void OnBuilt() override;
    void OnDestroying() override;
    void OnLayout() override { Show(); }
    void OnResized() override { RequestLayout(); }
    void OnClicked(const TouchContext& context) override;
    void Paint(const Painting& painting) const override;

    /// Each frame while it has the focus. Answers where the caret is, in global space, unless the typing has ended.
    std::optional<Rect> TakeTyping();
    void Apply(const Keystroke& stroke);
    void Insert(std::string_view text);
    void Show();
    /// In the space of the text.
    Rect CaretAt(std::size_t character) const;
    std::size_t CharacterNear(Vec2 point) const;

    Ref<Component> field_;
    Ref<Text> shown_, prompt_;
    std::u32string text_, composing_;
    std::size_t caret_ = 0;
    int maxLength_ = 1000;
    bool multiline_ = false, hasFocus_ = false, composes_ = false;
    bool marked_ = false;  ///< all of it; the next key replaces it
    std::int64_t blinkStart_ = 0;
    HandlerList<> used_, submitted_;
};

}  // namespace Engine::UI
