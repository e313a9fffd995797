/*
 * Finds how opaque a stretched picture is at a point, by mapping the point through its cell to a
 * texel.
 */
#include "engine/render/Mask.h"

#include <algorithm>
#include <optional>

namespace Engine {
namespace {

/// The texture coordinate at a place between the first line and the last.
std::optional<float> ThroughCells(float at, const std::array<float, 4>& from, const std::array<float, 4>& to) {
    for (std::size_t i = 0; i < 3; ++i) {
        // The cells are half-open, so one without width never matches and the division is never by
        // zero.
        if (at >= from[i] && at < from[i + 1]) return Lerp(to[i], to[i + 1], (at - from[i]) / (from[i + 1] - from[i]));
    }
    return std::nullopt;
}

int TexelAt(float coordinate, int texels) {
    // A coordinate of exactly 1 would otherwise land one texel past the end.
    return std::clamp(static_cast<int>(coordinate * static_cast<float>(texels)), 0, texels - 1);
}

}  // namespace

float PictureGrid::AlphaAt(Vec2 point) const {
    const auto u = ThroughCells(point.x, xs, us), v = ThroughCells(point.y, ys, vs);
    if (!u || !v || (texture && texture->IsEmpty())) return 0;
    const Pixels* pixels = texture ? texture->ReadAndKeep() : nullptr;
    // With no pixels to ask, the whole box counts as opaque.
    if (!pixels) return 1;
    return pixels->At(TexelAt(*u, pixels->width), TexelAt(*v, pixels->height))[3] / 255.0f;
}

}  // namespace Engine
