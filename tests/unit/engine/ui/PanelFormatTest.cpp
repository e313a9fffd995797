#include "UiTest.h"

namespace Engine::UI {
namespace {

using PanelFormat = UiTest;

TEST_F(PanelFormat, PlacesAndRelationsFollowTheParentsSize) {
    const struct {
        const char* attributes;
        Rect before, after;  // in a parent of 200 × 100, then of 300 × 160
    } cases[] = {
        {R"(x="10" y="20" w="30" h="40")", {10, 20, 30, 40}, {10, 20, 30, 40}},
        {R"(x="center+5" y="bottom-10" w="30" h="40")", {90, 50, 30, 40}, {140, 110, 30, 40}},
        {R"(x="right" y="middle" w="30" h="40" pivot="0.5" anchor="true")", {170, 30, 30, 40}, {270, 60, 30, 40}},
        {R"(x="center" w="fill-40" h="fill")", {20, 0, 160, 100}, {20, 0, 260, 160}},
        {R"(x="10" y="20" w="30" h="40" keep="left right bottom")", {10, 20, 30, 40}, {10, 80, 130, 40}},
        {R"(x="10" w="30" h="40" keep="left:other.right height:other.width")", {10, 0, 30, 40}, {110, 0, 30, 140}},
    };
    for (const auto& [attributes, before, after] : cases) {
        const auto panel = Show(std::string(R"(<panel w="200" h="100"><graph name="it" )") + attributes +
                                R"(/><graph name="other" w="fill"/></panel>)");
        EXPECT_EQ(panel->Child("it")->Box(), before) << attributes;
        panel->SetSize({300, 160});
        EXPECT_EQ(panel->Child("it")->Box(), after) << attributes;
    }
}

TEST_F(PanelFormat, ABadgeGrowsWithItsTextAndKeepsItsAnchoredEdge) {
    const auto panel = Show(R"(<panel w="500"><part is="Badge" name="badge" x="right" text="1"/></panel>)",
                            {{"Badge.panel", R"(<label w="60" h="40" keep="width:title">
                                  <text name="title" text="0" x="center"/></label>)"}});
    const auto badge = panel->Child<Label>("badge");
    const auto title = badge->TitleText();
    const float padding = badge->Width() - title->Width();
    badge->SetTitle("12345");
    EXPECT_GT(title->TextWidth(), 60);
    EXPECT_NEAR(badge->Width(), title->TextWidth() + padding, 1e-3);
    EXPECT_NEAR(title->X(), padding / 2, 1e-3);
    EXPECT_NEAR(badge->X() + badge->Width(), 500, 1e-3);
}

TEST_F(PanelFormat, PagesAndTransitionsKeepTheirPlacesOnAWiderScreen) {
    Screen::SetSize({2120, 1080});
    const auto panel = Show(R"(<panel size="full"><graph name="it" x="1800" w="100" keep="right"/>
        <controller name="c" pages="out in"><set page="in" what="it" x="1700"/></controller>
        <transition name="t"><tween what="it" x="1920 ~" time="1"/></transition></panel>)");
    const auto it = panel->Child("it");
    panel->GetController("c")->SetPage("in");
    EXPECT_EQ(it->X(), 1900);
    Screen::SetSize({2020, 1080});
    panel->GetController("c")->SetPage("out");
    EXPECT_EQ(it->X(), 1900);
    panel->GetTransition("t")->Play();
    EXPECT_EQ(it->X(), 2020);
    RunSeconds(1);
    EXPECT_EQ(it->X(), 1900);
}

TEST_F(PanelFormat, APageGivesBackWhatItReplacedAndLeavesTheOwnFlagAlone) {
    const auto panel = Show(R"(<panel><text name="price" text="{0} gold"/><graph name="mark"/>
        <controller name="state" pages="normal sold">
          <set page="sold" what="price" text="sold"/><show page="sold" what="mark"/>
        </controller></panel>)");
    const auto state = panel->GetController("state");
    const auto price = panel->Child<Text>("price");
    state->OnChanged().Add(Note("changed"));
    price->Format(5);
    panel->Child("mark")->SetVisible(true);
    EXPECT_FALSE(Player::Find("mark"));

    state->SetPage("sold");
    state->SetPage(1);
    state->SetPage(2);
    state->SetPage("gone");
    EXPECT_EQ(TakeMessages("has no page"), 2);
    EXPECT_THAT(TakeDiary(), ElementsAre("changed"));
    EXPECT_EQ(price->GetText(), "sold");
    EXPECT_TRUE(Player::Find("mark"));

    state->SetPage(0);
    EXPECT_EQ(price->GetText(), "5 gold");
    price->Format(6);
    EXPECT_EQ(price->GetText(), "6 gold");
}

TEST_F(PanelFormat, PartsComeFromSharedPackagesWithTheirStylesAndTakeOverrides) {
    AddPackage("Kit", {{"Kit.package", R"(<package shared="true"><defaults for="text" style="body"/>
                           <style name="body" fontSize="30"/><style name="big" style="body" en.fontSize="50"/></package>)"},
                       {"Key.panel", R"(<button w="100" h="40"><image name="face" src="card" size="full"/>
                           <text name="title" style="big" size="full"/></button>)"}});
    Packages::SetBranch("en");
    const auto panel = Show(R"(<panel><text name="plain"/><part is="Key" name="buy" w="300" tc="买{0}" en="Buy {0}">
        <set what="face" src="dot"/><graph name="extra" x="right" w="10"/></part></panel>)");
    const auto buy = panel->Child<Button>("buy");
    buy->Format(3);
    buy->Format(4);
    EXPECT_THAT(Player::Texts("buy"), ElementsAre("Buy 4"));
    EXPECT_EQ(buy->TitleText()->FontSize(), 50);
    EXPECT_EQ(panel->Child<Text>("plain")->FontSize(), 30);
    EXPECT_EQ(buy->Child("face")->Width(), 300);
    EXPECT_EQ(buy->Child<Image>("face")->Address(), "ui://Test/dot");
    EXPECT_EQ(buy->Child("extra")->X(), 290);
}

TEST_F(PanelFormat, WhatIsShownStaysThroughAnotherBranchAndTheEndOfItsPackage) {
    const int id = AddPackage("Test", {{"Sign.panel", R"(<panel><image src="dot"/><text tc="中" en="E"/></panel>)"},
                                       {"Logo.panel", R"(<text text="any"/>)"},
                                       {"Logo.en.panel", R"(<text text="English"/>)"}});
    for (const char* branch : {"tc", "en"}) {
        Packages::SetBranch(branch);
        for (const char* name : {"Sign", "Logo"}) Root::Instance().AddChild(Packages::Create("Test", name));
    }
    const int quads = Drawn().QuadCount();
    Packages::Remove(id);
    resources_->Close();
    EXPECT_THAT(Player::Texts(), ElementsAre("中", "any", "E", "English"));
    EXPECT_EQ(Drawn().QuadCount(), quads);
    EXPECT_FALSE(Packages::FindPicture("ui://Test/dot"));
    EXPECT_FALSE(Packages::Create("Test", "Sign"));
    EXPECT_EQ(TakeMessages("is not loaded"), 1);
}

TEST_F(PanelFormat, AFaultIsOneLineWithFileAndLineAndTheRestIsStillMade) {
    const std::pair<const char*, const char*> cases[] = {
        {R"(<graph colour="#FFF"/>)", "<graph> has no attribute \"colour\""},
        {R"(<graph x="centre"/>)", "\"centre\" in x=\"centre\" is no usable number"},
        {R"(<imgae/>)", "<imgae> cannot stand here"},
        {R"(<image src="dto"/>)", "there is no picture \"dto\""},
        {R"(<part is="Frmae"/>)", "there is no part \"Frmae\""},
        {R"(<part is="Main"/>)", "the part \"Main\" contains itself"},
        {R"(<list row="Rwo"/>)", "there is no part \"Rwo\""},
        {R"(<list columns="-1"/>)", "\"columns\" must be from 0 to"},
        {R"(<list scroll="vertical" direction="horizontal"/>)", "a list scrolls in the direction of its rows"},
        {R"(<component mask="hoel"/>)", "mask: there is no child \"hoel\""},
        {R"(<input/>)", "an input needs a component \"field\""},
        {R"(<text style="hugh"/>)", "there is no style \"hugh\""},
        {R"(<text en="Buy"/>)", "the text needs both languages"},
        {R"(<graph name="fine"/>)", "there is another child \"fine\""},
        {R"(<graph keep="left:nobody"/>)", "keep: there is no sibling or child \"nobody\""},
        {R"(<button chooses="tabs:one"/>)", "\"tabs:one\" names no controller"},
        {R"(<controller name="c" pages="a"><show page="b" what="fine"/></controller>)", "there is no page \"b\""},
        {R"(<controller name="c" pages="a"><set page="a" what="fine" text="x"/></controller>)",
         "<set> has no attribute"},
        {R"(<transition name="t"><tween what="fien" x="0 1" time="1"/></transition>)", "there is no child \"fien\""},
        {R"(<transition name="t"><tween what="fine" x="1" time="1"/></transition>)", "\"x\" needs a value to start"},
    };
    for (const auto& [line, problem] : cases) {
        const auto panel = Show(std::string("<panel><graph name=\"fine\"/>\n") + line + "</panel>");
        EXPECT_EQ(TakeMessages(std::string("Test/Main.panel:2: ") + problem), 1) << line;
        EXPECT_TRUE(panel->Child("fine"));
    }
}

}  // namespace
}  // namespace Engine::UI
