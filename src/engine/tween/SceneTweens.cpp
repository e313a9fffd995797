/*
 * Builds tweens for a scene object's position, rotation and scale, and for a renderer's colour,
 * alpha and effects. The placement properties are kept as pairs of accessors, which one of two
 * helpers turns into the getter and setter for `TweenValue`: one moves the whole value, the other
 * a single axis. The start value is read when the tween begins, not when it is made. A missing
 * object gives a null pointer that is never followed, because its target has already ended.
 */
#include "engine/tween/SceneTweens.h"

#include "engine/scene/Renderer.h"

namespace Engine {
namespace {

/// A value of an object, by its two accessors.
template <class T, class Value>
struct Property {
    Value (T::*get)() const;
    void (T::*set)(Value);
};
using Placement = Property<SceneObject, Vec3>;

// Indexed by `TweenSpace`, so the entries must stay in the order World, Local.
constexpr Placement Positions[] = {{&SceneObject::Position, &SceneObject::SetPosition},
                                   {&SceneObject::LocalPosition, &SceneObject::SetLocalPosition}};
constexpr Placement Rotations[] = {{&SceneObject::Angles, &SceneObject::SetAngles},
                                   {&SceneObject::LocalAngles, &SceneObject::SetLocalAngles}};
constexpr Placement Scale{&SceneObject::LocalScale, &SceneObject::SetLocalScale};

// A track runs only while its target is alive, so it may keep the plain pointer.
template <class T, class Value>
Tween TweenWhole(TweenTarget target, T* object, Property<T, Value> property, Value to, double seconds) {
    return TweenValue(
        std::move(target), [=] { return (object->*property.get)(); },
        [=](Value value) { (object->*property.set)(value); }, to, seconds);
}

Tween TweenAxis(SceneObject* object, Placement property, Axis axis, float to, double seconds) {
    // In the order of `Axis`, whose value is the index.
    constexpr float Vec3::* Parts[] = {&Vec3::x, &Vec3::y, &Vec3::z};
    const auto part = Parts[static_cast<int>(axis)];
    const auto set = [=](float value) {
        // The vector is read afresh at each write, so the other two axes keep whatever was last
        // set. Tweens of x and y can therefore run side by side: with y at 3, writing 5 to x sets
        // {5, 3, z}.
        Vec3 whole = (object->*property.get)();
        whole.*part = value;
        (object->*property.set)(whole);
    };
    return TweenValue(PlacementOf(object), [=] { return (object->*property.get)().*part; }, set, to, seconds);
}

}  // namespace

TweenTarget PlacementOf(const Ref<SceneObject>& object) {
    return {object, TweenTarget::Aspect::Placement};
}

Tween TweenPosition(const Ref<SceneObject>& object, Vec3 to, double seconds, TweenSpace space) {
    return TweenWhole(PlacementOf(object), object.Get(), Positions[static_cast<int>(space)], to, seconds);
}

Tween TweenPosition(const Ref<SceneObject>& object, Axis axis, float to, double seconds, TweenSpace space) {
    return TweenAxis(object.Get(), Positions[static_cast<int>(space)], axis, to, seconds);
}

Tween TweenScale(const Ref<SceneObject>& object, Vec3 to, double seconds) {
    return TweenWhole(PlacementOf(object), object.Get(), Scale, to, seconds);
}

Tween TweenScale(const Ref<SceneObject>& object, Axis axis, float to, double seconds) {
    return TweenAxis(object.Get(), Scale, axis, to, seconds);
}

Tween TweenRotation(const Ref<SceneObject>& object, Vec3 to, double seconds, TweenSpace space) {
    return TweenWhole(PlacementOf(object), object.Get(), Rotations[static_cast<int>(space)], to, seconds);
}

Tween TweenColor(const Ref<Renderer>& renderer, Color to, double seconds) {
    return TweenWhole(renderer, renderer.Get(), {&Renderer::GetColor, &Renderer::SetColor}, to, seconds);
}

Tween TweenAlpha(const Ref<Renderer>& renderer, float to, double seconds) {
    return TweenWhole(renderer, renderer.Get(), {&Renderer::Alpha, &Renderer::SetAlpha}, to, seconds);
}

Tween TweenEffect(const Ref<Renderer>& renderer, std::string_view effect, float to, double seconds) {
    // Both lambdas own a copy of the name, since the tween outlives this call and the view may
    // not. Unlike the tweens above, they hold the `Ref` itself in place of a plain pointer.
    return TweenValue(
        renderer, [renderer, name = std::string(effect)] { return renderer->Effect(name); },
        [renderer, name = std::string(effect)](float value) { renderer->SetEffect(name, value); }, to, seconds);
}

}  // namespace Engine
