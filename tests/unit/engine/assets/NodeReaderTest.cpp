/*
 * Feeds small XML nodes to a NodeReader and checks both the values it returns and the DataReport
 * it fills. The report is examined after the reader's block has closed, so problems added as late
 * as the reader's destruction count too. The last test sends nodes through Encode and Decode
 * instead.
 */
#include "engine/assets/NodeReader.h"

#include <gmock/gmock.h>

#include "support/TestAssets.h"

namespace Engine {
namespace {

using TestAssets::Xml;

TEST(NodeReaderTest, ReadsTypedValuesAndNotesLinks) {
    const DataNode node = Xml(R"(<a n="-1.5" v="2" w="1 2" c="#F0F" on="yes" side="right" p="../Art/x.png"/>)");
    DataReport report{.file = "Assets/Things/a.prefab"};
    {
        NodeReader reader(node, report);
        EXPECT_EQ(reader.Number("n"), -1.5f);
        // One number fills both parts: "2" gives {2, 2}.
        EXPECT_EQ(reader.Vector2("v"), (Vec2{2, 2}));
        // Parts missing from the text come from the fallback: "1 2" over {0, 0, 7} gives {1, 2,
        // 7}.
        EXPECT_EQ(reader.Vector3("w", {0, 0, 7}), (Vec3{1, 2, 7}));
        EXPECT_EQ(reader.Colour("c"), Color::Rgb(0xFF00FF));
        EXPECT_TRUE(reader.Flag("on"));
        EXPECT_EQ(reader.Choice("side", {{"left", 1}, {"right", 2}}, 0), 2);
        EXPECT_EQ(reader.Integer("absent", 9), 9);
        // The path is resolved against the folder of report.file and is the single link counted
        // below.
        EXPECT_EQ(reader.AssetPath("p", "picture"), "Assets/Art/x.png");
    }
    EXPECT_TRUE(report.problems.empty());
    EXPECT_EQ(report.links.size(), 1u);
}

TEST(NodeReaderTest, EveryMistakeIsOneProblemAtItsLine) {
    // The getters never ask for "typo", so an attribute nobody reads is a problem as well, while
    // absent ones are none.
    for (const std::string attribute : {R"(n="1x")", R"(n="nan")", R"(i="1.5")", R"(v="1 2 3")", R"(c="#12345")",
                                        R"(on="1")", R"(side="up")", R"(typo="1")"}) {
        const DataNode node = Xml("\n\n<a " + attribute + "/>");
        DataReport report;
        {
            NodeReader reader(node, report);
            reader.Number("n");
            reader.Integer("i");
            reader.Vector2("v");
            reader.Colour("c");
            reader.Flag("on");
            reader.Choice("side", {{"left", 1}}, 0);
        }
        ASSERT_EQ(report.problems.size(), 1u) << attribute;
        EXPECT_EQ(report.problems[0].line, 3);
        EXPECT_THAT(report.problems[0].text, testing::HasSubstr(node.attributes[0].name));
    }
}

TEST(NodeReaderTest, TheCompiledFormRefusesEndlessNesting) {
    DataNode node = Xml("<a b='c'> text </a>");
    EXPECT_EQ(DataNode::Decode(node.Encode()).text, "text");
    // Wraps the node MaxDepth times, which makes MaxDepth + 1 levels.
    for (int i = 0; i < DataNode::MaxDepth; ++i) node = {.children = {node}};
    EXPECT_THROW(DataNode::Decode(node.Encode()), FormatError);
}

}  // namespace
}  // namespace Engine
