#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The base of a module whose feature is still to be built. It holds the module's name, its place in `AppRoot` and its
/// place among the listeners of its events, and answers none of them. The finished facade derives from `ModuleFacade`.
class PlaceholderFacade : public ModuleFacade {
public:
    void OnRemove() override { subscriptions_.RemoveAll(); }

protected:
    using ModuleFacade::ModuleFacade;

    template <class... Events>
    void HearWithoutAnswer(Events... events) {
        (Hear(events), ...);
    }

private:
    template <class... Args>
    void Hear(GameEvent<Args...> event) {
        subscriptions_.Add(event, Bind(this, [](const Args&...) {}));
    }

    Subscriptions subscriptions_;
};

}  // namespace Game
