/*
 * Writes small source files into the test's data folder, runs the content build on them and looks
 * at what comes out. Most tests go from Author through BuildAndStart to Load and then compare
 * pixels, measures or shared textures of the loaded sprites. The test of incremental builds looks
 * at the bundles on disk and the returned Outcome instead. The last test calls the builders
 * directly and needs neither bundles nor a started game.
 */
#include <gmock/gmock.h>

#include "assets/Builders.h"
#include "assets/Run.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/SpriteHelp.h"
#include "engine/assets/Sprite.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/render/Texture.h"
#include "support/EngineTest.h"

namespace ContentBuild {
namespace {

using namespace Game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::string Svg(std::string_view attributes, std::string_view inside = "<rect width='10' height='10'/>") {
    return fmt::format("<svg xmlns='http://www.w3.org/2000/svg' {}>{}</svg>", attributes, inside);
}

class ContentBuildTest : public EngineTest {
protected:
    void Author(const std::string& path, std::string_view text) {
        Files::CreateFolder(Files::FolderOf(root_ + path));
        Files::Write(root_ + path, text);
    }

    Outcome Build() {
        // Two source roots are built into two output folders with one common cache. What lies
        // under extra/Assets goes to built-extra and not to built.
        return ContentBuild::Run({{{root_, built_}, {root_ + "extra", built_ + "-extra"}}, root_ + "cache"});
    }

    // Has to run before Load. ASSERT_THAT returns from the function it stands in, so this helper
    // must return void, and a failed build stops here before the managers are started.
    void BuildAndStart() {
        ASSERT_THAT(Build().problems, IsEmpty());
        Folders::SetContent(built_);
        AssetBundleManager::Instance().InitAssetBundleManager();
        SpriteHelp::Instance().AddAtlasRequestListener();
    }

    static std::shared_ptr<Sprite> Load(const char* path) {
        return ResourceManager::Instance().LoadResource<Sprite>(path);
    }

    /// The pixel at a point of the sprite, in texture pixels from its top left corner.
    static std::vector<int> PixelOf(const Sprite& sprite, int x, int y) {
        // The region gives its corner as a fraction of the page, so rounding brings back the exact
        // pixel: 0.25 on a page 1024 wide is column 256, and x = 9 then reads column 265. Negative
        // points read the border outside the sprite.
        const auto& [texture, uv, size] = sprite.Region();
        const Pixels& pixels = *texture->Read();
        const auto* pixel = pixels.At(std::lround(uv.x * pixels.width) + x, std::lround(uv.y * pixels.height) + y);
        return {pixel, pixel + 4};
    }

    // Must be declared before built_, which is initialised from it.
    const std::string root_ = DataFolder() + "/";
    const std::string built_ = root_ + "built";
};

TEST_F(ContentBuildTest, ASheetApartSharesAPageOnlyWithItself) {
    // Each group becomes a picture named after its id, beside the sheet. Empty groups are enough
    // here because only the textures are compared.
    Author("Assets/Art/rare.svg", Svg("data-box='0 0 4 4' data-apart='true'", "<g id='a'/><g id='b'/>"));
    Author("Assets/Art/usual.svg", Svg("data-box='0 0 4 4'", "<g id='c'/>"));
    BuildAndStart();

    const auto a = Load("Assets/Art/a.png"), b = Load("Assets/Art/b.png"), c = Load("Assets/Art/c.png");
    EXPECT_EQ(a->Region().texture, b->Region().texture);
    EXPECT_NE(a->Region().texture, c->Region().texture);
}

TEST_F(ContentBuildTest, DrawsSheetsAndSinglePicturesWithTheirMeasures) {
    // The box of 10 units at factor 2 gives 20 texture pixels, while Size stays 10. The rectangle
    // covers the left half of the box, so column 9 is blue and column 10 is empty. The group's own
    // translate(50 50) only places it on the sheet and must not move it within its picture.
    Author("Assets/Art/sheet.svg", Svg("data-box='-5 -5 10 10' data-factor='2'", R"svg(
        <defs><linearGradient id="blue"><stop stop-color="#00F"/></linearGradient></defs>
        <g id="sheet-background"><rect width="99" height="99"/></g>
        <g id="drop" transform="translate(50 50)"><rect x="-5" y="-5" width="5" height="10" fill="url(#blue)"/></g>
        <g id="bar" data-box="0 0 40 20" data-slice="8 2 4" data-pivot="0 20"/>)svg"));
    Author("Assets/Art/veil.svg", Svg("viewBox='0 0 10 10' width='20' height='20' data-alone='true'",
                                      "<rect width='10' height='10' fill='#F00' opacity='.2'/>"));
    BuildAndStart();

    const auto drop = Load("Assets/Art/drop.png"), bar = Load("Assets/Art/bar.png"), veil = Load("Assets/Art/veil.png");
    EXPECT_EQ(drop->Size(), (Vec2{10, 10}));
    EXPECT_EQ(drop->Pivot(), (Vec2{5, 5}));
    EXPECT_THAT(PixelOf(*drop, 9, 19), ElementsAre(0, 0, 255, 255));
    EXPECT_THAT(PixelOf(*drop, 10, 19), ElementsAre(0, 0, 0, 0));
    // The edge colour is repeated outside the sprite as far as SampleReach, so that sampling at
    // the edge does not pick up a neighbour on the page.
    EXPECT_THAT(PixelOf(*drop, -1, 0), ElementsAre(0, 0, 255, 255));
    EXPECT_THAT(PixelOf(*drop, -Texture::SampleReach, -Texture::SampleReach), ElementsAre(0, 0, 255, 255));
    // Three slice values fill four borders: the first serves again as the third, so 8 2 4 becomes
    // 8, 2, 8, 4.
    EXPECT_EQ(bar->Slices(), (Borders{8, 2, 8, 4}));
    EXPECT_EQ(bar->Pivot(), (Vec2{0, 20}));
    EXPECT_EQ(bar->Region().texture, drop->Region().texture);
    EXPECT_EQ(veil->Region().texture->Width(), 20);
    // Colours are stored multiplied by their opacity: 0.2 × 255 = 51 for both red and alpha.
    EXPECT_THAT(PixelOf(*veil, 19, 19), ElementsAre(51, 0, 0, 51));
}

TEST_F(ContentBuildTest, ABorrowedDrawingKeepsItsOwnGradientsAndFollowsItsSource) {
    const auto drawDrop = [&](std::string_view colour) {
        Author("Assets/Art/sheet.svg", Svg("data-box='0 0 10 10'", fmt::format(R"svg(
            <defs><linearGradient id="paint"><stop stop-color="{}"/></linearGradient></defs>
            <g id="drop" transform="translate(50 50)"><rect width="5" height="10" fill="url(#paint)"/></g>)svg",
                                                                               colour)));
    };
    // Both sheets call a gradient "paint". The borrowed drop must keep the one from its own sheet,
    // so green in the icon would mean that the ids were mixed up.
    Author("Assets/Icons/icons.svg", Svg("data-box='0 0 10 10'", R"svg(
        <defs><linearGradient id="paint"><stop stop-color="#0F0"/></linearGradient></defs>
        <g id="icon"><borrow sheet="../Art/sheet.svg" parts="drop" transform="translate(5 0)"/></g>
        <g id="locked"><borrow parts="icon" tint="#F00"/></g>)svg"));
    drawDrop("#FFF");
    // This build leaves a white drop in the cache. The next one must draw the icons anew although
    // icons.svg itself has not changed.
    Build();
    drawDrop("#0000FF");
    BuildAndStart();

    // The drop is 5 wide and the borrow moves it by 5, so it fills columns 5 to 9 and leaves
    // column 2 empty.
    EXPECT_THAT(PixelOf(*Load("Assets/Icons/icon.png"), 7, 5), ElementsAre(0, 0, 255, 255));
    EXPECT_THAT(PixelOf(*Load("Assets/Icons/icon.png"), 2, 5), ElementsAre(0, 0, 0, 0));
    EXPECT_THAT(PixelOf(*Load("Assets/Icons/locked.png"), 7, 5), ElementsAre(255, 0, 0, 255));

    Author("Assets/Icons/bad.svg", Svg("data-box='0 0 10 10'", R"svg(
        <g id="lost"><borrow sheet="../Art/sheet.svg" parts="dorp"/></g>
        <g id="circle"><borrow parts="circle"/></g>)svg"));
    EXPECT_THAT(Build().problems, ElementsAre(HasSubstr("bad.svg:2: Assets/Art/sheet.svg has no group \"dorp\""),
                                              HasSubstr("bad.svg:3: the drawing borrows from itself")));
}

TEST_F(ContentBuildTest, ARimGoesRoundWhatIsSolid) {
    Author("Assets/Icons/icons.svg", Svg("data-box='0 0 30 10'", R"svg(
        <defs><linearGradient id="glow"><stop stop-color="#FFF" stop-opacity="0.5"/></linearGradient></defs>
        <g id="lamp"><rect x="3" width="4" height="10" fill="#FFF"/><rect x="13" width="4" height="10" opacity=".2"/>
          <rect x="23" width="4" height="10" fill="url(#glow)"/></g>
        <g id="rim"><borrow parts="lamp" tint="#F00" rim="2"/></g>)svg"));
    BuildAndStart();

    const auto rim = Load("Assets/Icons/rim.png");
    // The solid bar fills columns 3 to 6, so a rim of 2 reaches column 8 and not 9. The bars at 13
    // to 16 and 23 to 26 are translucent, by opacity and by gradient, and leave nothing even in
    // their middle.
    EXPECT_THAT(PixelOf(*rim, 8, 5), ElementsAre(255, 0, 0, 255));
    for (const int x : {9, 15, 25}) EXPECT_THAT(PixelOf(*rim, x, 5), ElementsAre(0, 0, 0, 0)) << x;
}

TEST_F(ContentBuildTest, AnAtlasGathersFoldersOnAsManyPagesAsTheyNeed) {
    Author("Assets/Res/Atlas/Toys/Toys.spriteatlas", "<atlas><folder path='Assets/Toys'/></atlas>");
    const auto names = {"A/1", "B/2", "B/3", "B/4", "B/5"};
    for (const char* name : names) {
        Author(fmt::format("Assets/Toys/{}.svg", name), Svg("viewBox='0 0 1000 1000'"));
    }
    BuildAndStart();

    std::set<std::shared_ptr<Texture>> pages;
    for (const char* name : names) {
        const auto sprite = Load(fmt::format("Assets/Toys/{}.png", name).c_str());
        EXPECT_THAT(PixelOf(*sprite, 9, 9), ElementsAre(0, 0, 0, 255));
        pages.insert(sprite->Region().texture);
    }
    // Five pictures of 1000 × 1000 do not fit on one page but must not take a page each either.
    // The set counts distinct textures.
    EXPECT_EQ(pages.size(), 2u);
}

TEST_F(ContentBuildTest, WritesOnlyWhatChangedAndRemovesWhatIsGone) {
    Author("Assets/Res/UI/Shop/Icons/coin.svg", Svg("viewBox='0 0 10 10'"));
    Author("Assets/Notes/a.txt", "one");
    Author("extra/Assets/Gallery/b.txt", "two");
    Build();
    EXPECT_TRUE(Files::Exists(built_ + "/shop_res") && Files::Exists(built_ + "-extra/gallery"));
    EXPECT_FALSE(Files::Exists(built_ + "/gallery"));
    EXPECT_TRUE(Build().wasUpToDate);

    Author("extra/Assets/Gallery/b.txt", "three");
    EXPECT_EQ(Build().bundlesWritten, 1);
    // A bundle that has vanished is written again even though its source is unchanged.
    Files::Remove(built_ + "/shop_res");
    EXPECT_EQ(Build().bundlesWritten, 1);

    Files::Remove(root_ + "Assets/Res");
    Build();
    EXPECT_FALSE(Files::Exists(built_ + "/shop_res"));
    EXPECT_THAT(Files::List(root_ + "cache/made"), IsEmpty());

    Author("Assets/Notes/b.json", "{");
    EXPECT_EQ(Build().problems.size(), 1u);
    // The same fault must come up again in a second build, so a failed file may not pass as up to
    // date.
    EXPECT_EQ(Build().problems.size(), 1u);
}

TEST_F(ContentBuildTest, NamesFileAndLineOfEveryFault) {
    const struct {
        std::string file, text, problem;
    } cases[] = {
        {"a.json", "{\n\"a\": 1,\n}", "a.json:3: "},
        {"a.ogg", "RIFF", "a.ogg:1: the sound is neither"},
        {"a.font", "No Such Font:bold\n", "a.font:1: there is no font No Such Font:bold"},
        {"a.bmp", "", "a.bmp:1: nothing builds"},
        {"a.asset", "<a>\n<b></a>", "a.asset:2: not well-formed"},
        {"a.svg", Svg(""), "a.svg:1: viewBox must be"},
        {"a.svg", Svg("viewBox='0 0 9 9'", "\n<rect fill='url(#gone)'/>"), "a.svg:2: nothing has the id \"gone\""},
        {"a.svg", Svg("viewBox='0 0 9 9' data-fcator='2'"), "a.svg:1: <svg> has no attribute \"data-fcator\""},
        {"a.svg", Svg("viewBox='0 0 9 9' data-slice='5'"), "a.svg:1: the slices are larger"},
        {"a.svg", Svg("viewBox='0 0 9 9' data-factor='500'"), "a.svg:1: 4500 × 4500 pixels"},
        {"a.svg", Svg("data-box='0 0 9 9'", "<g id='x'/><g id='x'/>"), "Assets/x.png is made from"},
        {"Res/Atlas/A/A.spriteatlas", "<atlas>\n<folder path='Assets/No'/></atlas>", ":2: there is no picture in"},
        {"a.prefab", "<object>\n<sprite></object>", "a.prefab:2: not well-formed"},
        {"a.prefab", "<object>\n<sprite picture='no.png'/></object>", "a.prefab:2: there is no picture Assets/no.png"},
        {"a.prefab", "<object>\n<view package='P' component='C'/></object>", "a.prefab:2: no UI package \"P\" has"},
    };
    for (const auto& [file, text, problem] : cases) {
        // A fresh Content for each case keeps earlier problems out, and ElementsAre then demands
        // exactly one. The expected text is just a part of the message, as in 4500 × 4500, which
        // is 9 units at factor 500.
        Content content;
        RunBuilders({{"Assets/" + file, file, Blob(text)}}, content);
        EXPECT_THAT(content.Problems(), ElementsAre(HasSubstr(problem)));
    }
}

}  // namespace
}  // namespace ContentBuild
