#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/app/BackBuffer.h"
#include "engine/render/BatchRenderer.h"

struct SDL_Window;
union SDL_Event;

namespace Engine {

/// The window with its graphics context. It turns what the system reports into touches, keys, the screen's size, pauses
/// and the quit. A run has one at most, which ends with it.
class Window {
public:
    /// Opens the run's window. When `size` is zero it takes its share of the screen, or all of it if the player has
    /// left it so. `nullptr`, with one console line that says what to do, when there is no display or no driver.
    static Window* Open(const std::string& title, Vec2 size = {});
    /// The open window, else one that is never shown and needs no display: enough for drawing pictures.
    static Window* ForPictures();
    /// Either of them, if there is one.
    static Window* Current();
    ~Window();

    /// Deals with what has happened; with `wait`, after sleeping until something does.
    void HandleEvents(bool wait);
    void Show(const Batch& batch);
    BatchRenderer& Drawing() const { return *renderer_; }

private:
    Window() = default;
    static Window* Make(const std::string& title, Vec2 size, bool shown);
    void Create(const std::string& title, Vec2 size, bool shown);
    void Handle(const SDL_Event& event);
    void HandleWindowEvent(int kind);
    void HandleKey(int key, unsigned modifiers, bool repeats);
    /// Fills the screen or leads back to the window, and remembers it for the next start.
    void SwitchFullScreen();
    /// Turns the input method or the on-screen keyboard on while text is wanted.
    void FollowTypingArea();
    void ReportSize();
    /// From a share of the window's width and height, counted from the top left, to screen space.
    static Vec2 ShareToScreen(Vec2 share);
    Vec2 MouseToScreen(int x, int y) const;

    bool videoStarted_ = false;
    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    std::optional<Rect> typingArea_;
    int switchKey_ = 0;  // while it is held, that of full screen
    std::unique_ptr<BatchRenderer> renderer_;
    std::optional<BackBuffer> buffer_;
};

}  // namespace Engine
