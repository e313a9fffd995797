/*
 * Loads a story skeleton by name into the loader and plays an animation on it, holding one
 * resource at a time.
 */
#include "story/panel/StorySkeleton.h"

#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"
#include "engine/anim/Skeleton.h"

namespace Game {

Ref<SkeletonPlay> StorySkeleton::Play(const std::string& skeletonName, std::string_view animation, bool loop) {
    if (!loader_) return {};
    // Only another name causes a load; the same name skips to the reset below, which restarts the
    // player.
    if (loader_->SkeletonName() != skeletonName) {
        Clear();
        skeleton_ = ResourceManager::Instance().LoadResource<Skeleton>(SysPathDefine::STORY_SKELETON_RES_PATH +
                                                                       skeletonName + ".skel");
        loader_->SetSkeleton(skeleton_, size_, anchor_);
    }
    const Ref<SkeletonPlayer> player = loader_->Player();
    if (!player) return {};
    player->Reset();
    return player->Play(0, animation, loop);
}

void StorySkeleton::Clear() {
    if (loader_) loader_->Clear();
    // The loader lets go first, then the resource is released. `std::exchange` empties the member,
    // so a second `Clear` releases nothing.
    if (skeleton_) ResourceManager::Instance().ReleaseResource(std::exchange(skeleton_, {}), /*bDestroy=*/true);
}

}  // namespace Game
