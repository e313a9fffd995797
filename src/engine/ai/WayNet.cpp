/*
 * Keeps points and links in two lists with the same indices and finds shortest ways with
 * Dijkstra's algorithm.
 */
#include "engine/ai/WayNet.h"

#include <algorithm>
#include <limits>
#include <queue>

namespace Engine {

int WayNet::AddPoint(Vec2 point) {
    points_.push_back(point);
    neighbours_.emplace_back();
    return static_cast<int>(points_.size()) - 1;
}

void WayNet::Link(int a, int b) {
    neighbours_[a].push_back(b);
    neighbours_[b].push_back(a);
}

// Needs at least one point, which `FindWay` checks first. Of equally near points the one added
// first wins.
int WayNet::Nearest(Vec2 place) const {
    const auto distance = [place](Vec2 point) { return (point - place).Length(); };
    return static_cast<int>(std::ranges::min_element(points_, {}, distance) - points_.begin());
}

std::optional<std::vector<Vec2>> WayNet::FindWay(Vec2 start, Vec2 end) const {
    if (points_.empty()) return std::nullopt;
    const int first = Nearest(start), last = Nearest(end);

    // Searching from the far end leaves each point knowing the next one on its way there.
    constexpr float Unreached = std::numeric_limits<float>::infinity();
    std::vector<float> left(points_.size(), Unreached);
    std::vector<int> next(points_.size(), -1);
    using Step = std::pair<float, int>;
    std::priority_queue<Step, std::vector<Step>, std::greater<>> open;
    open.emplace(left[last] = 0, last);
    // Once the first point is on top, no shorter way to it can turn up. If both ends share a
    // nearest point, the loop does not run at all.
    while (!open.empty() && open.top().second != first) {
        const int point = open.top().second;
        open.pop();
        for (const int neighbour : neighbours_[point]) {
            const float length = left[point] + (points_[neighbour] - points_[point]).Length();
            // Outdated queue entries do no harm: they count from the current `left[point]`, so
            // they improve nothing.
            if (!(length < left[neighbour])) continue;
            next[neighbour] = point;
            open.emplace(left[neighbour] = length, neighbour);
        }
    }
    if (left[first] == Unreached) return std::nullopt;

    std::vector<Vec2> way{start};
    // Ends after `last`, whose `next` stays -1. For (0,0), (3,0) and (3,4) linked in a row, the
    // first point has 7 left and the way runs through all three.
    for (int point = first; point >= 0; point = next[point]) way.push_back(points_[point]);
    way.push_back(end);
    return way;
}

}  // namespace Engine
