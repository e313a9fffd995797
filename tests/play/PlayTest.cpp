/*
 * Checks the driver that stands in for a player's finger and eyes. The tests hang small widgets
 * under the UI root, press or tap them through Play and count the clicks that arrive, or compare
 * what TextFaults reports as one text is reworded and moved.
 */
#include "support/driver/Play.h"

#include "engine/ui/Root.h"
#include "engine/ui/SceneView.h"
#include "engine/ui/Text.h"
#include "support/EngineTest.h"
#include "support/driver/TextFaults.h"

namespace Engine {
namespace {

class Player : public EngineTest {
protected:
    template <class T>
    static Ref<T> Add(const Ref<UI::Component>& parent, const char* name, Vec2 position) {
        const Ref<T> widget = UI::Make<T>();
        widget->SetName(name);
        widget->SetPosition(position);
        widget->SetSize({100, 100});
        parent->AddChild(widget);
        return widget;
    }
};

TEST_F(Player, PressesOnlyWhatAFingerCouldReach) {
    const Ref<UI::Component> root = &UI::Root::Instance();
    // Both buttons are named buy, but clicks are counted on this one. The bare name must find the
    // other, added later, and the path must find this one.
    const auto button = Add<UI::Graph>(Add<UI::Component>(root, "shop", {300, 200}), "buy", {});
    Add<UI::Graph>(root, "buy", {900, 200});
    int clicks = 0;
    button->OnClick().Set(Bind(scope_, [&] { ++clicks; }));

    Play::Press("buy");
    EXPECT_EQ(clicks, 0) << "the topmost one is meant";
    Play::Press("shop/buy");
    EXPECT_EQ(clicks, 1);

    // Covers the same square as the shop's button. It is disposed of before the button is hidden,
    // so the second throw has the hidden button as its one cause.
    const auto cover = Add<UI::Graph>(root, "cover", {300, 200});
    EXPECT_THROW(Play::Press("shop/buy"), std::runtime_error);
    cover->Dispose();
    button->SetVisible(false);
    EXPECT_THROW(Play::WaitFor("shop/buy", 1), std::runtime_error);
}

TEST_F(Player, TapsWithAHandThatDriftsButStaysOnWhatItPresses) {
    const auto small = Add<UI::Graph>(&UI::Root::Instance(), "small", {300, 200});
    small->SetSize({8, 8});
    int clicks = 0, drifts = 0;
    small->OnClick().Set(Bind(scope_, [&] { ++clicks; }));
    const auto& touches = Sandbox::Current().touches;
    for (int round = 0; round < 50; ++round) {
        const Vec2 beside{900, 500};
        // The middle of the 8 by 8 button, where each tap must click. On empty ground the finger
        // must land more than 4 away, farther than half that button's width.
        Play::Tap({304, 204});
        Play::Tap(beside);
        drifts += (touches.back().point - beside).Length() > 4;
    }
    EXPECT_EQ(clicks, 50);
    EXPECT_EQ(drifts, 50);
}

TEST_F(Player, SeesWhatIsWrongWithAText) {
    const auto frame = Add<UI::Component>(&UI::Root::Instance(), "frame", {1850, 200});
    const auto text = Add<UI::Text>(frame, "text", {});
    const struct {
        const char* text;
        TextFit fit;
        float x;
        bool clips;
        std::string fault;
    } cases[] = {
        {"Fine", TextFit::Wrap, -100, false, ""},
        {"one two three four", TextFit::Wrap, -100, false, "leaves its box"},
        {"Marvellous", TextFit::Shrink, -100, false, "is shrunk below 80 %"},
        {"Fine", TextFit::Wrap, 30, false, "leaves the screen"},
        {"Fine", TextFit::Wrap, -30, true, "is cut off"},
        {"{0}", TextFit::Wrap, -100, true, ""},
        {"{0}", TextFit::Wrap, -100, false, "shows a placeholder"},
        {"\U0001F984", TextFit::Wrap, -100, false, "lacks a glyph"},
        {"好", TextFit::Wrap, -100, false, "holds Chinese"},
    };
    for (const auto& [words, fit, x, clips, fault] : cases) {
        text->SetText(words);
        text->SetFit(fit);
        // With the frame at 1850 and a width of 100, -100 spans 1750 to 1850, 30 ends at 1980, and
        // -30 loses 30 to a clipping frame. Clipped at -100 nothing is visible, so the placeholder
        // is no fault.
        text->SetX(x);
        frame->SetClips(clips);
        std::string found;
        // Joining the lines makes an unexpected second fault break the comparison too.
        for (const std::string& line : TextFaults()) found += line.substr(line.rfind("\" ") + 2);
        EXPECT_EQ(found, fault) << words;
    }

    const auto speaker = SceneObject::Create("speaker");
    speaker->Add<UI::SceneView>()->SetContent(frame);
    // Inside a scene object's view this position must not count as leaving the screen.
    text->SetX(-5000);
    EXPECT_EQ(TextFaults(), std::vector<std::string>{"speaker/frame/text: \"好\" holds Chinese"});
    speaker->SetActive(false);
    EXPECT_TRUE(TextFaults().empty());
}

}  // namespace
}  // namespace Engine
