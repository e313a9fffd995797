#pragma once

namespace Engine {

namespace Detail {

template <class T>
inline T* perRunSlot = nullptr;

void RegisterPerRun(void (*release)(), void (*remove)());

template <class T>
[[gnu::noinline]] T& MakePerRun() {
    perRunSlot<T> = new T();
    RegisterPerRun(
        [] {
            if constexpr (requires(T& state) { state.OnRunEnding(); }) perRunSlot<T>->OnRunEnding();
            if constexpr (requires(T& state) { state.DestroyNow(); }) perRunSlot<T>->DestroyNow();
        },
        [] {
            T* state = perRunSlot<T>;
            perRunSlot<T> = nullptr;
            delete state;
        });
    return *perRunSlot<T>;
}

}  // namespace Detail

/// The one `T` of this run of the game, made on first use. This is the only kind of global state: no static destructor
/// ever ends a manager, and a test can run the game twice in one process. Main thread only.
template <class T>
T& PerRun() {
    if (T* state = Detail::perRunSlot<T>) [[likely]]
        return *state;
    return Detail::MakePerRun<T>();
}

/// The same, but `nullptr` instead of making it.
template <class T>
T* FindPerRun() {
    return Detail::perRunSlot<T>;
}

/// Ends the run in two passes, each from the youngest state to the oldest. First, while all of them still exist, a
/// public `OnRunEnding()` is called (let go of owned objects and join threads there) and `Object`s are destroyed; then
/// all are deleted.
void EndRun();

}  // namespace Engine
