/*
 * Creates a scene object with a skeleton player under the widget's node and fits it into the
 * widget's box. A new skeleton replaces the old player, then goes through the same fitting step as
 * a resize. The colour is kept here as well as on the player, so the next player gets it too.
 */
#include "engine/ui/SkeletonLoader.h"

#include <algorithm>

#include "engine/anim/Skeleton.h"

namespace Engine::UI {

void SkeletonLoader::SetSkeleton(std::shared_ptr<const Skeleton> skeleton, Vec2 size, Vec2 anchor) {
    Clear();
    if (!skeleton || !Node()) return;
    frame_ = size;
    anchor_ = anchor;
    player_ = SceneObject::Create(skeleton->Name(), Node())->Add<SkeletonPlayer>();
    player_->SetSkeleton(std::move(skeleton));
    player_->SetColor(color_);
    OnResized();
}

void SkeletonLoader::SetColor(Color color) {
    color_ = color;
    if (player_) player_->SetColor(color);
}

void SkeletonLoader::Clear() {
    if (!player_) return;
    player_->SetSkeleton(nullptr);  // a destroyed player is freed only after the frame's unused assets
    player_->Owner().DestroyNow();
}

std::string SkeletonLoader::SkeletonName() const {
    return player_ && player_->GetSkeleton() ? player_->GetSkeleton()->Name() : std::string();
}

void SkeletonLoader::OnResized() {
    if (!player_) return;
    const bool fits = frame_.x > 0 && frame_.y > 0 && Width() > 0 && Height() > 0;
    const float scale = fits ? std::min(Width() / frame_.x, Height() / frame_.y) : 1;
    // A 100 by 200 frame in a 300 by 300 loader gets the scale min(3, 1.5) = 1.5 and covers 150 by
    // 300, so 75 stay free on either side. The y is negated below because the anchor counts
    // downwards.
    const Vec2 root = (fits ? (Size() - frame_ * scale) / 2 : Vec2()) + anchor_ * scale;
    player_->Owner().SetLocalPosition({root.x, -root.y, 0});
    player_->Owner().SetLocalScale(Vec3{1, 1, 1} * (scale * PixelsPerUnit));
}

}  // namespace Engine::UI
