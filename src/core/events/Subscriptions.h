#pragma once

#include <functional>
#include <vector>

#include "core/events/EventCenter.h"

namespace Game {

/// Remembers the listeners that its owner adds to the bus, so that one call takes them all off again and adding and
/// removing can't drift apart. A member of a facade, proxy, mediator or scene.
class Subscriptions {
public:
    template <class... Args>
    void Add(GameEvent<Args...> event, std::type_identity_t<CallBack<Args...>> listener) {
        EventCenter::Instance().AddEventListener(event, listener);
        removals_.push_back([event, listener] {
            if (listener) EventCenter::Instance().RemoveEventListener(event, listener);
        });
    }

    /// In the order of adding; harmless when there are none.
    void RemoveAll() {
        for (const auto& remove : std::exchange(removals_, {})) remove();
    }

private:
    std::vector<std::function<void()>> removals_;
};

}  // namespace Game
