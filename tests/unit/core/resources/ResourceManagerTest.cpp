/*
 * Exercises the two resource managers together: assets are loaded by path, counted by use, kept in
 * a cache and given back, while the bundles behind them open and close with those counts. Direct
 * loads answer in the call, whereas asynchronous requests wait in queues that advance as frames
 * are run. A use belongs to the manager and not to the returned pointer, so dropping the pointer
 * gives nothing back and ReleaseResource has to be called. Expected error messages are taken out
 * by their text and counted.
 */
#include <gmock/gmock.h>

#include <thread>

#include "core/resources/AssetBase.h"
#include "core/resources/CRC32.h"
#include "core/resources/SpriteHelp.h"
#include "engine/anim/AnimationClip.h"
#include "engine/app/Frame.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "unit/core/resources/ResourceFixture.h"

namespace Game {
namespace {

using testing::ElementsAre;

// Checked at compile time, so a changed hash stops the build before any lookup can miss.
// 0x0376E6E7 is 58124007 in decimal, the number reported below for the unknown path "123456789".
static_assert(CRC32::GetCRC32("") == 0xFFFFFFFF && CRC32::GetCRC32("123456789") == 0x0376E6E7);

class ResourceManagerTest : public ResourceFixture {
protected:
    using ResourceFixture::ResourceFixture;

    // Queues a sprite request whose answer is noted as the asset's name, "0" for Assets/Art/0.png,
    // or as "none" when the load failed. The note is bound to scope_.
    void Request(int number, AsyncPriority priority = AsyncPriority::HIGHT) {
        const auto note = [this](const std::shared_ptr<Asset>& asset) {
            answers_.push_back(asset ? asset->Name() : "none");
        };
        resources_.LoadAssetItemAsync(Art(number), priority, Bind(scope_, note), AssetType::Of<Sprite>());
    }

    // Kept in the order of arrival, which the tests on priorities and failures compare.
    std::vector<std::string> answers_;
};

using BackgroundLoadTest = EngineTest;

// The cast yields null for an asset of another type, so the assertion on clip fails both when no
// answer came within three frames and when the wrong type was loaded.
TEST_F(BackgroundLoadTest, LoadsWhateverTypeItIsAskedFor) {
    constexpr const char* Path = "Assets/Anim/Shake.anim";
    TestAssets::WriteContent(DataFolder(), {TestAssets::XmlEntry(Path, AnimationClip::Kind, "<clip length='2'/>")});
    AssetBundleManager::Instance().InitAssetBundleManager();
    Object host;
    ResourceManager::Instance().InitLoadResourceAsync(&host);
    std::shared_ptr<AnimationClip> clip;
    const auto take = [&](const std::shared_ptr<Asset>& asset) {
        clip = std::dynamic_pointer_cast<AnimationClip>(asset);
    };
    ResourceManager::Instance().LoadAssetItemAsync(Path, AsyncPriority::HIGHT, Bind(scope_, take),
                                                   AssetType::Of<AnimationClip>());
    RunFrames(3);
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->Length(), 2);
}

// A bundle is counted once for each cached asset that needs it, not once for each load. Ball is
// loaded twice and Kite once, yet "toys" stands at 2, and "art" also at 2 because both templates
// link to it.
TEST_F(ResourceManagerTest, BundlesCloseWithTheLastAssetThatNeedsThem) {
    const auto ball = resources_.LoadResource<Template>(Ball), kite = resources_.LoadResource<Template>(Kite);
    EXPECT_EQ(resources_.LoadResource<Template>(Ball), ball);
    EXPECT_EQ(bundles_.RefCountOf("toys"), 2);
    EXPECT_EQ(bundles_.RefCountOf("art"), 2);

    resources_.ReleaseResource(kite, true);
    resources_.ReleaseResource(ball, true);
    // Kite gave up its hold on "art" with its only use. Ball went from two uses to one and so
    // keeps its hold until the next release.
    EXPECT_EQ(bundles_.RefCountOf("art"), 1);
    resources_.ReleaseResource(ball, true);
    EXPECT_EQ(bundles_.RefCountOf("art") + bundles_.RefCountOf("toys"), 0);
    EXPECT_TRUE(ball->IsEmptied());

    // This load builds a new object for the same path. Giving back the emptied old one must be
    // refused, or it would take away the use that belongs to the new one.
    EXPECT_FALSE(resources_.LoadResource<Template>(Ball)->IsEmptied());
    EXPECT_FALSE(resources_.ReleaseResource(ball, true));
    EXPECT_EQ(TakeMessages("字典中不存在该资源！资源名称:Ball"), 1);
    EXPECT_EQ(resources_.UsedCountOf(Ball), 1);
}

// Covers an empty path, an unknown path and an asset of the wrong type. Afterwards no bundle may
// stay open on behalf of a load that gave nothing.
TEST_F(ResourceManagerTest, AFailedLoadKeepsNothing) {
    EXPECT_FALSE(resources_.LoadResource<Sprite>(""));
    EXPECT_EQ(TakeMessages("资源路径为空"), 1);
    EXPECT_FALSE(resources_.LoadResource<Sprite>("123456789"));
    EXPECT_EQ(TakeMessages("无法找到指定的资源! CRC32:58124007"), 1);
    EXPECT_FALSE(resources_.LoadResource<Sprite>(Ball));
    // One message comes from the unknown path and one from Ball being asked for as a sprite.
    EXPECT_EQ(TakeMessages("指定资产数据为空，请检查！ResPath:"), 2);
    EXPECT_EQ(bundles_.RefCountOf("art") + bundles_.RefCountOf("toys"), 0);

    // Ball is now cached with one use. Asking for it as a sprite fails again and must not raise
    // that count.
    resources_.LoadResource<Template>(Ball);
    EXPECT_FALSE(resources_.LoadResource<Sprite>(Ball));
    EXPECT_EQ(resources_.UsedCountOf(Ball), 1);
}

// Loading Ball's item while "art" is away leaves an item whose dependency was never opened. If
// releasing it lowered the count of "art" all the same, it would use up the hold taken for the
// sprite, close the bundle and empty a sprite still in use.
TEST_F(ResourceManagerTest, ABundleThatDidNotOpenIsNotGivenBack) {
    const std::string art = DataFolder() + "/art";
    Files::Rename(art, art + ".away");
    AssetItem* item = bundles_.LoadAssetItem(CRC32::GetCRC32(Ball));
    EXPECT_EQ(TakeMessages("AB资源加载失败！ABPath:" + art), 1);

    Files::Rename(art + ".away", art);
    const auto sprite = resources_.LoadResource<Sprite>(Art(1));
    bundles_.ReleaseAssetItem(item);
    EXPECT_FALSE(sprite->IsEmptied());
}

// Closing the bundle directly bypasses the manager, so the next call has to open it again and
// count from one. That is why a single release is enough to close both "toys" and the "art" it
// brought along, and why a second release finds nothing.
TEST_F(ResourceManagerTest, ABundleTakenByNameIsCountedAndBringsItsDependencies) {
    bundles_.GetAssetBundle("toys")->Close();
    const auto toys = bundles_.GetAssetBundle("toys");
    EXPECT_TRUE(toys->Load<Template>(Ball));
    bundles_.ReleaseAssetBunleByName("toys");
    EXPECT_EQ(Bundle::OpenCount(), 1);  // the index
    bundles_.ReleaseAssetBunleByName("toys");
    EXPECT_EQ(TakeMessages("指定卸载的AB资源包不存在！abName:toys"), 1);
}

TEST_F(ResourceManagerTest, AMissingCutOffOrDoubledIndexIsReported) {
    // The two records differ in their last field alone, so the message naming "second" shows that
    // the later one is refused.
    const std::string doubled = AssetBase{{{"a", 1, "art", "first"}, {"a", 1, "art", "second"}}}.Encode();
    // Writes the index bundle by hand with one entry of the given name and bytes. It must be in
    // place before InitAssetBundleManager, which reports what is wrong with it.
    const auto start = [&](const char* entry, const std::string& bytes) {
        NewRun();
        TestAssets::WriteContent(DataFolder(), {});
        Files::Write(DataFolder() + "/assetbundleconfig",
                     BundleContents{{TestAssets::BytesEntry(entry, bytes)}}.Encode());
        AssetBundleManager::Instance().InitAssetBundleManager();
    };
    // The three faults in turn: a bundle without the entry ABConfig, an entry cut after 20 bytes,
    // and a complete one with a repeated record.
    start("other", doubled);
    EXPECT_EQ(TakeMessages("资源配置文件不存在！请检查！"), 1);
    start("ABConfig", doubled.substr(0, 20));
    EXPECT_EQ(TakeMessages("assetbundleconfig is broken"), 1);
    start("ABConfig", doubled);
    EXPECT_EQ(TakeMessages("资源已经存在于字典当中！Name:second"), 1);
}

class WashOutTest : public ResourceFixture {
protected:
    // Gives pictures 0 to 102; the test below needs 0 to 101.
    WashOutTest() : ResourceFixture(103) {}
};

// Pictures 0 to 100 are released in order, then 0 is taken again and 1 is used and released once
// more. The order of release is now 2, 3, up to 100, then 1, with 0 in use. Loading the new
// picture 101 drops the fifty at the front, 2 to 51, so what remains is 0, 1 and everything above
// 51.
TEST_F(WashOutTest, TakesTheFiftyReleasedLongestAgoAndNothingInUse) {
    std::vector<std::shared_ptr<Sprite>> sprites;
    for (int i = 0; i < 101; ++i) sprites.push_back(resources_.LoadResource<Sprite>(Art(i)));
    for (const auto& sprite : sprites) resources_.ReleaseResource(sprite, false);
    resources_.LoadResource<Sprite>(Art(0));
    resources_.ReleaseResource(resources_.LoadResource<Sprite>(Art(1)), false);
    EXPECT_EQ(resources_.CachedCount(), 101);

    resources_.LoadResource<Sprite>(Art(101));
    // UsedCountOf has no value for an asset that is not cached, whereas a cached one without users
    // has the value 0.
    for (int i = 0; i < 102; ++i) EXPECT_EQ(resources_.UsedCountOf(Art(i)).has_value(), i < 2 || i > 51) << i;
}

// The requests are queued from low to high to show that arrival order does not decide between
// priorities. The first pass answers 0, 3 and 4, one from each queue, and later passes take the
// remaining high ones, 1 and 2, in their own order.
TEST_F(ResourceManagerTest, APassServesOneLoadOfEachPriority) {
    Request(4, AsyncPriority::LOW);
    Request(3, AsyncPriority::MIDDLE);
    for (const int number : {0, 1, 2}) Request(number);
    RunFrames(12);
    EXPECT_THAT(answers_, ElementsAre("0", "3", "4", "1", "2"));
}

TEST_F(ResourceManagerTest, TheLoaderGivesTheFrameBackOnceItsTimeIsUsedUp) {
    // The second asset is cached when its turn comes, so only the time can keep it from the frame of the first.
    const auto framesBetweenAnswers = [&] {
        // Fetched at each call, because EndRun lies between the two measurements.
        ResourceManager& resources = ResourceManager::Instance();
        std::vector<std::int64_t> frames;
        const auto slow = [&](const std::shared_ptr<Asset>&) {
            frames.push_back(Clock::Frame());
            // A real sleep, which the virtual clock does not see. It has to last longer than the
            // time the loader allows itself in a frame, or both answers would share a frame in the
            // second measurement too.
            std::this_thread::sleep_for(std::chrono::milliseconds(21));
        };
        // Must outlive the loop below, since both callbacks are bound to it.
        const Scope asker;
        resources.LoadAssetItemAsync(Art(0), AsyncPriority::HIGHT, Bind(asker, slow), AssetType::Of<Sprite>());
        resources.LoadAssetItemAsync(Art(1), AsyncPriority::LOW, Bind(asker, slow), AssetType::Of<Sprite>());
        resources.LoadResource<Sprite>(Art(1));
        while (resources.PendingCount() > 0) Frame::Run();
        return frames.at(1) - frames.at(0);
    };
    EXPECT_EQ(framesBetweenAnswers(), 0);  // on the virtual clock nothing takes time

    // Leaves the virtual clock for the second measurement. The content folder and both managers
    // are then set up again, in the same order as in the fixture.
    EndRun();
    Folders::SetContent(DataFolder());
    AssetBundleManager::Instance().InitAssetBundleManager();
    ResourceManager::Instance().InitLoadResourceAsync(&host_);
    EXPECT_EQ(framesBetweenAnswers(), 1);
}

// Three requests made while the picture is still loading get three answers but add a single use.
// The fourth finds it cached, so it is answered inside the call, without a frame, and adds a use
// of its own.
TEST_F(ResourceManagerTest, WaitingRequestsShareOneUseAndACachedAssetIsAnsweredAtOnce) {
    for (int i = 0; i < 3; ++i) Request(0);
    RunFrames(2);
    EXPECT_EQ(answers_.size(), 3u);
    EXPECT_EQ(resources_.UsedCountOf(Art(0)), 1);
    Request(0);
    EXPECT_EQ(answers_.size(), 4u);
    EXPECT_EQ(resources_.UsedCountOf(Art(0)), 2);
}

// One frame starts the asynchronous load, and the direct load then caches the picture before it
// ends. Both askers count as users, but a second hold on "art" would keep the bundle open after
// the picture is gone.
TEST_F(ResourceManagerTest, ALoadThatIsOvertakenHoldsItsBundleOnce) {
    Request(0);
    RunFrames();
    const auto sprite = resources_.LoadResource<Sprite>(Art(0));
    RunFrames();
    EXPECT_EQ(resources_.UsedCountOf(Art(0)), 2);
    EXPECT_EQ(bundles_.RefCountOf("art"), 1);
}

// An asker that throws must not keep the next one, waiting for the same picture, from its answer.
// The scope of the asker for picture 1 ends before any frame runs, so its callback is not called
// and "oops" is reported once only.
TEST_F(ResourceManagerTest, TheLoaderOutlivesFailuresExceptionsAndAskersThatLeft) {
    const auto thrower = [](const std::shared_ptr<Asset>&) { throw std::runtime_error("oops"); };
    resources_.LoadAssetItemAsync(Art(0), AsyncPriority::HIGHT, Bind(scope_, thrower), AssetType::Of<Sprite>());
    Request(0);
    Request(99);
    {
        const Scope leaving;
        resources_.LoadAssetItemAsync(Art(1), AsyncPriority::HIGHT, Bind(leaving, thrower), AssetType::Of<Sprite>());
    }
    Request(2);
    RunFrames(10);
    EXPECT_THAT(answers_, ElementsAre("0", "none", "2"));
    // Zero rather than no value: the picture was loaded and cached, but with its asker gone nobody
    // uses it.
    EXPECT_EQ(resources_.UsedCountOf(Art(1)), 0);
    EXPECT_EQ(resources_.PendingCount(), 0);
    EXPECT_EQ(TakeMessages("oops") + TakeMessages("无法找到指定的资源") + TakeMessages("指定资产数据为空"), 3);
}

// The name "Toys" must lead to Assets/Res/Atlas/Toys/Toys.spriteatlas, where it serves as both
// folder and file name. Each request is answered within the call, as no frame is run. The missing
// "Hats" leaves three messages, one from the listener and two from the failed load.
TEST_F(ResourceManagerTest, AtlasRequestsAreAnsweredFromTheCache) {
    NewRun();
    TestAssets::WriteContent(DataFolder(),
                             {{"Assets/Res/Atlas/Toys/Toys.spriteatlas", "atlas", Blob(Atlas::Encode({}))}});
    AssetBundleManager::Instance().InitAssetBundleManager();
    SpriteHelp::Instance().AddAtlasRequestListener();
    EXPECT_TRUE(Atlas::Request("Toys"));
    EXPECT_FALSE(Atlas::Request("Hats"));
    EXPECT_EQ(TakeMessages("未能找到图集-Hats-请重新构建图集") + TakeMessages("资源! CRC32") + TakeMessages("ResPath"),
              3);

    SpriteHelp::Instance().RemoverAtlasRequestListener();
    EXPECT_FALSE(Atlas::Request("Hats"));
}

}  // namespace
}  // namespace Game
