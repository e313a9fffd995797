#include "match/LevelScope.h"

#include <vector>

namespace Game::LevelScope {
namespace {

struct Level {
    Scope scope;
    std::vector<Own<Object>> states;

    void OnRunEnding() {
        scope.End();
        std::exchange(states, {});
    }
};

Task Timer(double seconds, Delegate<> action) {
    co_await Seconds{seconds};
    action();
}

}  // namespace

void Begin() {
    Level& level = PerRun<Level>();
    level.OnRunEnding();
    level.scope.Begin();
}

void End() {
    Level& level = PerRun<Level>();
    level.scope.End();
    for (std::size_t i = 0; i < level.states.size(); ++i) level.states[i]->OwnScope().End();
}

Scope& Get() {
    return PerRun<Level>().scope;
}

TaskHandle Start(Task task) {
    return StartTask(Get(), std::move(task));
}

TaskHandle After(double seconds, Delegate<> action) {
    return Start(Timer(seconds, std::move(action)));
}

void Adopt(Own<Object> state) {
    PerRun<Level>().states.push_back(std::move(state));
}

}  // namespace Game::LevelScope
