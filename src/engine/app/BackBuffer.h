#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Math.h"

struct SDL_Window;

namespace Engine {

/// The buffer that the next picture of a window is drawn into, as far as the window system lets us know it. The window
/// owns it, and it lives within the window's graphics context.
class BackBuffer {
public:
    /// `isPaced` says that showing a picture waits for the display.
    BackBuffer(SDL_Window* window, bool isPaced);

    /// How many pictures old its contents are: 0 when they may be anything, none when the system never tells.
    std::optional<int> Age() const;
    /// Something has happened to the window, so its next pictures are drawn whole.
    void Forget() { unknown_ = 2; }
    /// Brings a picture of this size to the screen. Only these parts of it were drawn anew.
    void Show(const std::vector<Rect>& redrawn, Vec2 size);

private:
    /// False when the window does not use it.
    bool UseGlx(bool isPaced);
    void UseEgl();

    SDL_Window* window_;
    std::function<int()> age_;
    std::function<void(int left, int bottom, int width, int height)> showPart_;
    int unknown_ = 2;  // pictures for which its contents count for nothing
};

}  // namespace Engine
