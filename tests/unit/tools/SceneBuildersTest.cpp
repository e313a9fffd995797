#include "assets/SceneBuilders.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

#include "engine/anim/Skeleton.h"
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
    EXPECT_EQ(parts[0].pivot, (Engine::Vec2{40, 30}));
    EXPECT_EQ(parts[0].area, (Engine::Rect{31, 16, 28, 28}));
    EXPECT_TRUE(content.Has("Assets/Bird_Material.mat") && content.Has("Assets/Bird.skel.bytes"));
}

TEST_F(SceneBuildersTest, NamesWhatIsWrongWithASheet) {
    const auto part = [](const char* id, const char* transform) {
        return fmt::format("<g id='{}' transform='{}'><circle r='10'/></g>", id, transform);
    };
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
    Content content = Build("<g id='wing' transform='translate(50 50)'><circle r='10'/></g>");
    const Source flock{"Assets/Sky/Flock.prefab", "Flock.prefab",
                       Blob("<object><skeleton data='../Bird.skel' play='fly'/>\n"
                            "<object><skeleton data='../Bird.skel' play='swim'/></object></object>")};
    BuildTemplates({&flock, 1}, content);
    EXPECT_THAT(content.Problems(), testing::ElementsAre("Flock.prefab:2: Assets/Bird.skel has no animation \"swim\""));
}

}  // namespace
}  // namespace ContentBuild
