#pragma once

#include "core/Prelude.h"
#include "engine/scene/SceneObject.h"

/// The depth rule of the home world, by which facilities and characters stand in front of one another.
namespace Game::FacilityUtils {

/// The world z of an iso point: the farther along the diagonal, the farther from the camera.
constexpr float CalculateSimulateZ(float isoX, float isoY, float offsetZ) {
    constexpr float Cos45 = 0.70710678f, OriginZ = 80;
    return (isoX + isoY) * Cos45 + OriginZ + offsetZ;
}

void SetPosZ(SceneObject& node, float posZ);
/// Gives a character the depth of the place at which its `IsoObject` stands.
void SetRoleSimulateZ(SceneObject& role);

}  // namespace Game::FacilityUtils
