#pragma once

#include "engine/tween/CurvePath.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

/// Tweens that belong to a UI object: they end with it, and `KillTweens(widget)` finds them. Each starts from the value
/// that the object has when the tween begins. A missing object gives a tween that never runs.
namespace Engine::UI {

Tween TweenX(const Ref<Widget>& widget, float to, double seconds);
Tween TweenY(const Ref<Widget>& widget, float to, double seconds);
Tween TweenPosition(const Ref<Widget>& widget, Vec2 to, double seconds);
Tween TweenSize(const Ref<Widget>& widget, Vec2 to, double seconds);
Tween TweenScale(const Ref<Widget>& widget, Vec2 to, double seconds);
Tween TweenRotation(const Ref<Widget>& widget, float to, double seconds);
Tween TweenAlpha(const Ref<Widget>& widget, float to, double seconds);
/// The path's points are positions in the parent's space.
Tween TweenAlong(const Ref<Widget>& widget, CurvePath path, double seconds);

}  // namespace Engine::UI
