#pragma once

#include <memory>
#include <string>

#include "engine/anim/SkeletonPlayer.h"
#include "engine/ui/Widget.h"

namespace Engine::UI {

/// Shows a skeleton among the UI objects, one of its pixels to a UI pixel. The player goes with the loader, or when
/// another skeleton is set.
class SkeletonLoader final : public Widget {
public:
    /// The skeleton's root stands at `anchor`, counted from the top left corner of a frame of `size`; that frame is
    /// scaled to fit the loader. With the size (0, 0) the skeleton keeps its own size. None clears.
    void SetSkeleton(std::shared_ptr<const Skeleton> skeleton, Vec2 size = {}, Vec2 anchor = {});
    void Clear();

    /// Empty when it shows nothing.
    std::string SkeletonName() const;
    Ref<SkeletonPlayer> Player() const { return player_; }
    /// Tints this skeleton and those set later.
    Color GetColor() const { return color_; }
    void SetColor(Color color);

private:
    void OnResized() override;

    Ref<SkeletonPlayer> player_;
    Vec2 frame_, anchor_;
    Color color_;
};

}  // namespace Engine::UI
