/*
 * Checks how text is broken into lines, measured, aligned, shrunk, marked up and finally
 * rasterised. Set() builds a layout from text, style and box, LinesOf() joins its lines with bars,
 * and Drawn() puts it into a batch whose vertices or picture are then examined. Expected widths
 * are mostly measured with the same fonts, so few cases depend on the exact size of a glyph. The
 * last tests count what the shared glyph atlas does when a text stands still, zooms or loses its
 * place there.
 */
#include "engine/text/TextLayout.h"

#include "engine/app/Snapshot.h"
#include "engine/text/Fonts.h"
#include "engine/text/Format.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Markup.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

// An empty box sets no limit to the width, so the text breaks only at its own line ends; WidthOf()
// relies on this.
TextLayout Set(std::string_view text, const TextStyle& style = {}, Vec2 box = {}) {
    TextLayout layout;
    layout.SetText(text);
    layout.SetStyle(style);
    layout.SetBox(box);
    return layout;
}

float WidthOf(std::string_view text) {
    return Set(text).TextSize().x;
}

std::string LinesOf(const TextLayout& layout) {
    std::string lines = layout.LineText(0);
    for (int i = 1; i < layout.LineCount(); ++i) lines += "|" + layout.LineText(i);
    return lines;
}

Batch Drawn(const TextLayout& layout, float scale = 1) {
    Batch batch;
    batch.Begin({400, 200});
    layout.Draw(batch, Affine::Scaling({scale, scale}));
    return batch;
}

class Texts : public EngineTest {};

TEST_F(Texts, LinesBreakWhereAReaderExpects) {
    const struct {
        const char *text, *roomFor, *lines;
    } cases[] = {
        {"one two  three", "one two", "one two|three"},
        {"a well-tended bed", "a well-tende", "a well-|tended bed"},
        {"mmmmm", "mm", "mm|mm|m"},
        {"mm", "i", "m|m"},
        {"a\r\n\nb\n", "mmm", "a||b|"},
        {"欢迎回到花园", "一二三四", "欢迎回到|花园"},
        {"欢迎回家！”好", "一二三四", "欢迎回|家！”好"},
        {"她说道（你好）", "一二三四", "她说道|（你好）"},
        {"得到了1200金币", "一二三四", "得到了|1200金|币"},
        {"a\xE4\xB8 \xFF", "mmmmmm", "a\uFFFD \uFFFD"},
    };
    for (const auto& [text, roomFor, lines] : cases) EXPECT_EQ(LinesOf(Set(text, {}, {WidthOf(roomFor), 0})), lines);
}

TEST_F(Texts, MeasuresComeFromTheFontThatHasTheCharacter) {
    EXPECT_FLOAT_EQ(WidthOf("花园"), 72);
    // The Chinese characters are as wide as the default size of 36, and the letter between them
    // keeps the width of its own font.
    EXPECT_FLOAT_EQ(WidthOf("花i园"), 72 + WidthOf("i"));
    // Kerning pulls the pair together.
    EXPECT_LT(WidthOf("AV"), WidthOf("A") + WidthOf("V") - 0.5f);
    EXPECT_NE(Set("i", {.font = Fonts::Chinese}).TextSize().x, WidthOf("i"));
    EXPECT_EQ(Set("i", {.font = "unknown"}).TextSize().x, WidthOf("i"));

    EXPECT_FALSE(Fonts::Register("Fancy", Blob("no font")));
    EXPECT_EQ(TakeMessages("Fancy"), 1);
}

TEST_F(Texts, TheBoxAlignsOrFollowsAndIsRightAtOnce) {
    TextStyle style{.size = 40, .align = TextAlign::Right, .verticalAlign = TextVerticalAlign::Middle, .lineHeight = 2};
    TextLayout layout = Set("一二三", style, {100, 300});
    // The box has room for two characters of 40, so there are two lines of 40 * 2 = 80 each. They
    // start at (300 - 160) / 2 = 70, and the first line, 80 wide, at 100 - 80 = 20.
    EXPECT_EQ(layout.PositionOf(0), (Vec2{20, 70}));
    EXPECT_EQ(layout.PositionOf(2), (Vec2{60, 150}));
    // The index after the last character is valid and gives the end of the text.
    EXPECT_EQ(layout.PositionOf(3), (Vec2{100, 150}));

    style.fit = TextFit::HeightFollows;
    layout.SetStyle(style);
    EXPECT_EQ(layout.BoxSize(), (Vec2{100, 160}));
    style.fit = TextFit::WidthFollows;
    layout.SetStyle(style);
    // When the width follows, the text no longer breaks: three characters make 120 by one line of
    // 80.
    EXPECT_EQ(layout.BoxSize(), (Vec2{120, 80}));
    layout.SetText("一");
    // The size is right after a change of text without drawing first.
    EXPECT_EQ(layout.BoxSize(), (Vec2{40, 80}));
}

TEST_F(Texts, ShrinksToFourFifthsThenBreaksThenShrinksFurther) {
    const struct {
        const char* text;
        float widthShare, height, factor;
        // One line may shrink to 0.8. At a width share of 0.7 the text breaks at full size if two
        // lines fit into the height; at a height of 40 they don't, so it stays on one line at 0.7.
        // A single word can't break and shrinks as well.
        int lines;
    } cases[] = {{"Daily rewards", 1, 36, 1, 1},
                 {"Daily rewards", 0.85f, 100, 0.85f, 1},
                 {"Daily rewards", 0.7f, 100, 1, 2},
                 {"Daily rewards", 0.7f, 40, 0.7f, 1},
                 {"Congratulations", 0.7f, 99, 0.7f, 1}};
    for (const auto& [text, widthShare, height, factor, lines] : cases) {
        const TextLayout layout = Set(text, {.fit = TextFit::Shrink}, {WidthOf(text) * widthShare, height});
        EXPECT_NEAR(layout.ShrinkFactor(), factor, 0.001) << text << " in " << widthShare << " x " << height;
        EXPECT_EQ(layout.LineCount(), lines) << text << " in " << widthShare << " x " << height;
    }
}

TEST_F(Texts, TagsNestAndAnythingElseIsShown) {
    const TextStyle rich{.markup = true};
    const auto read =
        ReadCharacters("[color=#ff0000]a[size=50][color=#00ff00,#0000ff]b[/color]c[/color]d[/size]e", rich);
    ASSERT_EQ(read.size(), 5u);
    EXPECT_EQ(read[1].top, Color::Rgb(0x00FF00));
    EXPECT_EQ(read[1].bottom, Color::Rgb(0x0000FF));
    // Closing the inner tag brings back the red of the outer one, for both ends of the gradient.
    EXPECT_EQ(read[2].bottom, Color::Rgb(0xFF0000));
    EXPECT_EQ(read[3].top, rich.color);
    EXPECT_EQ(read[3].size, 50);
    EXPECT_EQ(read[4].size, rich.size);

    for (const char* shown :
         {"[b]x[/b]", "[/color]", "[color=red]", "[color=#ff0000,]", "[size=0]", "[size=9", "a\\"}) {
        EXPECT_EQ(LinesOf(Set(shown, rich)), shown);
    }
    const std::string name = "\\[size=99]me[/size]\\";
    EXPECT_EQ(LinesOf(Set(name)), name);
    // With true as its last argument FillVariables protects the inserted value, so a tag typed
    // into a name is shown and not obeyed, although the tag around it works.
    EXPECT_EQ(LinesOf(Set(FillVariables("[size=9]{name=x}[/size]", {{"name", name}}, true), rich)), name);
}

TEST_F(Texts, TypingShowsOneCharacterAStepAtItsFinalPlace) {
    TextLayout layout = Set("[color=#ff0000]H[/color]花!", {.align = TextAlign::Centre, .markup = true}, {300, 50});
    // The place is taken from the full text. Centring only the visible characters would make the
    // line slide as it grows.
    const Vec2 finalPlace = Drawn(layout).Vertices()[0].position;
    layout.SetVisibleCount(0);
    EXPECT_EQ(Drawn(layout).QuadCount(), 0);
    for (int shown = 1; shown <= 3; ++shown) {
        EXPECT_TRUE(layout.ShowNextCharacter());
        EXPECT_EQ(Drawn(layout).QuadCount(), shown);
        EXPECT_EQ(Drawn(layout).Vertices()[0].position, finalPlace);
    }
    EXPECT_FALSE(layout.ShowNextCharacter());

    layout.SetVisibleCount(0);
    layout.SetVisibleCount(TextLayout::All);
    EXPECT_FALSE(layout.ShowNextCharacter());
    EXPECT_EQ(Drawn(layout).QuadCount(), 3);
}

TEST_F(Texts, GlyphsAreCrispAtEveryScaleAndTheOutlineLiesRoundThem) {
    for (const float scale : {0.7f, 1.f, 2.3f}) {
        const TextLayout layout = Set("   I", {.size = 60, .outline = Color::Rgb(0xFF0000)});
        const Pixels picture = Snapshot::Take(Drawn(layout, scale));
        float outline = 0;
        int soft = 0;
        for (int x = 0; x < picture.width; ++x) {
            const std::uint8_t* pixel = picture.At(x, static_cast<int>(38 * scale));
            // Red minus green leaves just the outline, since fill and background have the two
            // equal. Summed over the row it gives the outline's width on both sides, 2 * 0.11 * 60
            // = 13.2 pixels at scale 1.
            outline += (pixel[0] - pixel[1]) / 255.f;
            // Counts channel values that are neither empty nor full; outline and letter have two
            // edges each.
            soft += (pixel[0] % 255 != 0) + (pixel[1] % 255 != 0);
        }
        EXPECT_NEAR(outline, 2 * 0.11f * 60 * scale, 0.3) << scale;
        EXPECT_LE(soft, 4) << "one soft pixel for each edge, at " << scale;
    }
}

TEST_F(Texts, AStillTextRasterisesOnceAndAZoomOnlyAFewTimes) {
    const GlyphAtlas& atlas = GlyphAtlas::Instance();
    const TextLayout layout = Set("花");
    for (int i = 0; i < 3; ++i) Drawn(layout);
    // Another layout with the same character at the same size shares the glyph.
    Drawn(Set("花花"));
    EXPECT_EQ(atlas.RasterisedCount(), 1);
    // A hundred scales from 1.009 to 1.9 cost two more glyphs, because a glyph close enough in
    // size is stretched while the scale keeps changing.
    for (int i = 1; i <= 100; ++i) Drawn(layout, 1 + i * 0.009f);
    EXPECT_EQ(atlas.RasterisedCount(), 3);
    // The same scale twice in a row counts as rest, and the glyph is made in its exact size.
    Drawn(layout, 1 + 100 * 0.009f);
    EXPECT_EQ(atlas.RasterisedCount(), 4) << "at rest it is sharp again";
}

TEST_F(Texts, ATextOutlastsAFullAtlasAndAChangeOfFonts) {
    const TextLayout layout = Set("Rose");
    const Pixels before = Snapshot::Take(Drawn(layout));
    const int generation = GlyphAtlas::Instance().Generation();
    // Each size needs new glyphs, so the atlas fills up until it starts a new generation, after
    // which the places the first layout used no longer hold.
    for (float size = 320; GlyphAtlas::Instance().Generation() == generation; --size) {
        Drawn(Set("花园精灵", {.size = size}));
    }
    EXPECT_TRUE(Snapshot::Take(Drawn(layout)) == before);
    Fonts::Clear();
    EXPECT_TRUE(Snapshot::Take(Drawn(layout)) == before);
}

}  // namespace
}  // namespace Engine
