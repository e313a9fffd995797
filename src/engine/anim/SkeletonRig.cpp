/*
 * Turns keyed motions into bone maps for a rig. `Apply` writes a motion's curves over a pose,
 * `BlendTowards` mixes two poses, and `BoneMaps` multiplies the result down the bone tree. Poses
 * match the rig by index alone, so their vectors must be as long as its own.
 */
#include "engine/anim/SkeletonRig.h"

#include <cmath>

#include "engine/base/Clock.h"

namespace Engine {

void SkeletonPose::BlendTowards(const SkeletonPose& other, float t) {
    for (std::size_t i = 0; i < bones.size(); ++i) {
        Bone& bone = bones[i];
        bone.position = Lerp(bone.position, other.bones[i].position, t);
        // From 350 to 10 the remainder of -340 is 20, so half way gives 360, not 180. The sum is
        // not wrapped.
        bone.angle += std::remainder(other.bones[i].angle - bone.angle, 360.0f) * t;  // the short way round
        bone.scale = Lerp(bone.scale, other.bones[i].scale, t);
    }
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i] = {Lerp(slots[i].color, other.slots[i].color, t), other.slots[i].attachment};
    }
}

int SkeletonMotion::FramesToAPose() const {
    // At 60 frames a second, a rate of 12 gives 5. A rate above the frame rate still gives 1.
    return rate > 0 ? std::max(1, static_cast<int>(std::lround(Clock::FramesPerSecond / rate))) : 1;
}

void SkeletonMotion::Apply(float time, const SkeletonPose& setUp, SkeletonPose& pose) const {
    // Counted from `setUp`, not from `pose`, so applying twice adds nothing up.
    for (const auto& [bone, curve] : moves) pose.bones[bone].position = setUp.bones[bone].position + curve.At(time);
    for (const auto& [bone, curve] : turns) pose.bones[bone].angle = setUp.bones[bone].angle + curve.At(time);
    for (const auto& [bone, curve] : scales) pose.bones[bone].scale = setUp.bones[bone].scale * curve.At(time);
    for (const auto& [slot, curve] : colors) pose.slots[slot].color = curve.At(time);
    for (const auto& [slot, curve] : swaps) {
        // Before its first key a slot keeps the attachment that the pose already has.
        if (time >= curve.keys.front().time) pose.slots[slot].attachment = curve.HeldAt(time);
    }
}

const SkeletonMotion* SkeletonRig::FindMotion(std::string_view name) const {
    const auto found = std::ranges::find(motions, name, &SkeletonMotion::name);
    return found == motions.end() ? nullptr : &*found;
}

int SkeletonRig::FindSkin(std::string_view name) const {
    const auto found = std::ranges::find(skins, name, &Skin::name);
    return found == skins.end() ? -1 : static_cast<int>(found - skins.begin());
}

std::vector<Affine> SkeletonRig::BoneMaps(const SkeletonPose& pose) const {
    std::vector<Affine> maps;
    maps.reserve(bones.size());
    for (std::size_t i = 0; i < bones.size(); ++i) {
        const Affine toParent = Affine::Placement(pose.bones[i].position, pose.bones[i].angle, pose.bones[i].scale);
        // The parent's map is already there, as parents come before their children.
        maps.push_back(bones[i].parent < 0 ? toParent : maps[bones[i].parent] * toParent);
    }
    return maps;
}

}  // namespace Engine
