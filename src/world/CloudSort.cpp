/*
 * Sorts the group's children once by local x, then y, then present sibling index, and turns each
 * one's rank into its new sibling index and name.
 */
#include "world/CloudSort.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace Game {

void CloudSort::OnCreated() {
    // The list is its own copy, so renumbering siblings below cannot disturb the walk.
    std::vector<Ref<SceneObject>> clouds = Owner().Children();
    std::ranges::sort(clouds, {}, [](const Ref<SceneObject>& cloud) {
        return std::tuple(cloud->LocalPosition().x, cloud->LocalPosition().y, cloud->SiblingIndex());
    });
    for (int index = 0; const Ref<SceneObject>& cloud : clouds) {
        cloud->SetLocalPosition(cloud->LocalPosition() * Vec3{1, 1, 0});
        cloud->SetSiblingIndex(index);
        cloud->SetName(std::to_string(index++));
    }
}

}  // namespace Game
