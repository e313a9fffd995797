#pragma once

#include "core/ui/PopupManager.h"

namespace Game {

/// For a popup's maker. None when its view can't be made: an empty window could never be closed.
template <class Window, class... Args>
Ref<Window> MakeWindow(Args... args) {
    const Ref<Window> window = UI::Make<Window>(args...);
    if (!window->Content()) window->Dispose();
    return window;
}

}  // namespace Game
