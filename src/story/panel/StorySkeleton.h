#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/ui/SkeletonLoader.h"

namespace Game {

/// Shows the skeletons of the stories' folder in a loader. Their pictures are large and seldom seen, so each is given
/// back when it is replaced or cleared, where `SkeletonHelper` alone would keep it for the run.
class StorySkeleton {
public:
    StorySkeleton() = default;
    explicit StorySkeleton(Ref<UI::SkeletonLoader> loader, Vec2 size = {}, Vec2 anchor = {})
        : loader_(std::move(loader)), size_(size), anchor_(anchor) {}

    /// The skeleton that is there already only begins the animation anew. None when it cannot be loaded.
    Ref<SkeletonPlay> Play(const std::string& skeletonName, std::string_view animation, bool loop);
    void Clear();

private:
    Ref<UI::SkeletonLoader> loader_;
    Vec2 size_, anchor_;
    std::shared_ptr<Skeleton> skeleton_;
};

}  // namespace Game
