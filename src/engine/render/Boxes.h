/*
 * Turns upright rectangles, held as a corner and a size, into edges, compares those and goes back
 * to a size where a rectangle is the result.
 */
#pragma once

#include <algorithm>
#include <array>

#include "engine/base/Math.h"

namespace Engine {

/// The upright box round a quad.
inline Rect BoxAround(const std::array<Vec2, 4>& c) {
    const float left = std::min(std::min(c[0].x, c[1].x), std::min(c[2].x, c[3].x));
    const float right = std::max(std::max(c[0].x, c[1].x), std::max(c[2].x, c[3].x));
    const float top = std::min(std::min(c[0].y, c[1].y), std::min(c[2].y, c[3].y));
    const float bottom = std::max(std::max(c[0].y, c[1].y), std::max(c[2].y, c[3].y));
    return {left, top, right - left, bottom - top};
}

inline Rect Intersect(const Rect& a, const Rect& b) {
    const float left = std::max(a.x, b.x), top = std::max(a.y, b.y);
    const float right = std::min(a.x + a.width, b.x + b.width), bottom = std::min(a.y + a.height, b.y + b.height);
    // Boxes that only touch share nothing: 0 to 10 and 10 to 20 give left = right = 10, hence an
    // empty rectangle.
    return right > left && bottom > top ? Rect{left, top, right - left, bottom - top} : Rect{};
}

inline Rect Unite(const Rect& a, const Rect& b) {
    // An empty rectangle still counts with its corner: {0, 0, 0, 0} and {5, 5, 1, 1} unite to {0,
    // 0, 6, 6}.
    const float left = std::min(a.x, b.x), top = std::min(a.y, b.y);
    return {left, top, std::max(a.x + a.width, b.x + b.width) - left, std::max(a.y + a.height, b.y + b.height) - top};
}

inline bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.x + b.width && a.x + a.width > b.x && a.y < b.y + b.height && a.y + a.height > b.y;
}

}  // namespace Engine
