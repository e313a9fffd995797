#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"

namespace Engine {

/// Way points in the plane and the links between them, which can be walked in both directions.
class WayNet {
public:
    /// Answers the point's index.
    int AddPoint(Vec2 point);
    void Link(int a, int b);

    /// The start, the shortest way from the point nearest to it to the one nearest to the end, and the end. None when
    /// no links join those two.
    std::optional<std::vector<Vec2>> FindWay(Vec2 start, Vec2 end) const;

private:
    int Nearest(Vec2 place) const;

    std::vector<Vec2> points_;
    std::vector<std::vector<int>> neighbours_;
};

}  // namespace Engine
