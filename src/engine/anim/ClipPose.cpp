/*
 * Lays a clip's offsets, factors and tints over the values objects already have, and can take them
 * off again. Show looks each part's object up through Find, which fills moved_, and passes every
 * value through Changed; Undo walks the same entries and restores their grounds.
 */
#include "engine/anim/ClipPose.h"

#include "engine/anim/AnimationClip.h"
#include "engine/scene/Renderer.h"

namespace Engine {

ClipPose::Moved& ClipPose::Find(SceneObject& root, const std::string& path) {
    if (const auto known = std::ranges::find(moved_, path, &Moved::path); known != moved_.end()) return *known;
    const Ref<SceneObject> object = path.empty() ? &root : root.Child(path);
    // An object that was not found is remembered as well, so it is not searched for again until
    // Undo. The reference returned holds only until the next entry is added, which may move the
    // vector.
    Moved& moved = moved_.emplace_back(path, object);
    if (object) {
        for (const auto& renderer : object->FindAllBelow<Renderer>()) moved.looks.emplace_back(renderer);
    }
    return moved;
}

void ClipPose::Show(SceneObject& root, const AnimationClip& clip, float seconds) {
    for (const AnimationClip::Part& part : clip.Parts()) {
        Moved& moved = Find(root, part.object);
        SceneObject* object = moved.object.Get();
        if (!object) continue;

        const Vec2 move = part.move.At(seconds), scale = part.scale.At(seconds, {1, 1});
        const Vec3 turn{0, 0, part.turn.At(seconds)};
        const Color color = part.color.At(seconds) * Color().WithAlpha(part.alpha.At(seconds, 1));
        // With a ground of 10, an offset of 2 shows 12; an offset of 3 next shows 13, not 15,
        // because 12 is recognised as the clip's own value. Had other code set 20 in between, the
        // result would be 23.
        object->SetLocalPosition(
            moved.position.Changed(object->LocalPosition(), [&](Vec3 at) { return at + Vec3{move.x, move.y, 0}; }));
        object->SetLocalAngles(moved.angles.Changed(object->LocalAngles(), [&](Vec3 angles) { return angles + turn; }));
        object->SetLocalScale(
            moved.scale.Changed(object->LocalScale(), [&](Vec3 size) { return size * Vec3{scale.x, scale.y, 1}; }));
        if (part.color.IsEmpty() && part.alpha.IsEmpty()) continue;
        for (auto& [renderer, tint] : moved.looks) {
            if (renderer)
                renderer->SetColor(tint.Changed(renderer->GetColor(), [&](Color own) { return own * color; }));
        }
    }
}

void ClipPose::Undo() {
    // Empties the list first, so a second Undo does nothing and the next Show looks its objects up
    // anew.
    for (const Moved& moved : std::exchange(moved_, {})) {
        if (SceneObject* object = moved.object.Get()) {
            object->SetLocalPosition(moved.position.Ground(object->LocalPosition()));
            object->SetLocalAngles(moved.angles.Ground(object->LocalAngles()));
            object->SetLocalScale(moved.scale.Ground(object->LocalScale()));
        }
        for (const auto& [renderer, tint] : moved.looks) {
            // A tint that was never shown has no shown_, so Ground hands back the current colour
            // unchanged.
            if (renderer) renderer->SetColor(tint.Ground(renderer->GetColor()));
        }
    }
}

}  // namespace Engine
