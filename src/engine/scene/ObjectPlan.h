#pragma once

#include <string>
#include <vector>

#include "engine/scene/ComponentKinds.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// An authored object with its components and children, read and ready to be copied. A template or a scene owns it.
struct ObjectPlan {
    struct Part {
        ComponentKinds::Maker make;
        bool enabled = true;
    };

    /// From an `<object>`; what is wrong goes to the report.
    static ObjectPlan ReadObject(const DataNode& node, DataReport& report, Reading reading);
    /// From a `<scene>`, whose objects become the children of an empty plan.
    static ObjectPlan ReadScene(const DataNode& node, DataReport& report, Reading reading);

    /// The whole copy, with its root still inactive so that no hook has run.
    Ref<SceneObject> BuildAsleep(const Ref<SceneObject>& parent) const;

    std::string name, tag;
    Vec3 position, angles, scale{1, 1, 1};
    int layer = Layer::Default;
    bool active = true;
    std::vector<Part> parts;
    std::vector<ObjectPlan> children;
};

}  // namespace Engine
