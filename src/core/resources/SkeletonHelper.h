#pragma once

#include <memory>
#include <string>

#include "core/Prelude.h"
#include "engine/ui/SkeletonLoader.h"

namespace Game {

/// Shows skeletons in the UI by folder and name.
class SkeletonHelper {
public:
    /// From the three assets of that name in `path`, which ends with "/". Their uses are given back when it no
    /// longer needs them. With one missing, the skeleton shows nothing.
    static std::shared_ptr<Skeleton> BuildSkeletonDataAsset(const std::string& path, const std::string& skeletonName);

    /// Plays an animation from the set-up pose. The skeleton is loaded, from the story skeletons' folder when `path` is
    /// empty, unless the loader shows it already. The size (0, 0) is the skeleton's own.
    static Ref<SkeletonPlayer> SetSkeletonAnimationToLoader3D(const std::string& skeletonName,
                                                              const Ref<Engine::UI::SkeletonLoader>& loader, Vec2 size,
                                                              Vec2 anchor, int trackIndex,
                                                              std::string_view animationName, bool loop,
                                                              const std::string& path = {});
};

}  // namespace Game
