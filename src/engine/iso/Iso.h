#pragma once

#include "engine/base/Math.h"

/// Isometric space: on screen its x runs up to the right, its y up to the left and its z straight up. Its origin is
/// the world's.
namespace Engine::Iso {

inline constexpr float Across = 0.866f;

constexpr Vec2 ToWorld(Vec3 iso) {
    return {(iso.x - iso.y) * Across, (iso.x + iso.y) * 0.5f + iso.z};
}

/// The point of the ground that lies at this place of the world.
constexpr Vec3 FromWorld(Vec2 world) {
    const float sideways = world.x / (2 * Across);
    return {world.y + sideways, world.y - sideways, 0};
}

}  // namespace Engine::Iso
