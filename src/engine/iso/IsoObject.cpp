#include "engine/iso/IsoObject.h"

#include "engine/iso/Iso.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
namespace {

// A track runs only while its target is alive, so it may keep the plain pointer.
Tween TweenPart(IsoObject* object, float Vec3::* part, float to, double seconds) {
    const auto set = [=](float value) {
        Vec3 position = object->Position();
        position.*part = value;
        object->SetPosition(position);
    };
    return TweenValue(object, [=] { return object->Position().*part; }, set, to, seconds);
}

}  // namespace

IsoObject::Authored IsoObject::Authored::Read(ComponentReader& reader) {
    return {reader.Vector3("size"), reader.Has("position") ? std::optional(reader.Vector3("position")) : std::nullopt};
}

void IsoObject::OnCreated() {
    if (start_) SetPosition(*start_);
}

void IsoObject::SetPosition(Vec3 position) {
    position_ = position;
    const Vec2 world = Iso::ToWorld(position);
    Owner().SetPosition({world.x, world.y, Owner().Position().z});
}

Tween TweenIsoX(const Ref<IsoObject>& object, float to, double seconds) {
    return TweenPart(object.Get(), &Vec3::x, to, seconds);
}

Tween TweenIsoY(const Ref<IsoObject>& object, float to, double seconds) {
    return TweenPart(object.Get(), &Vec3::y, to, seconds);
}

}  // namespace Engine
