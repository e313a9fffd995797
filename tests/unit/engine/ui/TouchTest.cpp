#include "UiTest.h"
#include "engine/input/Input.h"
#include "engine/ui/List.h"

namespace Engine::UI {
namespace {

using UiTouches = UiTest;

TEST_F(UiTouches, HitTheTopmostVisibleAndTouchableObject) {
    const struct {
        const char* above;
        const char* hit;
    } cases[] = {
        {R"(<graph name="top" w="50" h="50" alpha="0"/>)", "top"},
        {R"(<graph name="top" w="50" h="50" visible="false"/>)", "below"},
        {R"(<graph name="top" w="50" h="50" scale="0"/>)", "below"},
        {R"(<component name="top" w="50" h="50"/>)", "below"},
        {R"(<component name="top" w="50" h="50" solid="true"/>)", "top"},
        {R"(<component touchable="false"><graph name="in" w="50" h="50"/></component>)", "below"},
        {R"(<component w="5" h="5"><graph name="in" w="50" h="50"/></component>)", "in"},
        {R"(<component w="5" h="5" clip="true"><graph name="in" w="50" h="50"/></component>)", "below"},
    };
    for (const auto& [above, hit] : cases) {
        const auto panel =
            Show(std::string(R"(<panel size="full"><graph name="below" w="50" h="50"/>)") + above + "</panel>");
        EXPECT_EQ(Root::Instance().ObjectAt({20, 20})->Name(), hit) << above;
        EXPECT_FALSE(Root::Instance().ObjectAt({70, 20}));
        panel->Dispose();
    }
}

TEST_F(UiTouches, GoUpThroughTheParentsAndClickWhatHoldsBothPressAndRelease) {
    const auto panel = Show(R"(<panel><graph name="a" w="50" h="50"/><graph name="b" x="50" w="50" h="50"/></panel>)");
    panel->SetName("panel");
    const auto note = [&](std::string kind) {
        return Bind(scope_, [this, kind](const TouchContext& touch) {
            diary_.push_back(kind + " " + touch.hit->Name() + ">" + touch.handled->Name());
        });
    };
    for (const Ref<Widget>& widget : {panel->Child("a"), panel->Child("b"), Ref<Widget>(panel)}) {
        widget->OnTouchBegin().Set(note("begin"));
        widget->OnTouchEnd().Set(note("end"));
        widget->OnClick().Set(note("click"));
    }
    Player::Tap({10, 10});
    EXPECT_THAT(TakeDiary(),
                ElementsAre("begin a>a", "begin a>panel", "end a>a", "end a>panel", "click a>a", "click a>panel"));

    panel->Child("b")->OnTouchMove().Set(Note("move"));
    Player::Drag({10, 10}, {60, 10}, 0.02);
    EXPECT_THAT(TakeDiary(),
                ElementsAre("begin a>a", "begin a>panel", "move", "end b>b", "end b>panel", "click b>panel"));

    Player::TouchDown({10, 10});
    Input::PutCancel();
    RunFrames();
    EXPECT_THAT(TakeDiary(), ElementsAre("begin a>a", "begin a>panel", "end a>a", "end a>panel"));
}

TEST_F(UiTouches, FollowAnObjectThatCapturedThemAndMayBeKeptFromClicking) {
    const auto panel = Show(R"(<panel><graph name="a" w="50" h="50"/><graph name="b" x="50" w="50" h="50"/></panel>)");
    const Ref<Widget> a = panel->Child("a");
    const auto note = Bind(
        scope_, [this](const TouchContext& touch) { diary_.push_back(touch.hit ? touch.hit->Name() : "nothing"); });
    a->OnTouchBegin().Set(Bind(scope_, [](const TouchContext& touch) { touch.Capture(); }));
    a->OnTouchMove().Set(note);
    a->OnTouchEnd().Set(note);
    a->OnClick().Set(Note("click"));
    Player::Drag({0, 10}, {120, 10}, 0.05);
    Player::TapExactly({10, 10});
    EXPECT_THAT(TakeDiary(), ElementsAre("a", "b", "nothing", "nothing", "a", "click"));

    a->OnTouchBegin().Set(Bind(scope_, [](const TouchContext& touch) { touch.CancelClick(); }));
    Player::TapExactly({10, 10});
    EXPECT_THAT(TakeDiary(), ElementsAre("a"));
}

TEST_F(UiTouches, TheSecondPressOfADoubleClickIsMeantForWhatTheFirstOneHit) {
    const auto veil =
        Show(R"(<panel w="300" h="50" solid="true"><graph name="button" x="200" w="50" h="50"/></panel>)");
    const auto panel = Show(R"(<panel><list name="list" row="Row" w="50" h="50"/>
                                   <graph name="below" x="100" w="200" h="150"/><graph name="top" x="100" w="50" h="50"/></panel>)",
                            {{"Row.panel", R"(<button w="50" h="50"/>)"}});
    const auto list = panel->Child<List>("list");
    const auto top = panel->Child("top");
    panel->Child("below")->OnClick().Set(Note("below"));
    Root::Instance().AddChild(veil);  // on top
    veil->SetY(100);
    veil->Child("button")->OnClick().Set(Note("button"));
    const auto drawRow = [&] {
        list->ReturnAllRows();
        list->EmptyPool();
        list->AddRow()->OnClick().Set(Note("row"));
    };
    const auto changeMeaning = [](const Ref<Widget>& clicked, bool takesBack = false) {
        TouchContext{.handled = clicked}.EndDoubleClick(takesBack);
    };
    const auto tap = [&](Vec2 place) {
        Player::TouchDown(place);
        if (Input::PointerWentDown() && !IsPointerOverUI()) diary_.push_back("world");
        Player::TouchUp(place);
    };
    const struct {
        const char* what;
        std::function<void()> onClick;
        Vec2 first, second;
        double pause;
        std::vector<std::string> heard;
    } cases[] = {
        {"the same thing", {}, {120, 20}, {120, 20}, 0, {"top", "top"}},
        {"what it has uncovered", [&] { top->SetVisible(false); }, {120, 20}, {120, 20}, 0.3, {"top"}},
        {"the same, but later", [&] { top->SetVisible(false); }, {120, 20}, {120, 20}, 0.4, {"top", "below"}},
        {"something apart", [&] { top->SetVisible(false); }, {120, 20}, {180, 20}, 0, {"top", "below"}},
        {"the world", [&] { panel->SetVisible(false); }, {120, 20}, {120, 20}, 0, {"top"}},
        {"what lay below an idle panel", [&] { veil->SetVisible(false); }, {120, 120}, {120, 120}, 0.3, {}},
        {"a button that it had missed", {}, {190, 120}, {210, 120}, 0, {"button"}},
        {"a row drawn anew", [&] { drawRow(); }, {20, 20}, {20, 20}, 0, {"row", "row"}},
        {"what means something else by then", [&] { changeMeaning(top); }, {120, 20}, {120, 20}, 0.3, {"top"}},
        {"the same, but later", [&] { changeMeaning(top); }, {120, 20}, {120, 20}, 0.4, {"top", "top"}},
        {"what would take it back", [&] { changeMeaning(top, true); }, {120, 20}, {120, 20}, 0.75, {"top"}},
        {"the same, but later", [&] { changeMeaning(top, true); }, {120, 20}, {120, 20}, 0.8, {"top", "top"}},
        {"what a click from code left alone", [&] { changeMeaning(veil); }, {120, 20}, {120, 20}, 0, {"top", "top"}},
        {"a row that has changed", [&] { changeMeaning(list), drawRow(); }, {20, 20}, {20, 20}, 0, {"row"}},
        {"the world twice", {}, {400, 400}, {400, 400}, 0, {"world", "world"}},
    };
    for (const auto& [what, onClick, first, second, pause, heard] : cases) {
        Player::Wait(1);
        panel->SetVisible(true);
        top->SetVisible(true);
        veil->SetVisible(true);
        drawRow();
        Scope scope;
        top->OnClick().Set(Note("top"));
        if (onClick) Root::Instance().OnClick().Set(Bind(scope, onClick));
        tap(first);
        Player::Wait(pause);
        tap(second);
        EXPECT_EQ(TakeDiary(), heard) << what;
    }
}

TEST_F(UiTouches, ASlowOrStrayingDoubleClickLeavesOpenWhatItHasOpened) {
    const auto garden = Show(R"(<panel><button name="open" w="100" h="100"/></panel>)");
    const auto card = Show(R"(<panel size="full"><graph name="mask" size="full"/>
        <button name="ok" w="30" h="30"/></panel>)");
    const auto prize = Show(R"(<panel size="full" solid="true"/>)");
    const auto popup = Make<Window>();
    popup->SetPosition({300, 300});
    popup->SetModal(true);
    const auto open = garden->Child("open");
    const auto close = Bind(card, [card] { card->SetVisible(false); });
    prize->OnClick().Set(Bind(prize, [prize] { prize->SetVisible(false); }));
    const struct {
        const char* what;
        std::function<void()> onClick;
        Vec2 second;
        double pause;
        bool staysOpen;
    } cases[] = {
        {"beside a popup", [&] { popup->ShowAsPopup(); }, {40, 40}, 0.75, true},
        {"beside a popup, but later", [&] { popup->ShowAsPopup(); }, {40, 40}, 0.8, false},
        {"on a card", [&] { card->SetVisible(true); }, {40, 40}, 0.75, true},
        {"on a card, but elsewhere", [&] { card->SetVisible(true); }, {90, 40}, 0.75, false},
        {"on its button", [&] { card->SetVisible(true); }, {20, 20}, 0.45, false},
        {"on what closes anywhere", [&] { prize->SetVisible(true); }, {40, 40}, 0.35, true},
        {"on what closes anywhere, but later", [&] { prize->SetVisible(true); }, {40, 40}, 0.45, false},
        {"astray on a card", [&] { card->SetVisible(true); }, {140, 135}, 0.25, true},
        {"astray on a card, but later", [&] { card->SetVisible(true); }, {140, 135}, 0.3, false},
        {"astray beside a popup", [&] { popup->ShowAsPopup(); }, {140, 135}, 0.25, true},
        {"too far off for a double click", [&] { card->SetVisible(true); }, {145, 145}, 0, false},
    };
    for (const auto& [what, onClick, second, pause, staysOpen] : cases) {
        popup->Hide();
        card->SetVisible(false);
        prize->SetVisible(false);
        Player::Wait(1);
        Scope scope;
        for (const char* way : {"mask", "ok"}) card->Child(way)->OnClick().Set(close);
        open->OnClick().Set(Bind(scope, onClick));
        Player::Tap({35, 35});
        Player::Wait(pause);
        Player::Tap(second);
        EXPECT_EQ(popup->IsShowing() || card->IsVisible() || prize->IsVisible(), staysOpen) << what;
    }
}

TEST_F(UiTouches, APressThatIsMeantForNothingStartsNoDoubleClickItself) {
    const auto panel = Show(R"(<panel><graph name="below" w="50" h="50"/><graph name="top" w="50" h="50"/></panel>)");
    panel->Child("below")->OnClick().Set(Note("below"));
    panel->Child("top")->OnClick().Set(Bind(panel, [panel] { panel->Child("top")->SetVisible(false); }));
    for (int tap = 0; tap < 4; ++tap) {
        Player::TapExactly({20, 20});
        Player::Wait(0.15);
    }
    EXPECT_THAT(TakeDiary(), ElementsAre("below"));
}

TEST_F(UiTouches, AClickFromCodeSelectsAndTellsButIsSilent) {
    const auto button = Show<Button>(R"(<button mode="toggle" sound="click" visible="false"/>)");
    SetSoundPlayer(Bind(scope_, [this](const std::string& sound) { diary_.push_back(sound); }));
    button->OnChanged().Set(Note("changed"));
    button->OnClick().Set(Note("clicked"));
    button->Click();
    EXPECT_TRUE(button->IsSelected());
    EXPECT_THAT(TakeDiary(), ElementsAre("changed", "clicked"));
}

TEST_F(UiTouches, AClickThatNoButtonAnswersHasTheTapSound) {
    const auto panel = Show(R"(<panel><graph name="shade" w="50" h="50"/><graph name="paper" x="60" w="50" h="50"/>
        <button name="quiet" x="120" w="50" h="50"/></panel>)");
    SetSoundPlayer(Bind(scope_, [this](const std::string& sound) { diary_.push_back(sound); }), "tap");
    Root::Instance().OnClick().Set(Bind(scope_, [] {}));
    for (const char* name : {"shade", "quiet"}) panel->Child(name)->OnClick().Set(Note(name));

    for (const char* name : {"shade", "paper", "quiet"}) Player::Press(name);
    EXPECT_THAT(TakeDiary(), ElementsAre("tap", "shade", "quiet"));
}

TEST_F(UiTouches, APanelMayCloseItselfFromItsOwnButton) {
    const auto panel = Show(R"(<panel><button name="close" w="50" h="50" mode="toggle"/></panel>)");
    const auto button = panel->Child<Button>("close");
    button->OnClick().AddOnce(Bind(panel, &Widget::Dispose));
    button->OnClick().AddOnce(Bind(panel, [&] { diary_.push_back("the closed panel's own"); }));
    panel->OnClick().AddOnce(Note("the closed panel"));
    Root::Instance().OnClick().AddOnce(Note("root"));

    Player::Press("close");
    EXPECT_FALSE(button);
    EXPECT_THAT(TakeDiary(), ElementsAre("root"));
    EXPECT_TRUE(IsPointerOverUI());  // or the tap would reach the garden below
    RunFrames();
    EXPECT_FALSE(IsPointerOverUI());
}

TEST_F(UiTouches, WhatGoesOrIsDisabledUnderTheFingerGetsNoClick) {
    const std::function<void(Widget&)> changes[] = {
        [](Widget& button) { button.Dispose(); },         [](Widget& button) { button.RemoveFromParent(); },
        [](Widget& button) { button.SetEnabled(false); }, [](Widget& button) { button.SetGreyed(true); },
        [](Widget& button) { button.SetVisible(false); },
    };
    for (const auto& change : changes) {
        const auto button = Show<Button>(R"(<button w="50" h="50"/>)");
        button->OnClick().Set(Note("click"));
        Player::TouchDown({10, 10});
        change(*button);
        Player::TouchUp({10, 10});
        EXPECT_THAT(TakeDiary(), IsEmpty());
        if (button) button->Dispose();
    }
}

TEST_F(UiTouches, EqualHandlersAreKeptOnceAndAFailingOneStopsNoOther) {
    const auto button = Show<Button>(R"(<button w="50" h="50" sound="tick"/>)");
    const Delegate<> click = Note("click");
    SetSoundPlayer(Bind(scope_, [&](const std::string& sound) { diary_.push_back(sound); }));
    button->OnClick().AddOnce(Bind(scope_, [] { throw std::runtime_error("broken handler"); }));
    button->OnClick().AddOnce(click);
    button->OnClick().AddOnce(click);
    Player::Tap({10, 10});
    EXPECT_THAT(TakeDiary(), ElementsAre("tick", "click"));

    SetSoundsOn(false);
    button->OnClick().Remove(click);
    Player::Tap({10, 10});
    EXPECT_THAT(TakeDiary(), IsEmpty());
    EXPECT_EQ(TakeMessages("broken handler"), 2);
}

TEST_F(UiTouches, AButtonShowsThePageOfItsStateAndSkipsMissingOnes) {
    const auto button = Show<Button>(R"(<button w="50" h="50" mode="toggle" text="off" selectedText="on">
        <text name="title"/><controller name="button" pages="up down over disabled"/></button>)");
    const auto page = [&] { return button->GetController("button")->PageName(); };
    button->OnChanged().Add(Note("changed"));
    button->OnClick().Set(Bind(scope_, [&] { diary_.push_back(button->IsSelected() ? "selected" : "not selected"); }));

    Input::PutHover(Screen::FlipY({10, 10}));
    RunFrames();
    EXPECT_EQ(page(), "over");
    Player::TouchDown({10, 10});
    EXPECT_EQ(page(), "down");
    Player::TouchUp({10, 10});
    EXPECT_EQ(page(), "down");
    EXPECT_THAT(TakeDiary(), ElementsAre("changed", "selected"));
    EXPECT_THAT(Player::Texts(), ElementsAre("on"));

    button->SetEnabled(false);
    EXPECT_EQ(page(), "disabled");
    Input::PutHoverEnd();
    RunFrames();
    button->SetSelected(false);
    button->SetEnabled(true);
    EXPECT_EQ(page(), "up");
    EXPECT_THAT(TakeDiary(), IsEmpty());
}

TEST_F(UiTouches, ADisabledPageThatTheGameChoseStaysWhenThePointerLeaves) {
    const auto button =
        Show<Button>(R"(<button w="50" h="50"><controller name="button" pages="up disabled"/></button>)");
    Input::PutHover(Screen::FlipY({10, 10}));
    RunFrames();
    button->SetTouchable(false);
    button->GetController("button")->SetPage("disabled");
    RunFrames();
    EXPECT_EQ(button->GetController("button")->PageName(), "disabled");
}

TEST_F(UiTouches, ChoicesAndTheirControllerFollowEachOther) {
    const auto panel = Show(R"(<panel><button name="a" w="50" h="50" chooses="tabs:one"/>
        <button name="b" x="50" w="50" h="50" chooses="tabs:two"/><controller name="tabs" pages="one two"/></panel>)");
    const auto a = panel->Child<Button>("a"), b = panel->Child<Button>("b");
    const auto tabs = panel->GetController("tabs");
    tabs->OnChanged().Set(Note("page"));
    b->OnChanged().Add(Note("b"));
    EXPECT_TRUE(a->IsSelected());

    Player::Press("b");
    Player::Press("b");
    EXPECT_THAT(TakeDiary(), ElementsAre("page", "b"));
    EXPECT_TRUE(b->IsSelected() && !a->IsSelected());
    tabs->SetPage("one");
    EXPECT_THAT(TakeDiary(), ElementsAre("page"));
    EXPECT_TRUE(a->IsSelected() && !b->IsSelected());
}

}  // namespace
}  // namespace Engine::UI
