#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"

namespace Engine {

struct PathPoint {
    Vec2 position;
    /// Bends the stretch from this point to the next into a quadratic curve.
    std::optional<Vec2> control;
};

/// A way through points of the plane that is walked by length, so a stretch without length takes no time.
class CurvePath {
public:
    explicit CurvePath(const std::vector<PathPoint>& points);

    /// 0 is the first point and 1 exactly the last; beyond them it stays there.
    Vec2 At(float progress) const;

private:
    struct Mark {
        Vec2 position;
        float distance = 0;
    };
    std::vector<Mark> marks_;
};

}  // namespace Engine
