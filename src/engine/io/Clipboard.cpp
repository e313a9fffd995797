/*
 * Sets and gets the clipboard text through SDL, or through a string that belongs to the run when
 * there is no video driver or it is the offscreen one.
 */
#include "engine/io/Clipboard.h"

#include <SDL.h>

#include <memory>

#include "engine/base/Console.h"
#include "engine/base/PerRun.h"

namespace Engine::Clipboard {
namespace {

struct OwnClipboard {
    std::string text;
};

bool HasSystemClipboard() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) != "offscreen";
}

}  // namespace

void SetText(const std::string& text) {
    if (!HasSystemClipboard()) {
        PerRun<OwnClipboard>().text = text;
    } else if (SDL_SetClipboardText(text.c_str()) != 0) {
        Console::Error("The clipboard does not take the text ({})", SDL_GetError());
    }
}

std::string Text() {
    if (!HasSystemClipboard()) return PerRun<OwnClipboard>().text;
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    // A null pointer must not reach the string's constructor. The result is copied before SDL's
    // buffer is freed.
    return text ? text.get() : "";
}

}  // namespace Engine::Clipboard
