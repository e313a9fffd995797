#include <stdexcept>

#include "engine/app/Screen.h"
#include "engine/input/Input.h"
#include "engine/text/Characters.h"
#include "support/driver/Play.h"

namespace Engine::Play {

void Wheel(Vec2 point, float notches) {
    Input::PutHover(Screen::FlipY(point));
    Input::PutWheel(notches);
    Frames();
}

void Type(std::string_view text) {
    Frames();  // a focus given by code shows in the next frame
    while (!text.empty()) {
        if (!Input::TypingArea()) throw std::runtime_error("No text input has the focus");
        const char32_t character = Characters::TakeFirst(text);
        Keystroke stroke;
        if (character == '\b' || character == '\n') {
            stroke.kind = character == '\b' ? Keystroke::Kind::Backspace : Keystroke::Kind::Enter;
        } else {
            Characters::Append(stroke.text, character);
        }
        Input::PutKeystroke(std::move(stroke));
        Frames();
    }
}

}  // namespace Engine::Play
