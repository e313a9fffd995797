#pragma once

#include <utility>

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/PerRun.h"
#include "engine/base/Task.h"

namespace Game {

/// The span of one attempt at a level. It hosts every task and timer of the board and of the in-level screen, and ends
/// them when the match scene is left. Tweens of the board's objects go with those objects; `Keep` takes any other.
namespace LevelScope {

/// The first thing that a match scene does when it is shown. Every `PerLevel` starts afresh.
void Begin();
/// Stops what runs, and silences all that was bound to the scope or to a `PerLevel`.
void End();

Scope& Get();

/// Runs the first step inside the call.
TaskHandle Start(Task task);

/// A timer on game time. It fires in the next frame at the earliest.
TaskHandle After(double seconds, Delegate<> action);
template <class Lambda>
TaskHandle After(double seconds, Lambda action) {
    return After(seconds, Bind(Get(), std::move(action)));
}

/// Takes a tween or a hold's token.
template <class Handle>
Handle Keep(Handle handle) {
    return Get().Keep(std::move(handle));
}

/// For `PerLevel`.
void Adopt(Own<Object> state);

}  // namespace LevelScope

/// The base of a controller of which a level has one. It is made on first use and replaced when the next level begins,
/// so no count, flag or handle is carried over. Ask for it again instead of keeping it from one level to the next.
template <class T>
class PerLevel : public Object {
public:
    static T& Instance() {
        Ref<T>& instance = PerRun<Slot>().instance;
        if (!instance) [[unlikely]] {
            Own<T> made = MakeOwn<T>();
            instance = made;
            LevelScope::Adopt(std::move(made));
        }
        return *instance;
    }

private:
    struct Slot {
        Ref<T> instance;
    };
};

}  // namespace Game
