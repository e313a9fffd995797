#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace Engine {

/// A box in isometric space by which its object can be picked, while the object is active and the box enabled. Its
/// centre is the position of the object's `IsoObject` plus the offset; without one it is never hit.
class IsoBox final : public Component {
public:
    IsoBox(Vec3 size, Vec3 offset) : size_(size), offset_(offset) {}

    Vec3 Size() const { return size_; }
    Vec3 Offset() const { return offset_; }
    /// Whether its outline on screen holds a point of the world.
    bool Covers(Vec2 world) const;

private:
    Vec3 size_, offset_;
};

namespace Picking {

/// The object whose iso box covers a point: of several the one with the smallest world z, then the later in the scene.
/// Objects on `Layer::Unpicked` are passed over.
Ref<SceneObject> IsoAt(Vec2 world);

}  // namespace Picking

}  // namespace Engine
