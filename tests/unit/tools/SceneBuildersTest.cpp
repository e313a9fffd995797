/*
 * Builds sheets, skeletons and templates from short texts and checks the problems and the compiled
 * results. The fixture's Build runs the skeleton step alone on one fixed bird, so a test can vary
 * just the sheet. BuildAll runs all the builders on a set of files, and BuildWithBirds adds one
 * file to a ready set. Compiled brings a result into a form that can be compared as one string.
 */
#include "assets/SceneBuilders.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

#include "assets/Builders.h"
#include "assets/Xml.h"
#include "engine/anim/Skeleton.h"
#include "engine/assets/Sprite.h"
#include "support/EngineTest.h"

namespace ContentBuild {
namespace {

std::string Svg(std::string_view groups, std::string_view attributes = {}) {
    return fmt::format("<svg xmlns='http://www.w3.org/2000/svg' width='99' height='99' {}>\n{}</svg>", attributes,
                       groups);
}

class SceneBuildersTest : public Engine::EngineTest {
protected:
    /// Builds a skeleton that shows the part "wing" of a sheet with these groups, which begin on its second line.
    Content Build(std::string_view groups) {
        const Source rig{"Assets/Bird.skel", "Bird.skel",
                         Blob("<skeleton sheet='Bird.svg'>\n\n<slot name='wing' bone='root'/>"
                              "<animation name='fly'/></skeleton>")};
        Content content;
        // The sheet is only registered as a source. The skeleton step finds it through the path in
        // the skeleton's sheet attribute.
        content.AddSource({"Assets/Bird.svg", "Bird.svg", Blob(Svg(groups))});
        BuildSkeletons({&rig, 1}, content);
        return content;
    }
};

TEST_F(SceneBuildersTest, MeasuresThePartsOfASheetWithTheirOutlines) {
    const Content content =
        Build("<g id='wing' transform='translate(40 30)'><circle cx='5' r='10' stroke='red' stroke-width='4'/></g>");
    EXPECT_THAT(content.Problems(), testing::IsEmpty());
    const auto parts = Engine::SheetPart::ReadAtlas(content.Find("Assets/Bird.atlas.txt")->data.View());
    ASSERT_EQ(parts.size(), 1);
    // The pivot is the point of the translation, not the centre of the circle, which lies 5
    // further right.
    EXPECT_EQ(parts[0].pivot, (Engine::Vec2{40, 30}));
    // Half the stroke widens the radius from 10 to 12, so the circle spans 33 to 57 across and 18
    // to 42 down. Another 2 on each side give 31 and 16 as the corner and 24 + 4 = 28 as the size.
    EXPECT_EQ(parts[0].area, (Engine::Rect{31, 16, 28, 28}));
    EXPECT_TRUE(content.Has("Assets/Bird_Material.mat") && content.Has("Assets/Bird.skel.bytes"));
}

TEST_F(SceneBuildersTest, NamesWhatIsWrongWithASheet) {
    const auto part = [](const char* id, const char* transform) {
        return fmt::format("<g id='{}' transform='{}'><circle r='10'/></g>", id, transform);
    };
    // A circle of radius 10 at x 5 reaches past the edge. Centres at 30 and 50 make two circles
    // touch at 40, which leaves no room for their margins. The comma in translate(50,50) is
    // accepted, but a rotation behind the translation is not.
    const std::pair<std::string, const char*> cases[] = {
        {part("tail", "translate(50 50)"), "Bird.skel:3: the sheet has no group \"wing\""},
        {part("wing", "translate(5 50)"), "Bird.svg:2: the part \"wing\" is too close to the edge"},
        {part("tail", "translate(30 50)") + part("wing", "translate(50,50)"), "too close to \"tail\""},
        {part("wing", "translate(50 50) rotate(9)"), "translate(x y) alone"},
    };
    for (const auto& [groups, problem] : cases) {
        EXPECT_THAT(Build(groups).Problems(), testing::Contains(testing::HasSubstr(problem)));
    }
}

TEST_F(SceneBuildersTest, ATemplateStartsOnlyAnAnimationThatItsSkeletonHas) {
    // The skeleton must be in the content before the template is built, because its animations are
    // what "play" is checked against.
    Content content = Build("<g id='wing' transform='translate(50 50)'><circle r='10'/></g>");
    const Source flock{"Assets/Sky/Flock.prefab", "Flock.prefab",
                       Blob("<object><skeleton data='../Bird.skel' play='fly'/>\n"
                            "<object><skeleton data='../Bird.skel' play='swim'/></object></object>")};
    BuildTemplates({&flock, 1}, content);
    EXPECT_THAT(content.Problems(), testing::ElementsAre("Flock.prefab:2: Assets/Bird.skel has no animation \"swim\""));
}

using Files = std::vector<std::pair<std::string, std::string>>;

// The files may come in any order: a skeleton can stand before the sheet that it needs.
Content BuildAll(const Files& files) {
    std::vector<Source> sources;
    for (const auto& [name, text] : files) sources.push_back({"Assets/" + name, name, Blob(text)});
    Content content;
    RunBuilders(sources, content);
    return content;
}

/// The compiled file on one line, with single quotes.
std::string Compiled(const Content& content, const std::string& name) {
    std::string text;
    // Splitting at white space drops the indentation. A word that opens a tag is joined to the one
    // before it and any other gets one space, so two elements on two lines become <a x='1'/><b/>.
    for (const std::string& word :
         Engine::SplitWords(WriteXml(DataNode::Decode(content.Find("Assets/" + name)->data.View())))) {
        text += (word.starts_with('<') ? "" : " ") + word;
    }
    std::ranges::replace(text, '"', '\'');
    return text;
}

TEST_F(SceneBuildersTest, PacksPartsThatAreDrawnOverOneAnother) {
    // Both circles lie left of the sheet's edge and over one another, with centres at -149,1 and
    // -150,0. Without packing, that would be refused as too close.
    const Content content = BuildAll({
        {"Bird.skel", "<skeleton sheet='Bird.svg'><slot name='wing' bone='root'/></skeleton>"},
        {"Bird.svg", Svg("<g id='wing' transform='translate(1 1)'><circle cx='-150' r='10'/></g>"
                         "<g id='tail' data-pivot='-140 5'><circle cx='-150' r='20'/></g>",
                         "data-pack='true'")},
    });
    EXPECT_THAT(content.Problems(), testing::IsEmpty());
    const auto parts = Engine::SheetPart::ReadAtlas(content.Find("Assets/Bird.atlas.txt")->data.View());
    ASSERT_EQ(parts.size(), 2);
    // Packing may put a part anywhere, so only the way from its centre to its pivot can be
    // compared. The wing's pivot 1,1 less its centre -149,1 is 150,0.
    EXPECT_EQ(parts[0].pivot - parts[0].area.Centre(), (Engine::Vec2{150, 0}));
    // The tail takes its pivot from data-pivot: -140,5 less -150,0 is 10,5.
    EXPECT_EQ(parts[1].pivot - parts[1].area.Centre(), (Engine::Vec2{10, 5}));
    const Engine::Vec2 apart = parts[0].area.Centre() - parts[1].area.Centre();
    // With the margin of 2 the parts reach 12 and 22 from their centres. Two squares stay clear of
    // each other if their centres are at least the sum, 34, apart along one axis.
    EXPECT_GE(std::max(std::abs(apart.x), std::abs(apart.y)), 12 + 22);
    // The areas must also fit into the picture that was really made, not into the 99 by 99 of the
    // sheet.
    const Engine::Vec2 size = Engine::SpriteRecord::Decode(content.Find("Assets/Bird.png")->data.View()).size;
    for (const auto& part : parts) {
        EXPECT_LE(part.area.x + part.area.width, size.x);
        EXPECT_LE(part.area.y + part.area.height, size.y);
    }
}

TEST_F(SceneBuildersTest, ATemplateIsLaidOverTheOneItIncludes) {
    const Content content = BuildAll({
        {"Kit/Dot.svg", Svg("")},
        {"Kit/Glow.prefab", "<object><sprite picture='Dot.png'/></object>"},
        {"Kit/Lamp.prefab",
         "<object from='Glow.prefab' tag='Lamp' scale='2'><body/><object name='A' tag='a'/></object>"},
        {"Red.prefab",
         "<object from='Kit/Lamp.prefab' scale='3'><sprite color='#F00'/><body remove='true'/>"
         "<object name='A' angle='9'/><object from='Kit/Glow.prefab' before='A'/></object>"},
    });
    EXPECT_THAT(content.Problems(), testing::IsEmpty());
    // The outer file wins: scale 3 replaces 2, while the tag Lamp is kept. The sprite keeps its
    // picture, found from the folder of Glow.prefab, and gains the colour. The child A is matched
    // by name, so it keeps its tag and gets the angle. The added object takes its name from its
    // file and goes before A. The attributes from, before and remove leave no trace.
    EXPECT_EQ(Compiled(content, "Red.prefab"),
              "<object tag='Lamp' scale='3'><sprite picture='Assets/Kit/Dot.png' color='#F00'/>"
              "<object name='Glow'><sprite picture='Assets/Kit/Dot.png'/></object>"
              "<object name='A' tag='a' angle='9'/></object>");
}

// A bird with one slot and two animations, and a second sheet whose only group fits none of its
// slots.
const Files Aviary{
    {"Bird.svg", Svg("<g id='wing' transform='translate(50 50)'><circle r='10'/></g>")},
    {"Hat.svg", Svg("<g id='hat' transform='translate(50 50)'><circle r='10'/></g>")},
    {"Bird.skel",
     "<skeleton sheet='Bird.svg'><bone name='body'><bone name='wing'/></bone><slot name='wing'/>"
     "<animation name='fly' length='2'/><animation name='sit'/></skeleton>"},
};

Content BuildWithBirds(const std::string& name, const std::string& text) {
    // Works on a copy, so that the shared set stays the same for the next case.
    Files files = Aviary;
    files.emplace_back(name, text);
    return BuildAll(files);
}

TEST_F(SceneBuildersTest, ASkeletonTakesRigAndAnimationsFromAnother) {
    const Content content =
        BuildWithBirds("Owls/Owl.skel",
                       "<skeleton from='../Bird.skel'><animation name='fly'><turn bone='hat' keys='1:9'/></animation>"
                       "<bone name='wing' angle='5'><bone name='hat'/></bone><slot name='hat'/>"
                       "<skin name='smart' sheet='../Hat.svg'/></skeleton>");
    EXPECT_THAT(content.Problems(), testing::IsEmpty());
    // Elements are matched by name at any depth: the bone wing is written at the top level, yet
    // its angle and its child go to the one inside body. The new slot follows the old one. The
    // animation fly is replaced as a whole, so its length of 2 is gone, while sit is taken over.
    EXPECT_EQ(
        Compiled(content, "Owls/Owl.skel.bytes"),
        "<skeleton sheet='Assets/Bird.svg'><bone name='body'><bone name='wing' angle='5'><bone name='hat'/></bone>"
        "</bone><slot name='wing'/><slot name='hat'/><animation name='fly'><turn bone='hat' keys='1:9'/>"
        "</animation><animation name='sit'/><skin name='smart' sheet='../Hat.svg'/></skeleton>");
    // The material lists the picture of the inherited sheet first and that of the skin behind it.
    EXPECT_EQ(content.Find("Assets/Owls/Owl_Material.mat")->data.View(), "Assets/Bird.png\nAssets/Hat.png\n");
}

TEST_F(SceneBuildersTest, NamesWhatIsWrongWithIncludesSkinsAndStates) {
    // An include must be of the same kind, so a template can't take a skeleton that does exist.
    // The skin "default" needs no declaration, and in "fly run" only the unknown animation is
    // named.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"X.prefab", "<object from='Y.prefab'/>", "there is no .prefab file Assets/Y.prefab"},
        {"X.prefab", "<object from='Bird.skel'/>", "there is no .prefab file"},
        {"X.prefab", "<object><object from='X.prefab'/></object>", "includes itself"},
        {"X.skel", "<skeleton from='Bird.skel'><slot name='tail' remove='true'/></skeleton>", "no such element"},
        {"X.skel", "<skeleton from='Bird.skel'><skin name='a' sheet='Hat.svg'/></skeleton>", "no slot shows"},
        {"X.skel", "<skeleton from='Bird.skel'><skin name='a'/></skeleton>", "the skin has no part"},
        {"X.prefab", "<object><skeleton data='Bird.skel' skins='default a'/></object>", "has no skin \"a\""},
        {"X.prefab", "<object><skeleton data='Bird.skel'/><animator loops='fly run'/></object>",
         "no animation \"run\""},
        {"X.prefab", "<object><animator><state name='sit'/></animator></object>", "there is no skeleton"},
        {"X.prefab", "<object><animator><state name='a' clip='A.anim'/></animator></object>", "there is no clip"},
    };
    for (const auto& [name, text, problem] : cases) {
        EXPECT_THAT(BuildWithBirds(name, fmt::format("\n{}", text)).Problems(),
                    testing::ElementsAre(
                        testing::AllOf(testing::StartsWith(fmt::format("{}:2: ", name)), testing::HasSubstr(problem))));
    }
}

}  // namespace
}  // namespace ContentBuild
