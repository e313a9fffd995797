/*
 * Checks how windows show, hide, stack, go away and answer going back, mostly by comparing an
 * ordered diary of what happened. The windows, the hooks and the click handlers write words into
 * that one diary, and TakeDiary yields what was noted since it was last taken. So a test empties
 * it after its setup and then looks at the effect of a single input. Hooks belong to the Window
 * class and must be set before the shows and hides they are to note.
 */
#include <fmt/ranges.h>

#include "UiTest.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/BackKey.h"

namespace Engine::UI {
namespace {

/// Writes each of its steps into the diary; `slow` ones take 0.1 s to hide.
class NotingWindow final : public Window {
public:
    NotingWindow(std::vector<std::string>& diary, const Ref<Component>& content) : diary_(diary) {
        SetContent(content);
    }
    bool slow = false;
    bool disposesInOnHide = false;

private:
    // The tests expect plain "init", which holds only if the window has its parent before OnInit
    // runs.
    void OnInit() override { diary_.push_back(Parent() ? "init" : "init off the root"); }
    void OnShown() override { diary_.push_back("shown"); }
    void DoHideAnimation() override {
        if (!slow) return HideImmediately();
        // HideImmediately ends the hide that Hide began; until the fade calls it, the window stays
        // on the root.
        TweenAlpha(this, 0.3f, 0.1).OnComplete(Bind(this, &Window::HideImmediately));
    }
    void OnHide() override {
        diary_.push_back("hidden");
        if (disposesInOnHide) Dispose();
    }

    std::vector<std::string>& diary_;
};

class Windows : public UiTest {
protected:
    Windows() {
        // The button covers x 80 to 100 and y 0 to 20, so a tap at (10, 50) hits the window and
        // not its button.
        AddPackage("Boxes", {{"Box.panel", R"(<panel w="100" h="100" solid="true">
            <component name="frame"><button name="closeButton" x="80" w="20" h="20"/></component></panel>)"}});
    }

    Ref<NotingWindow> MakeWindow(float x = 0) {
        const auto window = Make<NotingWindow>(diary_, Packages::Create<Component>("Boxes", "Box"));
        window->SetX(x);
        window->RemovedFromStage().Add(Note("removed"));
        return window;
    }
    void NoteHooks() {
        Window::SetHooks(Delegate<Window&>::Ignoring(Note("before show")),
                         Delegate<Window&>::Ignoring(Note("before hide")));
    }
    // The diary outlasts the windows that are still open when the run ends.
    void TearDown() override { NewRun(); }
};

TEST_F(Windows, GoThroughTheirStepsInOrder) {
    NoteHooks();
    const auto window = MakeWindow();
    window->Show();
    window->Show();
    EXPECT_THAT(TakeDiary(), ElementsAre("before show", "init", "shown"));
    Player::Press("closeButton");
    EXPECT_THAT(TakeDiary(), ElementsAre("before hide", "hidden", "removed"));
    window->Hide();
    window->Show();
    EXPECT_THAT(TakeDiary(), ElementsAre("before show", "shown"));
}

TEST_F(Windows, EveryWayOutRunsEachHookOnceAlsoWhenAHandlerDisposesTheWindow) {
    const std::function<void(NotingWindow&)> ways[] = {
        [](NotingWindow& window) { window.Hide(); },
        [](NotingWindow& window) { window.HideImmediately(); },
        [](NotingWindow& window) { window.Dispose(); },
        [](NotingWindow& window) { window.RemoveFromParent(); },
        [](NotingWindow& window) { Make<Component>()->AddChild(&window); },
        [](NotingWindow&) { Player::Tap({500, 500}); },
        [](NotingWindow&) { Player::Press("closeButton"); },
        [](NotingWindow& window) {
            window.disposesInOnHide = true;
            window.Hide();
        },
        [](NotingWindow& window) {
            window.slow = true;
            window.Hide();
            window.Hide();
            window.Dispose();
        },
    };
    NoteHooks();
    // The root is made first, otherwise its own widgets would be counted as left over by the loop.
    const int widgets = (Root::Instance(), Toolkit::WidgetCount());
    for (const auto& leave : ways) {
        SCOPED_TRACE(&leave - ways);
        const auto window = MakeWindow();
        // Disposes the window in the middle of its removal notice; the handler added next must
        // still be called.
        window->RemovedFromStage().Add(Bind(window, &Window::Dispose));
        window->RemovedFromStage().Add(Note("still told"));
        window->ShowAsPopup();
        TakeDiary();
        leave(*window);
        RunSeconds(0.2);
        EXPECT_THAT(TakeDiary(), ElementsAre("before hide", "hidden", "removed", "still told"));
        EXPECT_FALSE(window);
    }
    EXPECT_EQ(Toolkit::WidgetCount(), widgets + 1);  // the one new parent
}

TEST_F(Windows, HooksStayBalancedWhenTheyDisposeTheWindowOrAHandlerShowsItAgain) {
    int open = 0;
    bool refuse = true;
    // The void() gives both branches of the conditional the same type. A window disposed in its
    // own show hook must still reach the hide hook, or the count would stay at 1.
    Window::SetHooks(Bind(scope_, [&](Window& window) { ++open, refuse ? window.Dispose() : void(); }),
                     Bind(scope_, [&](Window&) { --open; }));
    MakeWindow()->Show();
    EXPECT_EQ(open, 0);

    refuse = false;
    const auto window = MakeWindow();
    // Runs while the hide is finishing: the count goes 1, 0, 1, and the window must not be left
    // marked as hiding.
    window->RemovedFromStage().Add(Bind(window, [window] { window->Show(); }));
    window->Show();
    window->Hide();
    EXPECT_TRUE(window->IsShowing() && !window->IsHiding());
    EXPECT_EQ(open, 1);
    // The handler that shows it again is still attached, yet disposal must win.
    window->Dispose();
    EXPECT_EQ(open, 0);
    EXPECT_EQ(Root::Instance().ChildCount(), 0);
}

TEST_F(Windows, NoHandlerHearsTheRunEndAndWhatAWindowMakesThenGoesToo) {
    struct Leaving final : Window {
        void OnHide() override { SceneObject::Create("Late"); }
    };
    Toolkit::Instance();  // older than the scene's objects, so it ends after them
    const auto window = Make<Leaving>();
    window->RemovedFromStage().Add(Bind(window, [] { ADD_FAILURE() << "the game has gone by now"; }));
    window->Show();
    NewRun();
    EXPECT_FALSE(Scenes::FindByTag(""));
}

TEST_F(Windows, AHidingWindowTakesNoTouchesButKeepsItsBarrier) {
    const auto panel = Show(R"(<panel size="full" solid="true"/>)");
    const auto window = MakeWindow();
    // Leaves 0.1 s between the press and the removal, in which a tap must reach neither the window
    // nor the panel.
    window->slow = true;
    window->SetModal(true);
    window->Show();
    panel->OnClick().Set(Note("panel"));
    window->OnClick().Set(Note("window"));
    TakeDiary();

    Player::Press("closeButton");
    Player::TapExactly({10, 50});
    EXPECT_THAT(TakeDiary(), IsEmpty());
    RunSeconds(0.1);
    Player::Tap({10, 50});
    EXPECT_THAT(TakeDiary(), ElementsAre("hidden", "removed", "panel"));
}

TEST_F(Windows, TheModalLayerLiesBelowTheTopmostVisibleModalWindow) {
    // The white graph is the one thing drawn, so its tint tells how much the modal layer darkens.
    Show(R"(<panel w="10" h="10"><graph w="10" h="10" color="#FFFFFF"/></panel>)");
    const auto lower = MakeWindow(0), upper = MakeWindow(200), tip = MakeWindow(400);
    lower->SetModal(true);
    upper->SetModal(true);
    for (const auto& window : {lower, upper, tip}) window->Show();
    // Gives one sign per window from left to right: + if the window can be touched, - if the modal
    // layer lies over it.
    const auto reachable = [&] {
        std::string which;
        for (const float x : {50, 250, 450})
            which += Root::Instance().ObjectAt({x, 50})->Name() == "ModalLayer" ? '-' : '+';
        return which;
    };
    // Shown in the order lower, upper, tip, the layer sits just under upper and covers lower
    // alone.
    EXPECT_EQ(reachable(), "-++");
    ASSERT_EQ(Drawn().QuadCount(), 1);
    EXPECT_NEAR(Drawn().Vertices()[0].tint[0], 0.3 * 255, 1);

    upper->SetDarkens(false);
    EXPECT_EQ(reachable(), "-++");
    EXPECT_EQ(Drawn().Vertices()[0].tint[0], 255);
    // The order is now upper, tip, lower, so the layer under lower covers the other two.
    lower->BringToFront();
    EXPECT_EQ(reachable(), "+--");
    lower->SetVisible(false);
    EXPECT_EQ(reachable(), "-++");
    // With lower invisible and upper gone no visible modal window is left, so the layer goes as
    // well.
    upper->Dispose();
    EXPECT_FALSE(Root::Instance().ObjectAt({900, 900}));
}

TEST_F(Windows, ATouchHidesThePopupsAboveTheOneTouchedAndGivesNothingToWhatComesToLight) {
    const auto panel = Show(R"(<panel size="full" solid="true"/>)");
    const auto first = MakeWindow(0), second = MakeWindow(200), third = MakeWindow(400);
    first->SetModal(true);
    for (const auto& window : {first, second, third}) window->ShowAsPopup();
    panel->OnClick().Set(Note("panel"));
    first->OnClick().Set(Note("first"));
    TakeDiary();

    Player::Tap({10, 50});
    EXPECT_THAT(TakeDiary(), ElementsAre("hidden", "removed", "hidden", "removed", "first"));
    // Lies outside the popup: it hides first, and the panel that comes to light gets no click.
    Player::Tap({900, 900});
    EXPECT_THAT(TakeDiary(), ElementsAre("hidden", "removed"));
}

TEST_F(Windows, GoingBackLeavesWhatLiesInFrontAndNothingBelowIt) {
    // Left without its closing so that a case can add attributes such as visible.
    constexpr const char* Way = R"(<graph name="way" w="50" h="50" back="true")";
    // A way back counts if it is visible and part of it is uncovered: 30 of its 50 rows may be
    // hidden, but not all 50. One without area still works under a cover. A touchable panel in
    // front that has no usable way stops the search, an untouchable one is passed over.
    const struct {
        std::string front, left;
    } cases[] = {
        {fmt::format("<panel>{}/></panel>", Way), "front"},
        {fmt::format(R"(<panel>{}/><graph w="50" h="30"/></panel>)", Way), "front"},
        {fmt::format(R"(<panel>{}/><graph w="50" h="50"/></panel>)", Way), ""},
        {fmt::format(R"(<panel>{} visible="false"/></panel>)", Way), ""},
        {fmt::format(R"(<panel touchable="false">{}/></panel>)", Way), "below"},
        {R"(<panel><graph name="way" w="0" h="0" back="true"/><graph size="full"/></panel>)", "front"},
        {R"(<panel><graph name="way" w="50" h="50"/></panel>)", ""},
    };
    const auto below = Show(fmt::format(R"(<panel size="full">{}/></panel>)", Way));
    below->Child("way")->OnClick().Set(Note("below"));
    for (const auto& [front, left] : cases) {
        const auto panel = Show(front);
        panel->Child("way")->OnClick().Set(Note("front"));
        GoBack();
        EXPECT_EQ(fmt::format("{}", fmt::join(TakeDiary(), " ")), left) << front;
        panel->Dispose();
    }

    const auto box = MakeWindow(), popup = MakeWindow();
    box->Show();
    // Going back hides a popup even without a close button; the plain window stays open without
    // one, as the last GoBack shows.
    popup->SetCloseButton(nullptr);
    popup->ShowAsPopup();
    popup->slow = true;
    for (int press = 0; press < 2; ++press) GoBack();  // the second meets what the first one hides
    RunSeconds(0.2);
    EXPECT_TRUE(box->IsShowing() && !popup->IsShowing());
    GoBack();
    EXPECT_FALSE(box->IsShowing());
    box->SetCloseButton(nullptr);
    box->Show();
    GoBack();
    EXPECT_TRUE(box->IsShowing());
}

TEST_F(Windows, StayCentredOrFullWhenTheScreenOrTheirContentChanges) {
    const auto centred = Make<Window>();
    centred->CentreOnRoot();
    centred->SetContent(Packages::Create<Component>("Boxes", "Box"));
    const auto full = Make<Window>();
    full->SetContent(Show(R"(<panel size="full"/>)"));
    full->CentreOnRoot();

    Screen::SetSize({2400, 1080});
    centred->Content()->SetHeight(200);
    // Centred means (2400 - 100) / 2 = 1150 across and (1080 - 200) / 2 = 440 down.
    EXPECT_EQ(centred->Box(), (Rect{1150, 440, 100, 200}));
    EXPECT_EQ(full->Box(), (Rect{0, 0, 2400, 1080}));
    EXPECT_EQ(full->Content()->Box(), full->Box());
}

TEST_F(Windows, OneThatIsShownWhileItHidesStays) {
    const auto window = MakeWindow();
    window->slow = true;
    window->Show();
    NoteHooks();
    window->Hide();
    RunFrames(3);
    window->Show();
    // Long enough for the old fade to end and hide the window, had the second show not called it
    // off.
    RunSeconds(1);
    EXPECT_TRUE(window->IsShowing() && !window->IsHiding());
    EXPECT_EQ(window->Alpha(), 1);
    EXPECT_EQ(diary_, (std::vector<std::string>{"init", "shown", "before hide", "before show", "shown"}));
}

}  // namespace
}  // namespace Engine::UI
