#pragma once

#include <string>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Math.h"
#include "engine/base/Task.h"
#include "engine/scene/Component.h"

namespace Engine {

/// `<seeker>`: finds ways for its object on the `WayGraph` of one name.
class Seeker final : public Component {
public:
    struct Path {
        std::vector<Vec2> points;  ///< in the world: the start, the way points, the end
        std::string error;         ///< why there are none
    };

    void LimitTo(std::string graph) { graph_ = std::move(graph); }
    /// Answers in the next frame, unless another request or `Cancel` comes first.
    void Request(Vec2 start, Vec2 end, Delegate<Path> answer);
    void Cancel() { request_.Stop(); }

private:
    Task Search(Vec2 start, Vec2 end, Delegate<Path> answer);

    std::string graph_;
    TaskHandle request_;
};

}  // namespace Engine
