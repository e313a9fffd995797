#include <random>

#include "engine/app/Snapshot.h"
#include "engine/app/Window.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using Rgb = std::array<int, 3>;

constexpr Color Red{1, 0, 0, 1};
constexpr auto AnyPixels = [](std::span<std::uint8_t>) { return true; };

Rgb ColorAt(const Pixels& pixels, int x, int y) {
    return {pixels.At(x, y)[0], pixels.At(x, y)[1], pixels.At(x, y)[2]};
}

class Drawing : public EngineTest {
protected:
    Drawing() { batch_.Begin({4, 4}); }

    Rgb Show(const std::shared_ptr<Texture>& texture, const Paint& paint = {}, Color background = {0, 0, 0, 1}) {
        batch_.Begin({4, 4});
        batch_.SetBackground(background);
        batch_.Add(texture, Affine(), {0, 0, 4, 4}, Batch::WholeTexture, paint);
        return ColorAt(Snapshot::Take(batch_), 1, 1);
    }

    Batch batch_;
};

TEST_F(Drawing, PaintsBlendAsPromised) {
    const auto halfCovering = Texture::Create({1, 1, {100, 50, 0, 128}});
    const struct {
        const char* name;
        Paint paint;
        Rgb expected;
    } cases[] = {
        {"plain", {}, {100, 50, 127}},
        {"tinted", {.tint = {0.5f, 1, 1, 1}}, {50, 50, 127}},
        {"faded", {.tint = {1, 1, 1, 0.5f}}, {50, 25, 191}},
        {"white within its shape", {.flash = 1}, {128, 128, 255}},
        {"flashing while it fades", {.tint = {1, 1, 1, 0.5f}, .flash = 1}, {64, 64, 255}},
        {"brighter", {.brightness = 1.5f}, {150, 75, 127}},
        {"grey", {.grey = 1}, {76, 70, 212}},
    };
    for (const auto& [name, paint, expected] : cases) {
        const Rgb shown = Show(halfCovering, paint, {0, 0, 1, 1});
        for (int c = 0; c < 3; ++c) EXPECT_NEAR(shown[c], expected[c], 2) << name << ", channel " << c;
    }
}

TEST_F(Drawing, ABlackVeilOverEverythingDarkensWithoutAQuad) {
    const auto halfCovering = Texture::Create({1, 1, {100, 50, 0, 128}});
    for (const Paint& paint : {Paint{}, {.flash = 0.6f}, {.flash = 1}, {.brightness = 1.5f}, {.grey = 1}}) {
        const Rgb bright = Show(halfCovering, paint, {0, 0, 1, 1});
        batch_.Fill({}, {0, 0, 4, 4}, {.tint = {0, 0, 0, 0.7f}});
        EXPECT_EQ(batch_.QuadCount(), 1);
        const Rgb dark = ColorAt(Snapshot::Take(batch_), 1, 1);
        for (int c = 0; c < 3; ++c) EXPECT_NEAR(dark[c], bright[c] * 0.3, 2);
    }
}

TEST_F(Drawing, BlackVeilsDoNotAddUp) {
    const auto hole = std::make_shared<Mask>(Mask{{.xs = {3, 3, 4, 4}, .ys = {3, 3, 4, 4}}, Affine(), true});
    for (const auto& mask : {std::shared_ptr<Mask>(), hole}) {
        batch_.Begin({4, 4});
        batch_.SetBackground(Red);
        batch_.Fill({}, {1, 0, 1, 4}, {.tint = Red});
        batch_.Fill({}, {0, 0, 4, 4}, {.tint = {0, 0, 0, 0.8f}});
        batch_.Fill({}, {2, 0, 1, 4}, {.tint = Red});
        batch_.PushMask(mask);
        batch_.Fill({}, {0, 0, 4, 4}, {.tint = {0, 0, 0, 0.6f}});
        const Pixels pixels = Snapshot::Take(batch_);
        for (const auto& [x, red] : {std::pair(0, 51), {1, 51}, {2, 102}}) EXPECT_NEAR(pixels.At(x, 0)[0], red, 2);
    }
}

TEST_F(Drawing, TheDriverGivesUpTheOldestTextureThatCanBeReadAgain) {
    constexpr int Side = 4096, Fitting = TextureCopies::MostBytes / (Side * Side * 4);
    const auto unreadable = Texture::Create({1, 1, {255, 0, 0, 255}});
    Show(unreadable);
    std::vector<std::shared_ptr<Texture>> large;
    std::array<int, Fitting + 1> reads{};
    for (int& count : reads) {
        large.push_back(Texture::CreateDeferred(Side, Side, [&count] { return ++count, AnyPixels; }));
        Show(large.back());
    }
    Show(large[1]);
    Show(large[0]);
    EXPECT_EQ(std::pair(reads[0], reads[1]), std::pair(2, 1));
    EXPECT_EQ(Show(unreadable), (Rgb{255, 0, 0}));
}

TEST_F(Drawing, WhatIsBroughtInEarlyComesInPartsAndIsWholeOnceItIsDrawn) {
    constexpr int Width = 512, Height = 1024;
    constexpr std::size_t Half = Width * Height * 2;
    std::size_t read = 0;
    const auto shaded = Texture::CreateDeferred(Width, Height, [&read] {
        return [&read](std::span<std::uint8_t> bytes) {
            for (std::uint8_t& byte : bytes) byte = static_cast<std::uint8_t>(read++ / (Width * 4) / 4);
            return true;
        };
    });
    Window::ForPictures()->Drawing().Textures().BringIn(std::vector{std::weak_ptr(shaded)}, Half);
    EXPECT_EQ(read, Half);
    batch_.Begin({4, Height});
    batch_.Add(shaded, Affine(), {0, 0, 4, Height}, Batch::WholeTexture);
    const Pixels picture = Snapshot::Take(batch_);
    EXPECT_EQ(read, 2 * Half);
    for (const int y : {40, 508, 516, 1000}) EXPECT_NEAR(ColorAt(picture, 1, y)[0], y / 4, 1);
}

TEST_F(Drawing, WhatIsBroughtInEarlyLeavesRoomForWhatIsInSight) {
    constexpr int Side = 4096;
    TextureCopies& driver = Window::ForPictures()->Drawing().Textures();
    int begun = 0;
    const auto make = [&] { return Texture::CreateDeferred(Side, Side, [&begun] { return ++begun, AnyPixels; }); };
    const auto one = make(), other = make(), next = make();
    batch_.Add(one, Affine(), {0, 0, 1, 1}, Batch::WholeTexture);
    batch_.Add(other, Affine(), {1, 0, 1, 1}, Batch::WholeTexture);
    Snapshot::Take(batch_);
    for (const int expected : {2, 3}) {
        driver.BringIn(std::vector{std::weak_ptr(next)}, 1);
        EXPECT_EQ(begun, expected);
        Show(one);
    }
}

TEST_F(Drawing, PicturesStandUprightAndClipsNest) {
    Pixels redOverBlue = Pixels::Blank(1, 4);
    for (int y = 0; y < 4; ++y) redOverBlue.At(0, y)[y < 2 ? 0 : 2] = 255;
    batch_.PushClip({0, 0, 3, 3});
    batch_.PushClip({2, 1, 9, 9});
    batch_.Add(Texture::Create(redOverBlue), Affine(), {0, 0, 4, 4}, Batch::WholeTexture);
    batch_.PopClip();
    batch_.Fill({}, {0, 0, 4, 1}, {});
    batch_.PopClip();
    batch_.Fill({}, {3, 3, 1, 1}, {});

    const Pixels picture = Snapshot::Take(batch_);
    std::string sketch;
    for (int i = 0; i < 16; ++i) {
        const Rgb color = ColorAt(picture, i % 4, i / 4);
        sketch += color[1] > 128 ? 'w' : color[0] > 128 ? 'r' : color[2] > 128 ? 'b' : '.';
    }
    EXPECT_EQ(sketch, "www...r...b....w");
}

TEST_F(Drawing, AShrunkPictureLosesNoThinLine) {
    // A single sample at a pixel's centre would fall between the lines.
    Pixels lines = Pixels::Blank(32, 32);
    for (int y = 0; y < 32; ++y) {
        for (int x = 0; x < 32; x += 4) std::fill_n(lines.At(x, y), 4, 255);
    }
    const auto texture = Texture::Create(lines);
    batch_.Begin({8, 8});
    batch_.Add(texture, Affine(), {7, 7, 200, 200}, Batch::WholeTexture);
    batch_.Add(texture, Affine(), {0, 0, 8, 8}, Batch::WholeTexture);
    EXPECT_NEAR(ColorAt(Snapshot::Take(batch_), 3, 3)[0], 255 / 4, 2);
}

TEST_F(Drawing, OnlyAnotherTextureStartsANewRunAndUnseenQuadsAreDropped) {
    for (const Paint& paint : {Paint{}, Paint{.flash = 1}, Paint{.grey = 1}, Paint{.brightness = 2}}) {
        batch_.Fill({}, {0, 0, 1, 1}, paint);
    }
    batch_.Fill({}, {4, 0, 1, 1}, {});
    batch_.Fill({}, {0, 0, 1, 1}, {.tint = Red.WithAlpha(0)});
    EXPECT_EQ(batch_.QuadCount(), 4);
    EXPECT_EQ(batch_.Runs().size(), 1u);
}

TEST_F(Drawing, WhatStandsBetweenTwoFarApartQuadsAndTouchesOnlyTheLaterGoesBelowBoth) {
    const auto house = Texture::Create({1, 1, {0, 120, 0, 255}});
    batch_.Begin({100, 100});
    batch_.Fill({}, {0, 0, 10, 10}, {});
    batch_.Fill({}, {90, 90, 10, 10}, {});
    batch_.Add(house, {}, {40, 40, 20, 20}, Batch::WholeTexture);
    batch_.Fill({}, {50, 50, 20, 20}, {});
    ASSERT_EQ(batch_.Runs().size(), 2u);
    EXPECT_EQ(batch_.Runs().front().texture, house);
}

TEST_F(Drawing, QuadsThatJoinEarlierRunsLeaveEveryPixelAsItWas) {
    const std::shared_ptr<Texture> textures[] = {nullptr, Texture::Create({1, 1, {0, 120, 0, 160}}),
                                                 Texture::Create({1, 1, {0, 0, 200, 200}})};
    const auto mask = std::make_shared<Mask>(Mask{{.xs = {20, 20, 150, 150}, .ys = {40, 40, 170, 170}}});
    Batch batches[2];
    for (Batch& batch : batches) {
        batch.SetJoinsEarlierRuns(&batch == batches);
        batch.Begin({200, 200});
        std::mt19937 random(7);
        const auto upTo = [&](unsigned limit) { return static_cast<float>(random() % (limit * 4)) / 4; };
        for (int i = 0; i < 1500; ++i) {
            if (i % 100 == 40) batch.PushClip({30, 30, 120, 120});
            if (i % 100 == 50) batch.PushMask(mask);
            if (i % 100 == 60) batch.PopMask();
            if (i % 100 == 70) batch.PopClip();
            const Affine map = Affine::Placement({upTo(200), upTo(200)}, i % 3 ? 0 : 30, {1, i % 7 ? 1.0f : -1.0f});
            const Rect area{0, 0, upTo(30), upTo(30)};
            const Paint paint{{upTo(1), upTo(1), 1, 0.8f}};
            const auto& texture = textures[random() % 3];
            const Batch::Bytes white = Batch::Pack({});
            const Batch::Vertex ready[] = {
                {{}, {}, white}, {{area.width, 0}, {}, white}, {area.Size(), {}, white}, {{0, area.height}, {}, white}};
            i % 2 ? batch.Add(texture, map, area, Batch::WholeTexture, paint) : batch.Add(texture, map, ready, paint);
        }
    }
    EXPECT_LT(batches[0].Runs().size() * 2, batches[1].Runs().size());
    EXPECT_TRUE(Snapshot::Take(batches[0]) == Snapshot::Take(batches[1]));
}

TEST_F(Drawing, OnlyWhatTouchesAHoleNeedsItsMask) {
    const Affine fromWindow = Affine::Placement({60, 60}, 0, {2, 2}).Inverse();
    const Mask hole{{.xs = {0, 0, 10, 10}, .ys = {0, 0, 10, 10}}, fromWindow, /*reversed=*/true};
    batch_.Begin({100, 100});
    batch_.Fill({}, {0, 0, 30, 30}, {});
    batch_.PushMask(std::make_shared<Mask>(hole));
    batch_.Fill({}, {5, 5, 50, 50}, {});
    EXPECT_EQ(batch_.Runs().size(), 1u);
    batch_.Fill({}, {75, 75, 20, 20}, {});
    EXPECT_TRUE(batch_.Runs().back().mask);
}

TEST_F(Drawing, OnlyAFillThatHidesEverythingDropsWhatLiesBelow) {
    const Rect all{0, 0, 4, 4};
    const struct {
        const char* name;
        Rect area;
        Paint paint;
        std::optional<Rect> clip;
        Affine toWindow;
        int quadsLeft = 2;
    } cases[] = {
        {.name = "opaque", .area = all, .paint = {Red}, .quadsLeft = 0},
        {.name = "fading", .area = all, .paint = {Red.WithAlpha(0.9f)}},
        {.name = "a row short", .area = {0, 0, 4, 3}, .paint = {Red}},
        {.name = "clipped", .area = all, .paint = {Red}, .clip = Rect{0, 0, 2, 2}},
        {.name = "turned", .area = all, .paint = {Red}, .toWindow = {{0.5f, 0.5f}, {-0.5f, 0.5f}, {2, 0}}},
    };
    for (const auto& [name, area, paint, clip, toWindow, quadsLeft] : cases) {
        batch_.Begin({4, 4});
        batch_.Fill({}, {1, 1, 2, 2}, {});
        if (clip) batch_.PushClip(*clip);
        batch_.Fill(toWindow, area, paint);
        EXPECT_EQ(batch_.QuadCount(), quadsLeft) << name;
        if (quadsLeft == 0) EXPECT_EQ(ColorAt(Snapshot::Take(batch_), 1, 1), (Rgb{255, 0, 0}));
    }
}

TEST_F(Drawing, MoreQuadsThanTheIndicesReachKeepTheirOrder) {
    for (int i = 0; i < 20'000; ++i) batch_.Fill({}, {0, 0, 2, 1}, {});
    batch_.Fill({}, {1, 0, 1, 1}, {Red});
    const Pixels picture = Snapshot::Take(batch_);
    EXPECT_EQ(ColorAt(picture, 0, 0), (Rgb{255, 255, 255}));
    EXPECT_EQ(ColorAt(picture, 1, 0), (Rgb{255, 0, 0}));
}

TEST_F(Drawing, TheDriversCopyFollowsEditsAndGoesWithTheTexture) {
    auto edited = Texture::CreateEditable({1, 1, {255, 0, 0, 255}});
    EXPECT_EQ(Show(edited), (Rgb{255, 0, 0}));
    edited->EditRows(0, 1).At(0, 0)[1] = 255;
    EXPECT_EQ(Show(edited), (Rgb{255, 255, 0}));
    edited->EndEditing();
    EXPECT_EQ(Show(edited), (Rgb{255, 255, 0}));
    EXPECT_FALSE(edited->Read());

    int decoded = 0;
    const auto deferred = Texture::CreateDeferred(1, 1, [&] {
        ++decoded;
        return [](std::span<std::uint8_t> bytes) {
            bytes[0] = bytes[1] = 0;
            return bytes[2] = bytes[3] = 255;
        };
    });
    EXPECT_EQ(decoded, 0);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Show(deferred), (Rgb{0, 0, 255}));
    EXPECT_EQ(decoded, 1);

    edited.reset();
    deferred->Clear();
    EXPECT_EQ(Show(deferred), (Rgb{0, 0, 0}));
    EXPECT_EQ(Window::ForPictures()->Drawing().Textures().Count(), 0);
}

TEST_F(Drawing, PngKeepsThePixelsAndABrokenOneGivesOneLine) {
    const Pixels pixels{2, 1, {10, 20, 30, 255, 64, 32, 0, 128}};
    const std::string file = pixels.EncodePng();
    EXPECT_EQ(Pixels::Decode(file, "whole"), pixels);

    std::string huge = file;
    huge[17] = 0x7F;
    for (const std::string& broken : {std::string(), file.substr(0, 20), file.substr(0, 45), huge}) {
        EXPECT_FALSE(Pixels::Decode(broken, "rose.png"));
        EXPECT_EQ(TakeMessages("rose.png"), 1);
    }
}

}  // namespace
}  // namespace Engine
