#pragma once

#include <vector>

#include "engine/tween/SceneTweens.h"

/// Tweens that take a scene object along a way of their own. Both belong to the object's placement.
namespace Engine {

struct Shake {
    float strength = 1;     ///< of the first swing, in the parent's units
    int vibrato = 10;       ///< swings a second
    float randomness = 90;  ///< the largest deviation from swinging straight back, in degrees
};

/// Swings in x and y round the place where it begins, ever less, and ends exactly there.
Tween TweenShake(const Ref<SceneObject>& object, const Shake& shake, double seconds);

enum class PathShape { Straight, CatmullRom };

struct PathStyle {
    PathShape shape = PathShape::Straight;
    int resolution = 10;  ///< steps to a stretch of the curve
    /// The object's right side points along the way; flying left it is mirrored, so it is never upside down.
    bool turnsAlong = false;
    float lookAhead = 0;  ///< the share of the path by which it turns early
    TweenSpace space = TweenSpace::World;
};

/// From where the object is through all the points, at constant speed before easing.
Tween TweenPath(const Ref<SceneObject>& object, std::vector<Vec3> points, double seconds, const PathStyle& style = {});

}  // namespace Engine
