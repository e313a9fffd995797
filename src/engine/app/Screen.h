#pragma once

#include "engine/base/HandlerList.h"
#include "engine/base/Math.h"

/// The size of the picture in window pixels; that of the design until a window or a test says otherwise.
namespace Engine::Screen {

inline constexpr Vec2 DesignSize{1920, 1080};

Vec2 Size();
/// What no notch or system bar covers, in screen space: from the bottom left, y up.
Rect SafeArea();
/// Window pixels to a design pixel: the largest factor at which the whole design fits.
float DesignScale();

/// From screen space (bottom left, y up) to global space (top left, y down), and back.
Vec2 FlipY(Vec2 point);

/// Hears between two frames, after the size or the safe area has changed.
HandlerList<>& OnResize();

/// For the window and for tests. The first makes the whole picture safe.
void SetSize(Vec2 size);
void SetSize(Vec2 size, const Rect& safeArea);

}  // namespace Engine::Screen
