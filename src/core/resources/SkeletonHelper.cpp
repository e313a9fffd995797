/*
 * Puts a named skeleton on a UI loader and plays an animation on it.
 * `SetSkeletonAnimationToLoader3D` decides whether the loader's skeleton can stay, and otherwise
 * has `BuildSkeletonDataAsset` assemble a new one from borrowed assets. Either way the animation
 * starts on the player that the loader then holds.
 */
#include "core/resources/SkeletonHelper.h"

#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"
#include "engine/anim/Skeleton.h"

namespace Game {

std::shared_ptr<Skeleton> SkeletonHelper::BuildSkeletonDataAsset(const std::string& path,
                                                                 const std::string& skeletonName) {
    ResourceManager& resources = ResourceManager::Instance();
    // Folder and name are joined as they are: "a/b/" and "cat" give "a/b/cat", to which each asset
    // adds its own ending.
    const std::string stem = path + skeletonName;
    const auto atlas = resources.BorrowResource<BytesAsset>(stem + Skeleton::AtlasEnding);
    const auto material = resources.BorrowResource<Material>(stem + Skeleton::MaterialEnding);
    const auto rig = resources.BorrowResource<BytesAsset>(stem + Skeleton::RigEnding);
    return Skeleton::Build(skeletonName, atlas, material, rig);
}

Ref<SkeletonPlayer> SkeletonHelper::SetSkeletonAnimationToLoader3D(const std::string& skeletonName,
                                                                   const Ref<Engine::UI::SkeletonLoader>& loader,
                                                                   Vec2 size, Vec2 anchor, int trackIndex,
                                                                   std::string_view animationName, bool loop,
                                                                   const std::string& path) {
    if (!loader) return {};
    // Only the name is compared. If it matches, `path`, `size` and `anchor` have no effect.
    if (loader->Player() && loader->SkeletonName() == skeletonName) {
        loader->Player()->Reset();
    } else {
        const std::string folder = path.empty() ? SysPathDefine::STORY_SKELETON_RES_PATH : path;
        loader->SetSkeleton(BuildSkeletonDataAsset(folder, skeletonName), size, anchor);
    }
    // Fetched only now, since `SetSkeleton` may have changed the player. It can be null, and the
    // caller then gets null too.
    const Ref<SkeletonPlayer> player = loader->Player();
    if (player) player->Play(trackIndex, animationName, loop);
    return player;
}

}  // namespace Game
