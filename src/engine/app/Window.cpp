#include "engine/app/Window.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "engine/app/Lifecycle.h"
#include "engine/app/Screen.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/input/Input.h"
#include "engine/io/Clipboard.h"
#include "engine/io/Preferences.h"

namespace Engine {
namespace {

constexpr Vec2 SmallestSize{480, 270};
/// How much of the desktop a new window takes.
constexpr float DesktopShare = 0.85f;
/// No finger has this number.
constexpr long long Mouse = -1;
constexpr const char* NoDisplay = "there is no display, so start the game on a desktop";
/// The preference that is "on" when the player has left the game so.
constexpr const char* FullScreenKey = "full_screen";

constexpr std::pair<SDL_Keycode, Keystroke::Kind> EditingKeys[] = {
    {SDLK_BACKSPACE, Keystroke::Kind::Backspace},
    {SDLK_DELETE, Keystroke::Kind::Delete},
    {SDLK_LEFT, Keystroke::Kind::Left},
    {SDLK_RIGHT, Keystroke::Kind::Right},
    {SDLK_UP, Keystroke::Kind::Up},
    {SDLK_DOWN, Keystroke::Kind::Down},
    {SDLK_HOME, Keystroke::Kind::Home},
    {SDLK_END, Keystroke::Kind::End},
    {SDLK_RETURN, Keystroke::Kind::Enter},
    {SDLK_KP_ENTER, Keystroke::Kind::Enter},
};

struct Slot {
    std::unique_ptr<Window> window;
};

void Check(bool succeeded, const char* what) {
    if (!succeeded) throw std::runtime_error(fmt::format("{} ({})", what, SDL_GetError()));
}

/// Wayland tells nobody that a window is minimised, so an X server comes first; trying Wayland where it cannot be would
/// print a complaint of its own. The drivers that show nothing are left out, or without a display the game would run
/// unseen.
void ChooseDriver() {
    if (std::string_view(SDL_GetPlatform()) != "Linux" || SDL_GetHint(SDL_HINT_VIDEODRIVER)) return;
    const bool mayHaveWayland = SDL_getenv("WAYLAND_DISPLAY") || SDL_getenv("XDG_RUNTIME_DIR");
    SDL_SetHint(SDL_HINT_VIDEODRIVER, mayHaveWayland ? "x11,wayland,kmsdrm" : "x11,kmsdrm");
}

/// Where no graphics driver fits, the X server answers with an error, and Xlib would end the program for it before
/// anybody is told.
void SurviveXErrors() {
    using Handler = int (*)(void* display, void* error);
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return;
    void* library = SDL_LoadObject("libX11.so.6");
    const auto set = library ? SDL_LoadFunction(library, "XSetErrorHandler") : nullptr;
    if (set) reinterpret_cast<Handler (*)(Handler)>(set)([](void*, void*) { return 0; });
}

/// Left to itself, glibc soon takes blocks of a texture's size from the heap, where their gaps add up to hundreds of
/// megabytes that the system never gets back.
void KeepTexturesOutOfTheHeap() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 512 << 10);
    mallopt(M_TRIM_THRESHOLD, 8 << 20);
#endif
}

Vec2 SizeForDesktop() {
    SDL_Rect desktop;
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return Screen::DesignSize;
    const float fitting = std::min(desktop.w / Screen::DesignSize.x, desktop.h / Screen::DesignSize.y);
    return Screen::DesignSize * (fitting * DesktopShare);
}

}  // namespace

Window* Window::Open(const std::string& title, Vec2 size) {
    return Make(title, size, true);
}

Window* Window::ForPictures() {
    Window* open = Current();
    return open ? open : Make("", SmallestSize, false);
}

Window* Window::Current() {
    return PerRun<Slot>().window.get();
}

Window* Window::Make(const std::string& title, Vec2 size, bool shown) {
    std::unique_ptr<Window>& window = PerRun<Slot>().window;
    window.reset(new Window());
    try {
        window->Create(title, size, shown);
    } catch (const std::runtime_error& error) {
        Console::Error("Cannot {}: {}.", shown ? "open a window" : "draw pictures", error.what());
        window.reset();
    }
    return window.get();
}

void Window::Create(const std::string& title, Vec2 size, bool shown) {
    KeepTexturesOutOfTheHeap();
    // Fingers and the mouse are told apart here, and the first click into the window counts.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // The system shows its list of candidates; we show what is being composed, however long.
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (shown) {
        ChooseDriver();
    } else {
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody would read the quit that a signal is turned into
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    }
    videoStarted_ = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    if (!shown) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    Check(videoStarted_, NoDisplay);
    SurviveXErrors();

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const auto channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE}) SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);

    Uint32 flags = shown ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN;
    if (size == Vec2()) {
        size = SizeForDesktop();
        if (Preferences::Get(FullScreenKey) == "on") flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    }
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                               static_cast<int>(size.y), flags | SDL_WINDOW_OPENGL);
    if (window_) context_ = SDL_GL_CreateContext(window_);
    Check(context_ != nullptr, "install a graphics driver for OpenGL ES 2");
    renderer_ = std::make_unique<BatchRenderer>();
    buffer_.emplace(window_, /*isPaced=*/SDL_GL_SetSwapInterval(1) == 0);
    if (!shown) return;

    SDL_SetWindowMinimumSize(window_, static_cast<int>(SmallestSize.x), static_cast<int>(SmallestSize.y));
    SDL_StopTextInput();  // or an input method would swallow the keys
    ReportSize();
}

Window::~Window() {
    renderer_.reset();
    if (context_) SDL_GL_DeleteContext(context_);
    if (window_) SDL_DestroyWindow(window_);
    if (videoStarted_) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Show(const Batch& batch) {
    renderer_->DrawToWindow(batch, buffer_->Age());
    buffer_->Show(renderer_->Redrawn(), batch.Size());
}

void Window::HandleEvents(bool wait) {
    FollowTypingArea();
    SDL_Event event;
    if (wait && SDL_WaitEvent(&event)) Handle(event);
    while (SDL_PollEvent(&event)) Handle(event);
}

void Window::Handle(const SDL_Event& event) {
    const SDL_MouseButtonEvent& button = event.button;
    const SDL_TouchFingerEvent& finger = event.tfinger;
    switch (event.type) {
        case SDL_QUIT: Lifecycle::RequestQuit(); break;
        case SDL_WINDOWEVENT: HandleWindowEvent(event.window.event); break;
        case SDL_APP_WILLENTERBACKGROUND: HandleWindowEvent(SDL_WINDOWEVENT_MINIMIZED); break;
        case SDL_APP_DIDENTERFOREGROUND: HandleWindowEvent(SDL_WINDOWEVENT_RESTORED); break;
        case SDL_MOUSEBUTTONDOWN:
            if (button.button == SDL_BUTTON_LEFT) Input::PutTouchDown(MouseToScreen(button.x, button.y), Mouse);
            break;
        case SDL_MOUSEBUTTONUP:
            if (button.button == SDL_BUTTON_LEFT) Input::PutTouchUp(MouseToScreen(button.x, button.y), Mouse);
            break;
        case SDL_MOUSEMOTION: {
            const Vec2 position = MouseToScreen(event.motion.x, event.motion.y);
            Input::PutHover(position);
            if (event.motion.state & SDL_BUTTON_LMASK) Input::PutTouchMove(position, Mouse);
            break;
        }
        case SDL_FINGERDOWN: Input::PutTouchDown(ShareToScreen({finger.x, finger.y}), finger.fingerId); break;
        case SDL_FINGERMOTION: Input::PutTouchMove(ShareToScreen({finger.x, finger.y}), finger.fingerId); break;
        case SDL_FINGERUP: Input::PutTouchUp(ShareToScreen({finger.x, finger.y}), finger.fingerId); break;
        case SDL_MOUSEWHEEL: Input::PutWheel(event.wheel.preciseY); break;
        case SDL_KEYDOWN: HandleKey(event.key.keysym.sym, event.key.keysym.mod, event.key.repeat); break;
        case SDL_KEYUP:
            // Not before: some window managers take the focus for a moment then, after which a key that is still held
            // would count as pressed anew.
            if (event.key.keysym.sym == switchKey_) SwitchFullScreen();
            break;
        case SDL_TEXTINPUT: Input::PutKeystroke({Keystroke::Kind::Text, event.text.text}); break;
        case SDL_TEXTEDITING: Input::PutKeystroke({Keystroke::Kind::Composing, event.edit.text}); break;
        case SDL_TEXTEDITING_EXT:
            Input::PutKeystroke({Keystroke::Kind::Composing, event.editExt.text ? event.editExt.text : ""});
            SDL_free(event.editExt.text);
            break;
    }
}

void Window::HandleKey(int key, unsigned modifiers, bool repeats) {
    // In a name, the right Alt key may still be down from the last letter.
    const unsigned alt = typingArea_ ? KMOD_LALT : KMOD_ALT;
    if (key == SDLK_F11 || (key == SDLK_RETURN && (modifiers & alt))) {
        switchKey_ = key;
        return;
    }
    if (!repeats && key == SDLK_ESCAPE) Input::PutKey(Key::Escape);
    if (!repeats && key == SDLK_AC_BACK) Input::PutKey(Key::Back);
    if (!typingArea_) return;
    // Control with Alt is how some keyboards reach further letters.
    const bool commands = (modifiers & (KMOD_CTRL | KMOD_GUI)) && !(modifiers & KMOD_ALT);
    if ((key == SDLK_v && commands) || (key == SDLK_INSERT && (modifiers & KMOD_SHIFT)) || key == SDLK_PASTE) {
        Input::PutKeystroke({Keystroke::Kind::Text, Clipboard::Text()});
    }
    if (key == SDLK_a && commands) Input::PutKeystroke({Keystroke::Kind::SelectAll});
    for (const auto& [code, kind] : EditingKeys) {
        if (code == key) Input::PutKeystroke({kind});
    }
}

void Window::SwitchFullScreen() {
    switchKey_ = 0;
    const bool isFull = SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(window_, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    Preferences::Set(FullScreenKey, isFull ? "off" : "on");
}

void Window::FollowTypingArea() {
    const std::optional<Rect> area = Input::TypingArea(), before = std::exchange(typingArea_, area);
    if (area == before) return;
    if (!area) return SDL_StopTextInput();
    int width = 1;
    SDL_GetWindowSize(window_, &width, nullptr);
    const auto points = [&](float pixels) { return static_cast<int>(pixels * width / Screen::Size().x); };
    const SDL_Rect rect{points(area->x), points(area->y), points(area->width), points(area->height)};
    SDL_SetTextInputRect(&rect);
    if (before) return;
    Input::PutScreenKeyboard(SDL_HasScreenKeyboardSupport());
    SDL_StartTextInput();
}

void Window::HandleWindowEvent(int kind) {
    buffer_->Forget();
    switch (kind) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            Input::PutCancel();  // what is dragged would jump
            ReportSize();
            break;
        case SDL_WINDOWEVENT_LEAVE: Input::PutHoverEnd(); break;
        case SDL_WINDOWEVENT_MINIMIZED:
            Input::PutCancel();
            Lifecycle::Pause();
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_SHOWN: Lifecycle::Resume(); break;
    }
}

void Window::ReportSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window_, &width, &height);
    Screen::SetSize({static_cast<float>(width), static_cast<float>(height)});
}

Vec2 Window::ShareToScreen(Vec2 share) {
    return Screen::FlipY(share * Screen::Size());
}

Vec2 Window::MouseToScreen(int x, int y) const {
    int width = 1, height = 1;  // on a dense display these are not pixels
    SDL_GetWindowSize(window_, &width, &height);
    return ShareToScreen({(x + 0.5f) / width, (y + 0.5f) / height});
}

}  // namespace Engine
