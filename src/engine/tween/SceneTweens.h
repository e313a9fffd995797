#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

/// Tweens of scene objects. Those of position, scale and rotation belong to the object's placement, the others to the
/// renderer. For a missing object the tween is over at once.
namespace Engine {

enum class TweenSpace { World, Local };
enum class Axis { X, Y, Z };

/// For `KillTweens` and `CompleteTweens`.
TweenTarget PlacementOf(const Ref<SceneObject>& object);

Tween TweenPosition(const Ref<SceneObject>& object, Vec3 to, double seconds, TweenSpace space = TweenSpace::World);
Tween TweenPosition(const Ref<SceneObject>& object, Axis axis, float to, double seconds,
                    TweenSpace space = TweenSpace::World);
Tween TweenScale(const Ref<SceneObject>& object, Vec3 to, double seconds);
Tween TweenScale(const Ref<SceneObject>& object, Axis axis, float to, double seconds);
/// Each angle runs straight from what it reads to `to`, so 0 to 720 turns twice.
Tween TweenRotation(const Ref<SceneObject>& object, Vec3 to, double seconds, TweenSpace space = TweenSpace::Local);

Tween TweenColor(const Ref<Renderer>& renderer, Color to, double seconds);
Tween TweenAlpha(const Ref<Renderer>& renderer, float to, double seconds);
/// One of the `MaterialEffect`s.
Tween TweenEffect(const Ref<Renderer>& renderer, std::string_view effect, float to, double seconds);

}  // namespace Engine
