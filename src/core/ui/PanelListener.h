#pragma once

#include <concepts>
#include <functional>

#include "core/events/EventCenter.h"

namespace Game {

/// A listener for a panel that hears many events. The handler, a method or a function of the panel, takes all of the
/// event's arguments or none, and does not run without a view.
template <class... Args, class Panel, class Handler>
CallBack<Args...> PanelListener(Panel* panel, Handler handler) {
    return Bind(panel, [panel, handler](const Args&... args) {
        if (!panel->PanelView) return;
        if constexpr (std::invocable<Handler, Panel&, const Args&...>) {
            std::invoke(handler, *panel, args...);
        } else {
            std::invoke(handler, *panel);
        }
    });
}

}  // namespace Game
