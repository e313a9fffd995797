#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/Curve.h"

namespace Engine {

struct DataNode;
struct DataReport;

/// How every bone and slot stands at one moment. Skeleton pixels, y up, degrees counter-clockwise.
struct SkeletonPose {
    struct Bone {
        Vec2 position;  ///< in its parent's space
        float angle = 0;
        Vec2 scale{1, 1};
    };
    struct Slot {
        Color color;
        int attachment = -1;  ///< none
    };

    /// Moves the share `t` of the way towards another pose of the same rig. Attachments can't blend: they are the
    /// other's at once.
    void BlendTowards(const SkeletonPose& other, float t);

    std::vector<Bone> bones;
    std::vector<Slot> slots;
};

/// One animation. Its bone keys count from the set-up pose: moves and turns are added to it, scales multiply it.
struct SkeletonMotion {
    template <class T>
    struct Channel {
        int target = 0;  ///< a bone or a slot
        Curve<T> curve;
    };

    /// By its rate.
    int FramesToAPose() const;
    /// Changes only what it has keys for.
    void Apply(float time, const SkeletonPose& setUp, SkeletonPose& pose) const;

    std::string name;
    float length = 0;
    float rate = 0;  ///< poses a second; 0 for a new one in each frame
    std::vector<Channel<Vec2>> moves, scales;
    std::vector<Channel<float>> turns;
    std::vector<Channel<Color>> colors;
    std::vector<Channel<int>> swaps;
};

/// The bones, slots and animations of a ".skel" file, without its pictures. A `Skeleton` owns it.
struct SkeletonRig {
    struct Bone {
        std::string name;
        int parent = -1;  ///< always comes before its children
    };
    /// A part of the sheet as a slot shows it.
    struct Attachment {
        std::string name;
        std::string part;
        Affine toBone;
        int line = 0;
    };
    struct Slot {
        std::string name;
        int bone = 0;
        std::vector<Attachment> attachments;
    };

    /// Other pictures for some of the attachments: the parts of its sheets, by their names.
    struct Skin {
        std::string name;
        std::vector<std::string> sheets;  ///< as written; of two with one part the first counts
        int line = 0;
    };

    /// What is wrong goes to the report; the rig is then safe to use but incomplete.
    static SkeletonRig Read(const DataNode& node, DataReport& report);

    const SkeletonMotion* FindMotion(std::string_view name) const;
    /// Its place in `skins`; -1 for a missing one.
    int FindSkin(std::string_view name) const;
    /// From each bone's space to the skeleton's.
    std::vector<Affine> BoneMaps(const SkeletonPose& pose) const;

    std::vector<Bone> bones;  ///< the first is "root"
    std::vector<Slot> slots;  ///< back to front
    std::vector<Skin> skins;  ///< the first is "default", with the skeleton's own sheets
    SkeletonPose setUp;
    std::vector<SkeletonMotion> motions;
};

}  // namespace Engine
