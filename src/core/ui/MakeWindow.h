#pragma once

#include <utility>

#include "core/ui/PopupManager.h"

namespace Game {

/// For a popup's maker. None when its view can't be made: an empty window could never be closed.
template <class Window, class... Args>
Ref<Window> MakeWindow(Args... args) {
    const Ref<Window> window = UI::Make<Window>(args...);
    if (!window->Content()) window->Dispose();
    return window;
}

/// Makes a window that needs no owner: when it has left the stage it gets its `OnDestroy`, if it has one, and is
/// disposed, which empties the slot. False when the slot is taken, or the window can't be made.
template <class Window>
bool MakeOnce(Ref<Window>& slot) {
    if (slot || !(slot = MakeWindow<Window>())) return false;
    if constexpr (requires { &Window::OnDestroy; }) slot->RemovedFromStage().Add(Bind(slot, &Window::OnDestroy));
    slot->RemovedFromStage().Add(Bind(slot, &Window::Dispose));
    return true;
}

/// The same, and shows it as a modal popup in the middle of the screen.
template <class Window>
bool PopUpOnce(Ref<Window>& slot) {
    if (!MakeOnce(slot)) return false;
    PopupManager::AddPopUp(slot, /*modal=*/true, /*addClose=*/false, /*center=*/true);
    return true;
}

/// Ends a window for its owner. The slot is emptied first, so a handler of its leaving the stage may call this again.
template <class Window>
void TearDown(Ref<Window>& slot) {
    const Ref<Window> window = std::exchange(slot, nullptr);
    if (!window) return;
    window->OnDestory();
    window->Dispose();
}

}  // namespace Game
