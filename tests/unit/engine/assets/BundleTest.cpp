/*
 * Checks how bundles load assets, share them between handles and let them go again. Most tests
 * build a small bundle in memory from entries of pictures, bytes or pages, load from it and watch
 * whether the asset and its texture live on. Others write bundles into the data folder and open
 * them by name, because sharing between several handles needs that. Releasing unused assets takes
 * effect a frame later, so those tests run a frame before they look.
 */
#include "engine/assets/Bundle.h"

#include "engine/assets/Atlas.h"
#include "engine/io/Files.h"
#include "engine/render/Texture.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"

namespace Engine {
namespace {

using namespace TestAssets;

class BundleTest : public EngineTest {
protected:
    // The sprite names its page both in its record and as a dependency of its entry; the page
    // itself has to be supplied by the test.
    static BundleEntry SpriteOn(std::string page, std::string atlas = {}) {
        const SpriteRecord record{.size = {2, 2}, .page = page, .atlas = std::move(atlas)};
        return {"sprite.png", "picture", Blob(record.Encode()), {page}};
    }

    const std::string page_ = TexturePage::Encode(Pixels::Blank(2, 2));
};

TEST_F(BundleTest, LoadsAnAssetOnceByPathAndType) {
    const auto bundle = MakeBundle({PictureEntry("Assets/Coin.png", {8, 4}), BytesEntry("Assets/A.skel.bytes", "abc")});
    const auto picture = bundle->Load<Picture>("Assets/Coin.png");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Size(), (Vec2{8, 4}));
    // A sprite and a picture of one path are the same object, while asking for an unrelated type
    // gives null, just as an unknown path does.
    EXPECT_EQ(bundle->Load<Sprite>("Assets/Coin.png"), picture);
    // The name drops the folder and both endings, .skel as well as .bytes.
    EXPECT_EQ(bundle->Load<BytesAsset>("Assets/A.skel.bytes")->Name(), "A");
    EXPECT_FALSE(bundle->Load<BytesAsset>("Assets/Coin.png"));
    EXPECT_FALSE(bundle->Load<Sprite>("Assets/Other.png"));
}

TEST_F(BundleTest, TheLastHandleEmptiesWhatWasLoadedButNotACopiedRegion) {
    WriteContent(DataFolder(), {PictureEntry("Assets/Art/Coin.png", {8, 4})});
    const auto first = Bundle::Open("art"), second = Bundle::Open("art");
    const auto sprite = first->Load<Sprite>("Assets/Art/Coin.png");
    // The copied region shares the texture, so that one stays readable after the sprite itself has
    // been emptied.
    const PictureRegion kept = sprite->Region();

    first->Close();
    EXPECT_FALSE(first->IsValid());
    EXPECT_TRUE(sprite->Region().texture);
    // The first handle closing changed nothing for the sprite. With the second, the sprite is
    // emptied although the test still holds a pointer to it.
    second->Close();
    EXPECT_TRUE(sprite->IsEmptied());
    EXPECT_FALSE(sprite->Region().texture);
    EXPECT_TRUE(kept.texture->Read());
}

TEST_F(BundleTest, ABackgroundLoadAlwaysAnswersInTheNextFrame) {
    const auto bundle = MakeBundle({PictureEntry("a.png", {1, 1}), PictureEntry("b.png", {1, 1})});
    const auto closing = MakeBundle({PictureEntry("c.png", {1, 1})});
    // Five situations are started in one frame: a new load, one overtaken by a direct load, one
    // already loaded, a missing path and a bundle closed meanwhile. The last two end with null
    // instead of waiting forever.
    const auto fresh = bundle->LoadInBackground<Sprite>("a.png");
    const auto overtaken = bundle->LoadInBackground<Sprite>("b.png");
    const auto b = bundle->Load<Sprite>("b.png");
    const auto loaded = bundle->LoadInBackground<Sprite>("b.png");
    const auto missing = bundle->LoadInBackground<Sprite>("none.png");
    const auto closed = closing->LoadInBackground<Sprite>("c.png");
    closing->Close();
    EXPECT_FALSE(fresh.HasEnded() || loaded.HasEnded() || missing.HasEnded());

    RunFrames();
    EXPECT_EQ(fresh.Result(), bundle->Load<Sprite>("a.png"));
    EXPECT_EQ(overtaken.Result(), b);
    EXPECT_EQ(loaded.Result(), b);
    EXPECT_EQ(missing.Result(), nullptr);
    EXPECT_EQ(closed.Result(), nullptr);
}

TEST_F(BundleTest, ReleasingUnusedAssetsSparesThoseInUseAndTheirPages) {
    const auto bundle = MakeBundle({PictureEntry("a.png", {1, 1}), PictureEntry("b.png", {1, 1})});
    const auto held = bundle->Load<Sprite>("a.png");
    bundle->Load<Sprite>("b.png");
    Bundle::ReleaseUnused();
    // Two sprites and their two pages; after the next frame only the held sprite and its page
    // remain.
    EXPECT_EQ(Bundle::LoadedAssetCount(), 4);
    RunFrames();
    EXPECT_EQ(Bundle::LoadedAssetCount(), 2);
}

TEST_F(BundleTest, APageThatIsStillShownIsNotLoadedASecondTime) {
    const auto bundle = MakeBundle({PictureEntry("a.png", {1, 1})});
    // Only the region is kept here, not the sprite, so the texture alone has to lead back to the
    // page already in memory.
    const PictureRegion shown = bundle->Load<Sprite>("a.png")->Region();
    Bundle::ReleaseUnused();
    RunFrames();
    EXPECT_EQ(bundle->Load<Sprite>("a.png")->Region().texture, shown.texture);
}

TEST_F(BundleTest, WhatIsKeptOutlastsItsHandlesAndIsNotPassedOnUnused) {
    WriteContent(DataFolder(), {PictureEntry("Assets/Art/Coin.png", {8, 4})});
    auto bundle = Bundle::Open("art");
    // A weak pointer watches the sprite without counting as a use of it.
    const std::weak_ptr<Sprite> sprite = bundle->Load<Sprite>("Assets/Art/Coin.png");
    auto kept = Bundle::KeepWhatIsInUse();
    bundle = nullptr;
    Bundle::ReleaseUnused();
    RunFrames();
    EXPECT_EQ(Bundle::Open("art")->Load<Sprite>("Assets/Art/Coin.png"), sprite.lock());

    // The new keeper is made while the old one still lives, and only then replaces it. Nobody has
    // used the sprite since, so it is not taken over and goes with the old keeper.
    kept = Bundle::KeepWhatIsInUse();
    EXPECT_TRUE(sprite.expired());
    EXPECT_EQ(Bundle::OpenCount(), 0);
}

TEST_F(BundleTest, ASpriteAsksForItsAtlasOnlyWhileThatIsNotLoaded) {
    const auto atlases =
        MakeBundle({{"Toys.spriteatlas", "atlas", Blob(Atlas::Encode({"page"}))}, {"page", "page", Blob(page_)}});
    // Makes a new bundle for every call, so each sprite has to look for its atlas again. The page
    // lies only in the bundle of the atlas.
    const auto load = [&] {
        return MakeBundle({SpriteOn("page", "Toys")})->Load<Sprite>("sprite.png")->Region().texture;
    };
    EXPECT_FALSE(load());
    EXPECT_EQ(TakeMessages("without its atlas Toys"), 1);

    int requests = 0;
    Atlas::SetRequestHandler(Bind(scope_, [&](const std::string& name, const Atlas::Answer& answer) {
        ++requests;
        answer(atlases->Load<Atlas>(name + ".spriteatlas"));
    }));
    EXPECT_TRUE(load());
    EXPECT_TRUE(load());
    // The second sprite finds the atlas already loaded and does not ask again.
    EXPECT_EQ(requests, 1);
}

TEST_F(BundleTest, ABundleCutOffAnywhereIsOneLineWithItsName) {
    const std::string whole = BundleContents{{BytesEntry("a", "text")}, {"other"}}.Encode();
    // Starts at zero bytes and stops one short of the whole, so each possible cut must fail with a
    // single message.
    for (std::size_t size = 0; size < whole.size(); ++size) {
        EXPECT_FALSE(Bundle::FromBytes("garden", whole.substr(0, size)));
        EXPECT_EQ(TakeMessages("garden"), 1);
    }
}

TEST_F(BundleTest, ACutOffOrDamagedPictureIsOneLineAndShowsNothing) {
    std::string damaged = page_;
    // Flipping one bit keeps the length, so this damage shows only in the content.
    damaged.back() ^= 1;
    for (const std::string& bytes : {page_.substr(0, 1), page_.substr(0, page_.size() - 1), damaged}) {
        BundleEntry neighbour = SpriteOn("pixels");
        neighbour.path = "neighbour.png";
        const auto bundle = MakeBundle({SpriteOn("pixels"), neighbour, {"pixels", "page", Blob(bytes)}});
        // Two sprites share the broken page, yet there must be one message and not one for each
        // sprite.
        bundle->Load<Sprite>("neighbour.png");
        const auto texture = bundle->Load<Sprite>("sprite.png")->Region().texture;
        EXPECT_FALSE(texture && texture->Read());
        EXPECT_EQ(TakeMessages("broken"), 1);
    }
}

}  // namespace
}  // namespace Engine
