/*
 * Answers a request for a way one frame later, through a coroutine that asks the named graph for a
 * fresh net. The delegate gets either points or an error.
 */
#include "engine/ai/Seeker.h"

#include <fmt/core.h>

#include "engine/ai/WayGraph.h"

namespace Engine {

void Seeker::Request(Vec2 start, Vec2 end, Delegate<Path> answer) {
    // Stops the search before, so one seeker has one answer pending at most.
    Cancel();
    request_ = StartTask(this, Search(start, end, std::move(answer)));
}

// The parameters are values because the coroutine outlives the call.
Task Seeker::Search(Vec2 start, Vec2 end, Delegate<Path> answer) {
    co_await NextFrame();
    Path path;
    if (const Ref<WayGraph> graph = WayGraph::Find(graph_); !graph) {
        path.error = fmt::format("There is no graph \"{}\"", graph_);
    } else if (auto way = graph->Net().FindWay(start, end)) {
        path.points = *std::move(way);
    } else {
        path.error = fmt::format("There is no way on the graph \"{}\"", graph_);
    }
    answer(path);
}

}  // namespace Engine
