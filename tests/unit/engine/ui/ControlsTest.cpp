#include "UiTest.h"
#include "engine/app/Snapshot.h"
#include "engine/input/Input.h"
#include "engine/ui/ComboBox.h"
#include "engine/ui/SceneView.h"
#include "engine/ui/TextInput.h"

namespace Engine::UI {
namespace {

using Kind = Keystroke::Kind;

class UiControls : public UiTest {
protected:
    Ref<TextInput> ShowInput(const std::string& attributes) {
        return Show<TextInput>(R"(<input w="200" h="200" prompt="Name" )" + attributes + R"(>
            <component name="field" size="full"><text name="prompt"/><text name="text" markup="true"/></component>
            </input>)");
    }

    Ref<ComboBox> ShowCombo(int y) {
        const auto combo = Show<ComboBox>(
            fmt::format(R"(<combo y="{}" w="200" h="50" dropdown="Drop"><text name="title"/></combo>)", y),
            {{"Drop.panel", R"(<component w="9" h="400"><list name="list" row="Row" size="full"/></component>)"},
             {"Row.panel", R"(<button w="9" h="50"><text name="title"/></button>)"}});
        combo->SetItems({"All", "Rose", "Iris"}, {"0", "17", "4"});
        combo->OnChanged().Set(Note("changed"));
        return combo;
    }

    void Strike(std::initializer_list<Keystroke> strokes) {
        for (const Keystroke& stroke : strokes) Input::PutKeystroke(stroke);
        RunFrames();
    }
};

TEST_F(UiControls, AnInputEditsWholeCharactersWithinItsLimit) {
    const auto input = ShowInput(R"(maxLength="5")");
    input->Focus();
    const struct {
        std::initializer_list<Keystroke> strokes;
        const char* text;
    } cases[] = {
        {{{Kind::Left}, {Kind::Backspace}, {Kind::Text, "x"}}, "ax园"},
        {{{Kind::Home}, {Kind::Backspace}, {Kind::Left}, {Kind::Delete}, {Kind::Right}, {Kind::Text, "x"}}, "花x园"},
        {{{Kind::Home}, {Kind::End}, {Kind::Right}, {Kind::Delete}, {Kind::Text, "x"}}, "a花园x"},
        {{{Kind::Left}, {Kind::Text, "1\r\n\t2345"}}, "a花12园"},
        {{{Kind::Composing, "dingding"}, {Kind::Backspace}, {Kind::Enter}, {Kind::Text, "丁"}}, "a花园丁"},
        {{{Kind::Composing, "ding"}}, "a花园"},
        {{{Kind::Text, "\xFF"}}, "a花园\uFFFD"},
        {{{Kind::Enter}, {Kind::Text, "x"}}, "a花园"},
        {{{Kind::SelectAll}, {Kind::Composing, ""}, {Kind::Text, "x"}, {Kind::Text, "y"}}, "xy"},
        {{{Kind::SelectAll}, {Kind::Backspace}}, ""},
        {{{Kind::SelectAll}, {Kind::Left}, {Kind::Text, "x"}}, "a花x园"},
    };
    for (const auto& [strokes, text] : cases) {
        input->SetText("a花园");
        input->Focus();
        Strike(strokes);
        EXPECT_EQ(input->GetText(), text);
    }
}

TEST_F(UiControls, EnterSubmitsUnlessTheInputMethodIsAtWorkInThatFrame) {
    const auto input = ShowInput({});
    input->OnSubmit().Set(Note("submitted"));
    input->Focus();
    Strike({{Kind::Composing, "hua"}});
    Strike({{Kind::Enter}});
    // Some hand the key on with which they were told to take the word.
    Strike({{Kind::Text, "花"}, {Kind::Composing, ""}, {Kind::Enter}});
    EXPECT_THAT(TakeDiary(), IsEmpty());
    Strike({{Kind::Enter}});
    EXPECT_THAT(TakeDiary(), ElementsAre("submitted"));
    EXPECT_TRUE(Input::TypingArea());
}

TEST_F(UiControls, AnInputHasTheFocusFromAClickUntilATouchElsewhereOrItsEnd) {
    const auto input = ShowInput({});
    input->OnUsed().Set(Note("used"));
    Strike({{Kind::Text, "lost"}});
    EXPECT_THAT(Player::Texts("field"), testing::Contains("Name"));

    Player::Tap({100, 100});
    EXPECT_THAT(TakeDiary(), ElementsAre("used"));
    Player::Type("[size=9]a long line that does not fit");
    EXPECT_THAT(Player::Texts(), ElementsAre("[size=9]a long line that does not fit"));
    EXPECT_EQ(Player::Find("text").As<Text>()->Layout().CharacterCount(), 37);
    EXPECT_NEAR(Input::TypingArea().value().x, 200, 4);

    const std::function<void()> ends[] = {[] { Player::Tap({900, 900}); }, [&] { input->SetVisible(false); },
                                          [&] { input->Dispose(); }};
    for (const auto& end : ends) {
        input->SetVisible(true);
        input->Focus();
        RunFrames();
        end();
        RunFrames();
        EXPECT_FALSE(Input::TypingArea());
    }
}

TEST_F(UiControls, AnInputOfSeveralLinesTakesEnterAndMovesBetweenThem) {
    const auto input = ShowInput(R"(multiline="true")");
    input->Focus();
    Player::Type("00\n\n00\n");
    Strike({{Kind::Text, "0"}, {Kind::Up}, {Kind::Text, "1"}, {Kind::Up}, {Kind::Up}, {Kind::End}, {Kind::Text, "2"}});
    EXPECT_EQ(input->GetText(), "002\n\n010\n0");
}

TEST_F(UiControls, AComboBoxTellsOnlyOfANewChoiceOfThePlayer) {
    const auto combo = ShowCombo(0);
    combo->SetValue("4");
    EXPECT_EQ(combo->Title(), "Iris");
    for (int i = 0; i < 2; ++i) {
        Player::Tap({150, 25});
        EXPECT_EQ(Player::Texts("Dropdown").size(), 3u);
        Player::Wait(0.3);
        Player::Tap({150, 125});
        EXPECT_FALSE(combo->IsOpen());
    }
    EXPECT_THAT(TakeDiary(), ElementsAre("changed"));
    EXPECT_EQ(combo->Value(), "17");
    EXPECT_THAT(Player::Texts(), ElementsAre("Rose"));
}

TEST_F(UiControls, AComboBoxOpensWhereThereIsRoomAndLeavesNoListBehind) {
    const auto combo = ShowCombo(1000);
    const std::function<void()> ends[] = {[] { Player::Tap({900, 900}); }, [] { Player::Tap({150, 1025}); },
                                          [&] { combo->SetVisible(false); }, [&] { combo->Dispose(); }};
    for (const auto& end : ends) {
        combo->SetVisible(true);
        Player::Tap({150, 1025});
        const Ref<Widget> dropdown = Player::Find("Dropdown");
        EXPECT_EQ(dropdown->Box(), (Rect{0, 850, 200, 150}));
        end();
        RunFrames(2);
        EXPECT_FALSE(dropdown || Player::Find("Dropdown"));
    }
    EXPECT_THAT(TakeDiary(), IsEmpty());
}

TEST_F(UiControls, AMaskCutsThePictureAndTheTouchesAlike) {
    Screen::SetSize({192, 108});
    // Its left half is clear, and only the source still has it after the first drawing.
    const auto half = Texture::CreateDeferred(40, 1, [] {
        return [](std::span<std::uint8_t> bytes) {
            std::ranges::fill(bytes.first(80), 0);
            std::ranges::fill(bytes.subspan(80), 255);
            return true;
        };
    });
    const struct {
        const char* shape;
        const char* inside;  // at the corner and left and right of the middle of its box, and outside it
    } cases[] = {
        {R"(<graph name="m" x="400" y="400" w="400" h="400"/>)", "###."},
        {R"(<graph name="m" x="400" y="400" w="400" h="400" radius="150"/>)", ".##."},
        {R"(<loader name="m" x="400" y="400" w="400" h="400" fit="stretch"/>)", "..#."},
        {R"(<loader name="m" x="400" y="400" w="400" h="400" fit="stretch" pivot="0.5" mirrored="true"/>)", "##.."},
        {R"(<graph name="m" x="400" y="400" w="400" h="400" visible="false"/>)", "...."},
    };
    for (const auto& [shape, inside] : cases) {
        const auto panel =
            Show(std::string(R"(<panel size="full" mask="m"><graph size="full" color="#F00"/>)") + shape + "</panel>");
        if (const auto loader = panel->Child<Loader>("m")) loader->SetRegion({half, Batch::WholeTexture, {40, 1}});
        for (const bool reversed : {false, true}) {
            panel->SetMaskReversed(reversed);
            const Pixels picture = Snapshot::Take(Drawn());
            std::string drawn, touched;
            for (const auto [x, y] : {std::pair(41, 41), {50, 60}, {70, 60}, {100, 60}}) {
                drawn += (picture.At(x, y)[0] > 200) != reversed ? '#' : '.';
                touched += static_cast<bool>(Root::Instance().ObjectAt(Vec2(x, y))) != reversed ? '#' : '.';
            }
            EXPECT_EQ(drawn, inside) << shape << reversed;
            EXPECT_EQ(touched, inside) << shape << reversed;
        }
        panel->Dispose();
    }
}

TEST_F(UiControls, AViewFollowsItsObjectAndTheCameraButNeverTurnsOrTakesTouches) {
    AddPackage("Test", {{"Tag.panel", R"(<panel w="100" h="50" pivot="0.5 1" anchor="true">
                                           <graph size="full" color="#FFF"/></panel>)"}});
    SceneObject::Create()->Add<Camera>(Camera::Authored{.halfHeight = 2.7f, .main = true});
    const auto object = SceneObject::Create();
    object->SetPosition({1, 1, 0});
    object->SetLocalAngles({0, 180, 30});
    const auto content = object->Add<SceneView>(SceneView::Authored{{}, "Test", "Tag"})->Content();
    ASSERT_EQ(Drawn().QuadCount(), 1);
    EXPECT_LT((Drawn().Vertices()[0].position - Vec2{1060, 240}).Length(), 0.01f);
    EXPECT_LT((Drawn().Vertices()[2].position - Vec2{1260, 340}).Length(), 0.01f);
    EXPECT_FALSE(Root::Instance().ObjectAt({1160, 300}));
    object->DestroyNow();
    EXPECT_FALSE(content);
}

TEST_F(UiControls, WhatIsKeptInTheSafeAreaFollowsIt) {
    Screen::SetSize({1200, 540}, {50, 10, 1130, 530});
    const auto panel = Show(R"(<panel size="full"><group size="safe"><graph name="near" x="5" w="9" h="9"/>
        <graph name="far" x="right" y="bottom" w="9" h="9"/></group></panel>)");
    EXPECT_EQ(panel->Child("near")->Position(), (Vec2{105, 0}));
    EXPECT_EQ(panel->Child("far")->Position(), (Vec2{2351, 1051}));
    Screen::SetSize({1920, 1440});
    EXPECT_EQ(panel->Child("near")->Position(), (Vec2{5, 0}));
    EXPECT_EQ(panel->Child("far")->Position(), (Vec2{1911, 1431}));
}

TEST_F(UiControls, VariablesFillEveryLaterTextAndBringNoMarkup) {
    const auto text = Show<Text>(R"(<text markup="true" text="{hero=Lily}"/>)");
    EXPECT_EQ(text->GetText(), "{hero=Lily}");
    text->SetVariable("pet", "[size=9]");
    EXPECT_EQ(text->GetText(), "Lily");
    text->SetText("[color=#ff0000]{pet=Puff}[/color]");
    EXPECT_EQ(text->Layout().LineText(0), "[size=9]");
}

}  // namespace
}  // namespace Engine::UI
