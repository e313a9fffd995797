#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"
#include "engine/base/Task.h"

namespace Game {

/// The base of a module whose feature is still to be built. It holds the module's name, its place in `AppRoot` and its
/// place among the listeners of its events, and opens nothing. The finished facade derives from `ModuleFacade`.
class PlaceholderFacade : public ModuleFacade {
public:
    void OnRemove() override { subscriptions_.RemoveAll(); }

protected:
    using ModuleFacade::ModuleFacade;

    template <class... Events>
    void HearWithoutAnswer(Events... events) {
        (Hear(events), ...);
    }

    /// The main view makes way for a panel until that one says it has closed. `close` says so, in the next frame.
    template <class... Args>
    void CloseAgain(GameEvent<Args...> opening, Delegate<> close) {
        subscriptions_.Add(opening, Bind(this, [this, close](const Args&...) { StartTask(this, InNextFrame(close)); }));
    }
    template <class... Args>
    void CloseAgain(GameEvent<Args...> opening, GameEvent<> closing) {
        CloseAgain(opening, Bind(this, [closing] { Raise(closing); }));
    }

private:
    static Task InNextFrame(Delegate<> action) {
        co_await NextFrame();
        action();
    }

    template <class... Args>
    void Hear(GameEvent<Args...> event) {
        subscriptions_.Add(event, Bind(this, [](const Args&...) {}));
    }

    Subscriptions subscriptions_;
};

}  // namespace Game
