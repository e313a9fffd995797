/*
 * Builds a few packages of panels with four faults among them and compares the full list of
 * problems, then the bundle of one panel.
 */
#include "assets/panels/PanelBuilder.h"

#include <gmock/gmock.h>

#include "support/EngineTest.h"

namespace ContentBuild {
namespace {

using PanelBuilderTest = Engine::EngineTest;

// The short name is the one that problems begin with, while the full path is the one to look the
// panel up by.
Source File(const std::string& name, std::string xml) {
    return {"Assets/Res/UI/" + name, name, Blob(std::move(xml))};
}

TEST_F(PanelBuilderTest, NamesEachFaultOnceInTheFileThatHasIt) {
    // Kit is shared, so the shop may use its Key. Mail is not, so its Letter is unknown there.
    // Lost has no package file at all.
    const Source sources[] = {
        File("Kit/Kit.package", "<package shared='true'/>"),
        File("Kit/Parts/Key.panel", "<button>\n<image src='face'/></button>"),
        File("Lost/Lonely.panel", "<panel/>"),
        File("Mail/Letter.panel", "<panel/>"),
        File("Mail/Panel_Mail.package", "<package/>"),
        File("Shop/Panel_Shop.package", "<package/>"),
        File("Shop/Shop.panel", "<panel><part is='Key'/>\n<part is='Letter'/>\n<text en.fontsize='9'/></panel>"),
    };
    Content content;
    BuildPanels(sources, content);

    using testing::StartsWith;
    // The missing face is told once, in Key.panel, though the shop uses that part too.
    EXPECT_THAT(content.Problems(),
                testing::ElementsAre(StartsWith("Kit/Parts/Key.panel:2: there is no picture \"face\""),
                                     StartsWith("Lost/Lonely.panel:1: its folder needs"),
                                     StartsWith("Shop/Shop.panel:2: there is no part \"Letter\""),
                                     StartsWith("Shop/Shop.panel:3: <text> has no attribute \"fontsize\"")));
    EXPECT_EQ(content.Find("Assets/Res/UI/Kit/Parts/Key.panel")->bundle, "kit_desc");
}

}  // namespace
}  // namespace ContentBuild
