#pragma once

#include <array>
#include <memory>
#include <type_traits>

#include "core/Singleton.h"
#include "core/events/GameEventType.h"
#include "engine/base/HandlerList.h"

namespace Game {

template <class... Args>
using CallBack = Delegate<Args...>;

/// The bus on which modules meet; one for the run. A raise calls the listeners that were there when it began, in the
/// order of adding, and skips those whose receiver has gone. A listener's exception ends the raise and reaches the
/// raiser.
class EventCenter : public Singleton<EventCenter> {
public:
    /// A listener added twice is called twice.
    template <class... Args>
    void AddEventListener(GameEvent<Args...> event, std::type_identity_t<CallBack<Args...>> listener) {
        if (!listener) return;
        if (!_eventTable[event.id]) _eventTable[event.id] = std::make_unique<EntryOf<Args...>>();
        Listeners(event)->Add(std::move(listener));
    }

    /// Removes the last equal listener, if any. Throws when the event has no listeners at all.
    template <class... Args>
    void RemoveEventListener(GameEvent<Args...> event, const std::type_identity_t<CallBack<Args...>>& listener) {
        CheckEventListener(event.id, event.name);
        Listeners(event)->Remove(listener);
        if (Listeners(event)->IsEmpty()) _eventTable[event.id].reset();
    }

    template <class... Args>
    void TriggerEvent(GameEvent<Args...> event, const std::type_identity_t<Args>&... args) const {
        if (const auto* listeners = Listeners(event)) listeners->CallUnguarded(args...);
    }

    /// For tests: the listeners of all events whose receivers still live.
    int ListenerCount() const;

private:
    struct Entry {
        virtual ~Entry() = default;
        virtual int ListenerCount() const = 0;
    };
    template <class... Args>
    struct EntryOf final : Entry, HandlerList<Args...> {
        int ListenerCount() const override { return this->LiveCount(); }
    };

    template <class... Args>
    HandlerList<Args...>* Listeners(GameEvent<Args...> event) const {
        return static_cast<EntryOf<Args...>*>(_eventTable[event.id].get());
    }
    void CheckEventListener(int id, const char* name) const;

    /// By id; each entry is the handler list of that event's own signature.
    std::array<std::unique_ptr<Entry>, GameEventType::Count> _eventTable;
};

template <class... Args>
void Raise(GameEvent<Args...> event, const std::type_identity_t<Args>&... args) {
    EventCenter::Instance().TriggerEvent(event, args...);
}

}  // namespace Game
