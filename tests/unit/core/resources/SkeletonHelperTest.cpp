/*
 * Shows skeletons through the helper on a single loader and checks which player results and how
 * many resources stay in use. The content folder has to be set before the bundle manager starts,
 * and it is the built test content, not a folder written by the test.
 */
#include "core/resources/SkeletonHelper.h"

#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/anim/Skeleton.h"
#include "engine/io/Folders.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

class SkeletonHelperTest : public EngineTest {
protected:
    SkeletonHelperTest() {
        Folders::SetContent("build/test-content");
        AssetBundleManager::Instance().InitAssetBundleManager();
    }

    Ref<SkeletonPlayer> Show(const char* name, int track, const char* animation, const char* folder) {
        return SkeletonHelper::SetSkeletonAnimationToLoader3D(name, loader_, {}, {}, track, animation, true, folder);
    }

    Own<Engine::UI::SkeletonLoader> loader_ = MakeOwn<Engine::UI::SkeletonLoader>();
};

// Showing the same skeleton again returns the same player with its tracks reset: "wave" plays on
// track 0 and the earlier "blink" on track 1 is gone.
TEST_F(SkeletonHelperTest, TheSkeletonThatIsShownStartsAnewWithoutLoadingAndLeavesNothingInUse) {
    const auto player = Show("Puff", 1, "blink", "Assets/Res/Characters/");
    EXPECT_TRUE(player->GetSkeleton()->Sheet());

    EXPECT_EQ(Show("Puff", 0, "wave", "Assets/Res/Characters/"), player);
    EXPECT_EQ(player->Current(0)->Name(), "wave");
    EXPECT_FALSE(player->Current(1));
    EXPECT_EQ(ResourceManager::Instance().UseCount(), 1) << "its material";

    // The last use, that of the material, is expected back only after the loader is cleared and
    // the graveyard emptied.
    loader_->Clear();
    Graveyard::FreeMemory();
    EXPECT_EQ(ResourceManager::Instance().UseCount(), 0);
}

// An empty folder falls back to Assets/Res/UI/Res_StorySkeleton/. Three loads fail there, each
// leaving both messages, and the player still has a skeleton, though one without a sheet.
TEST_F(SkeletonHelperTest, AMissingSkeletonShowsNothing) {
    EXPECT_FALSE(Show("Nobody", 0, "idle", "")->GetSkeleton()->Sheet());
    EXPECT_EQ(TakeMessages("ResPath:Assets/Res/UI/Res_StorySkeleton/Nobody"), 3);
    EXPECT_EQ(TakeMessages("无法找到指定的资源"), 3);
}

}  // namespace
}  // namespace Game
