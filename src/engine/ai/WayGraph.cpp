/*
 * Reads named ways between markers and turns them into a `WayNet` on demand. The plan holds marker
 * names only; places are looked up in each call of `Net`, so markers may move between calls.
 * Graphs enter a list for the run when they are created, and `Find` searches it by name.
 */
#include "engine/ai/WayGraph.h"

#include <algorithm>
#include <map>

#include "engine/base/PerRun.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
namespace {

struct Graphs {
    std::vector<Ref<WayGraph>> newestFirst;
};

}  // namespace

WayGraph::Authored WayGraph::Authored::Read(ComponentReader& reader) {
    Plan plan{.name = reader.RequiredText("name")};
    for (const DataNode& node : reader.Node().children) {
        ComponentReader line = reader.For(node);
        if (node.tag != "way") line.UnknownTag();
        line.Require("points");
        plan.ways.push_back({line.Words("points"), node.line});
    }
    return {std::make_shared<Plan>(std::move(plan))};
}

// Each name is looked up once, so ways that share a marker meet in one point: "A B C" and "D B"
// give four points and the links A-B, B-C and D-B.
WayNet WayGraph::Plan::Net(const std::function<std::optional<Vec2>(const std::string&)>& placeOf) const {
    WayNet net;
    std::map<std::string_view, int> indices;
    for (const Way& way : ways) {
        int before = -1;
        for (const std::string& marker : way.points) {
            const auto [entry, isNew] = indices.try_emplace(marker, -1);
            if (const auto place = isNew ? placeOf(marker) : std::nullopt) entry->second = net.AddPoint(*place);
            if (before >= 0 && entry->second >= 0) net.Link(before, entry->second);
            // An unknown marker leaves -1 here, which breaks the chain: its two neighbours are not
            // linked to each other.
            before = entry->second;
        }
    }
    return net;
}

Ref<WayGraph> WayGraph::Find(std::string_view name) {
    for (const Ref<WayGraph>& graph : PerRun<Graphs>().newestFirst) {
        // A newer graph that is not running is skipped, so an older one of that name can answer.
        if (graph && graph->IsRunning() && graph->plan_->name == name) return graph;
    }
    return {};
}

WayNet WayGraph::Net() const {
    return plan_->Net([this](const std::string& name) -> std::optional<Vec2> {
        const Ref<SceneObject> marker = Owner().Descendant(name);
        return marker ? std::optional(marker->Position().XY()) : std::nullopt;
    });
}

void WayGraph::OnCreated() {
    auto& graphs = PerRun<Graphs>().newestFirst;
    // Clears out entries that have become null, so the list does not keep growing.
    std::erase(graphs, nullptr);
    graphs.emplace(graphs.begin(), this);
}

}  // namespace Engine
