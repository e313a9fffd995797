#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/base/Math.h"

namespace Engine {

/// One walk along a way, among others. The walker keeps to the right, so those who meet pass each other; it steps aside
/// for whoever is in its way all the same, and waits where there is no room. Whoever moves it asks once a frame.
class Walk {
public:
    struct Other {
        Vec2 place, velocity;  ///< in units a second
    };

    /// How far from the middle of its way a walker may step.
    static constexpr float Breadth = 0.95f;

    Walk() = default;
    /// The way begins where the walker stands. Nobody steps aside into a wall.
    Walk(const std::vector<Vec2>& way, float speed, std::vector<Rect> walls = {});
    /// Straight from point to point, whoever is there.
    static Walk Flight(const std::vector<Vec2>& way);

    /// Where to head in this frame, which is the end itself once nothing else lies before it. None: the walker waits.
    std::optional<Vec2> Next(Vec2 place, std::span<const Other> others);
    bool IsOnLastLeg() const { return next_ + 1 >= line_.size(); }

private:
    bool HasPassedNext(Vec2 place) const;
    bool IsFree(Vec2 place, Vec2 direction, std::span<const Other> others) const;
    float OffMiddle(Vec2 place) const;

    std::vector<Vec2> middle_, line_;  // the way, and where the walker goes on it
    std::vector<Rect> walls_;
    std::size_t next_ = 1;
    float speed_ = 0;
    Vec2 detour_;  // a direction; none while it waits
    int heldFrames_ = 0;
};

}  // namespace Engine
