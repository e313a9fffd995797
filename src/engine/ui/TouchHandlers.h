#pragma once

#include "engine/base/HandlerList.h"
#include "engine/base/Math.h"

namespace Engine::UI {

class Widget;

/// What a touch handler is told.
struct TouchContext {
    /// The finger of a click from code.
    static constexpr int NoFinger = -1;

    int finger = 0;
    Vec2 position;        ///< global
    Ref<Widget> hit;      ///< what lies under the finger
    Ref<Widget> handled;  ///< whose handler is running: the object hit or one of its parents

    /// For a begin handler: the moves and the end come to `handled` wherever the finger is, and no list scrolls.
    void Capture() const;
    /// This touch presses nothing any more and ends without a click.
    void CancelClick() const;
    /// For a click that gives `handled` another meaning: the second press of a double click is not for that. If it
    /// would only take back what the first has done, slow hands have longer.
    void EndDoubleClick(bool wouldTakeBack = false) const;
};

/// The handlers of one kind of touch on one object. A handler takes the context or nothing, and equal ones are kept
/// once, so a panel may bind its buttons whenever it is filled.
class TouchHandlers {
public:
    using Handler = Delegate<TouchContext>;

    void AddOnce(Handler handler) { list_.AddOnce(std::move(handler)); }
    void AddOnce(Delegate<> handler) { AddOnce(Handler::Ignoring(std::move(handler))); }
    /// Replaces all.
    void Set(Handler handler) { list_.Set(std::move(handler)); }
    void Set(Delegate<> handler) { Set(Handler::Ignoring(std::move(handler))); }
    void Remove(const Handler& handler) { list_.Remove(handler); }
    void Remove(Delegate<> handler) { Remove(Handler::Ignoring(std::move(handler))); }
    void Clear() { list_.Clear(); }

    bool IsEmpty() const { return list_.IsEmpty(); }
    void Call(const TouchContext& context) const { list_.Call(context); }

private:
    HandlerList<TouchContext> list_;
};

}  // namespace Engine::UI
