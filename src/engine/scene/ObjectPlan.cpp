/*
 * Turns authored object data into a tree of plans, and builds live objects from such a tree.
 * Reading goes depth first: a nested object becomes a child plan, and another element is read as a
 * component of the object around it. A problem goes to the report and reading goes on. Building
 * leaves the plan as it is, so one plan can be built many times.
 */
#include "engine/scene/ObjectPlan.h"

namespace Engine {
namespace {

void ReadPart(ObjectPlan& plan, ComponentReader& reader) {
    const bool enabled = reader.Flag("enabled", true);
    const std::string& tag = reader.Tag();
    if (const auto read = ComponentKinds::Find(tag)) return plan.parts.push_back({read(reader), enabled});
    reader.PassUnknownKind();
}

ObjectPlan ReadPlan(const DataNode& node, DataReport& report, Reading reading, int layerAbove) {
    ObjectPlan plan;
    NodeReader reader(node, report);
    if (node.tag != "object") reader.UnknownTag();
    plan.name = reader.Text("name");
    plan.tag = reader.Text("tag");
    plan.position = reader.Vector3("position");
    // "angles" wins over "angle", which turns about z alone: an angle of 90 gives {0, 0, 90}.
    plan.angles = reader.Has("angles") ? reader.Vector3("angles") : Vec3{0, 0, reader.Number("angle")};
    plan.scale = reader.Vector3("scale", plan.scale);
    plan.active = reader.Flag("active", true);
    // Without a layer of its own an object takes the one above. Below an object on layer 10, a
    // child that says nothing gets 10; one that says 40 is reported and gets 10 too.
    plan.layer = reader.Integer("layer", layerAbove);
    if (plan.layer < 0 || plan.layer >= Layer::Count) {
        reader.Problem("engine layers run from 0 to 31");
        plan.layer = layerAbove;
    }

    for (const DataNode& child : node.children) {
        if (child.tag == "object") {
            plan.children.push_back(ReadPlan(child, report, reading, plan.layer));
        } else {
            ComponentReader part(child, report, reading);
            ReadPart(plan, part);
        }
    }
    return plan;
}

}  // namespace

ObjectPlan ObjectPlan::ReadObject(const DataNode& node, DataReport& report, Reading reading) {
    return ReadPlan(node, report, reading, Layer::Default);
}

ObjectPlan ObjectPlan::ReadScene(const DataNode& node, DataReport& report, Reading reading) {
    NodeReader reader(node, report);
    if (node.tag != "scene") reader.UnknownTag();
    ObjectPlan scene;
    for (const DataNode& child : node.children) scene.children.push_back(ReadObject(child, report, reading));
    return scene;
}

Ref<SceneObject> ObjectPlan::BuildAsleep(const Ref<SceneObject>& parent) const {
    const Ref<SceneObject> object = SceneObject::Create(name, parent);
    // This must come before the parts are attached: Attach settles a component at once, which on
    // an active object would run hooks while the family is half built.
    object->SetActive(false);
    object->SetTag(tag);
    object->SetEngineLayer(layer);
    object->SetLocalPosition(position);
    object->SetLocalAngles(angles);
    object->SetLocalScale(scale);
    for (const Part& part : parts) {
        Own<Component> component = part.make();
        if (!part.enabled) component->SetEnabled(false);
        object->Attach(std::move(component));
    }
    // A child gets its own flag while this object is still inactive, so it stays inactive in the
    // scene. The root's own flag is left to the caller.
    for (const ObjectPlan& child : children) child.BuildAsleep(object)->SetActive(child.active);
    return object;
}

}  // namespace Engine
