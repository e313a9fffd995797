/*
 * Replaces an object's world z and keeps its x and y; a character's z follows from its iso
 * position, so (3, 4) gives about 84.95.
 */
#include "world/FacilityUtils.h"

#include "engine/iso/IsoObject.h"

namespace Game::FacilityUtils {

void SetPosZ(SceneObject& node, float posZ) {
    const Vec3 position = node.Position();
    node.SetPosition({position.x, position.y, posZ});
}

void SetRoleSimulateZ(SceneObject& role) {
    if (const auto iso = role.Find<IsoObject>()) {
        SetPosZ(role, CalculateSimulateZ(iso->Position().x, iso->Position().y, 0));
    }
}

}  // namespace Game::FacilityUtils
