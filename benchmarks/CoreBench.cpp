/*
 * Times two services that run often: raising an event that ten objects listen to, and updating
 * timers when none is due. Listeners and timers are set up before the loop, so the time covers the
 * call alone.
 */
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"

namespace Game {
namespace {

struct Listener : Object {
    // Marks the amount as used, so the compiler can't drop the work of the call.
    void Hear(ResourceType, int amount) { benchmark::DoNotOptimize(amount); }
    void Fire() {}
};

void RaiseEvent(benchmark::State& state) {
    const Sandbox sandbox;
    constexpr auto Event = GameEventType::MainView_UpdateSingleResource;
    Listener listeners[10];
    for (Listener& listener : listeners)
        EventCenter::Instance().AddEventListener(Event, Bind(&listener, &Listener::Hear));
    for (auto _ : state) Raise(Event, ResourceType::Gold, 1);
}
BENCHMARK(RaiseEvent);
const Figure raising("raising an event with 10 listeners", InMicroseconds("RaiseEvent"), AtMost(0.2));

void IdleTimers(benchmark::State& state) {
    const Sandbox sandbox;
    Listener listener;
    // They come due an hour on, and the loop runs no frames that would move the sandbox's virtual
    // clock towards it.
    for (int i = 0; i < 10'000; ++i) TimeHelper::AddTimer(Bind(&listener, &Listener::Fire), 1, TimeUnit::Hour, 0);
    for (auto _ : state) TimeHelper::TimerUpdate();
}
BENCHMARK(IdleTimers);
const Figure timers("a frame of 10,000 timers, none due", Milliseconds("IdleTimers"), AtMost(0.1));

}  // namespace
}  // namespace Game
