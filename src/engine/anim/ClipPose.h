#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Engine {

class AnimationClip;

/// Puts objects into the pose of a clip, and remembers how they stand without it, so that no play builds on what an
/// earlier one left. A value that somebody else has set meanwhile is the new ground. Whoever plays clips owns one.
class ClipPose {
public:
    void Show(SceneObject& root, const AnimationClip& clip, float seconds);
    /// Takes back all that clips have changed.
    void Undo();

private:
    template <class T>
    class Value {
    public:
        /// `change` makes the value to show from the one without a clip.
        template <class Change>
        T Changed(T current, Change change) {
            ground_ = Ground(current);
            return *(shown_ = change(ground_));
        }
        T Ground(T current) const { return shown_ == current ? ground_ : current; }

    private:
        T ground_{};
        std::optional<T> shown_;
    };
    struct Tinted {
        Ref<Renderer> renderer;
        Value<Color> color;
    };
    struct Moved {
        std::string path;
        Ref<SceneObject> object;
        Value<Vec3> position, angles, scale;
        std::vector<Tinted> looks;  ///< of the object and all below it
    };

    Moved& Find(SceneObject& root, const std::string& path);

    std::vector<Moved> moved_;
};

}  // namespace Engine
