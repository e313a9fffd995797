#include "UiTest.h"
#include "engine/base/Clock.h"
#include "engine/ui/BackKey.h"
#include "engine/ui/Scroller.h"

namespace Engine::UI {
namespace {

class FinalPresses : public UiTest {
protected:
    /// Presses every half second until the diary has an entry, and answers after how many seconds that was.
    double ClickOn(Vec2 place, double longest = 3) {
        for (double passed = 0; passed <= longest; passed += 0.5) {
            Player::TapExactly(place);
            if (!TakeDiary().empty()) return passed;
            Player::Wait(0.5 - 2 * Clock::FrameSeconds);
        }
        return -1;
    }
};

TEST_F(FinalPresses, CountOnceItHasStoodForAMomentHoweverItCameUp) {
    const auto panel = Show(R"(<panel><button name="pay" w="50" h="50" final="true"/>
        <controller name="state" pages="offer other"><show page="offer" what="pay"/></controller></panel>)");
    panel->Child("pay")->OnClick().Set(Note("paid"));
    const auto window = Make<Window>();
    window->SetModal(true);
    const auto state = panel->GetController("state");
    const std::pair<std::function<void()>, std::function<void()>> ways[] = {
        {[&] { panel->RemoveFromParent(); }, [&] { Root::Instance().AddChild(panel); }},
        {[&] { panel->SetVisible(false); }, [&] { panel->SetVisible(true); }},
        {[&] { window->Show(); }, [&] { window->Hide(); }},
        {[&] { state->SetPage("other"); }, [&] { state->SetPage("offer"); }},
    };
    for (const auto& [away, back] : ways) {
        away();
        Player::Wait(3);
        back();
        Player::Wait(0.7);
        Player::Tap({20, 20});
        EXPECT_THAT(TakeDiary(), IsEmpty());
        Player::Wait(0.1);
        Player::Tap({20, 20});
        EXPECT_THAT(TakeDiary(), ElementsAre("paid"));
    }
}

TEST_F(FinalPresses, DontEndASeriesThatWasMeantForSomethingElse) {
    const auto panel = Show(R"(<panel visible="false"><button name="pay" w="300" h="50" final="true"/></panel>)");
    panel->Child("pay")->OnClick().Set(Note("paid"));
    const struct {
        const char* what;
        Vec2 before;
        double pause, heardAfter;
    } cases[] = {
        {"goes on at one place", {20, 20}, 0.5, 2},
        {"has paused", {20, 20}, 0.85, 0.5},
        {"has moved away", {400, 20}, 0.5, 1},
        {"goes on upon it elsewhere", {120, 20}, 0.5, 2},
    };
    for (const auto& [what, before, pause, heardAfter] : cases) {
        panel->SetVisible(false);
        Player::Wait(1);
        ClickOn(before, 1);  // on the world
        panel->SetVisible(true);
        Player::Wait(pause - 0.5 + 2 * Clock::FrameSeconds);
        EXPECT_NEAR(ClickOn({20, 20}), heardAfter, 0.1) << what;
    }
}

TEST_F(FinalPresses, AreHeardAtOnceOnWhatAClickHasBroughtUpAndLookGreyedUntilTheyAre) {
    const auto panel = Show(R"(<panel><button name="price" w="300" h="50"/>
        <button name="ok" x="200" w="100" h="50" visible="false" final="true"><image src="dot"/></button></panel>)");
    const auto ok = panel->Child("ok");
    ok->OnClick().Set(Note("paid"));
    const auto isGreyed = [] { return std::ranges::any_of(Drawn().Runs(), &Batch::Run::hasGrey); };
    const struct {
        const char* what;
        Vec2 click;
        double comesAfter, hearsAfter;
    } cases[] = {
        {"on a click", {20, 20}, 0.3, 0},
        {"on a click at the same place", {220, 20}, 0, 0.8},
        {"on a click that nobody answered", {400, 400}, 0.3, 0.8},
        {"by itself", {20, 20}, 0.45, 0.8},
    };
    for (const auto& [what, click, comesAfter, hearsAfter] : cases) {
        SCOPED_TRACE(what);
        ok->SetVisible(false);
        Player::Wait(3);
        Player::Tap(click);
        Player::Wait(comesAfter);
        ok->SetVisible(true);
        RunFrames(hearsAfter > 0 ? Clock::FramesIn(hearsAfter) - 1 : 0);
        EXPECT_EQ(isGreyed(), hearsAfter > 0);
        RunFrames(hearsAfter > 0 ? 3 : 0);
        EXPECT_FALSE(isGreyed());
        Player::Tap({220, 20});
        EXPECT_THAT(TakeDiary(), ElementsAre("paid"));
    }
}

TEST_F(FinalPresses, InAWindowThatASingleClickHasOpenedWaitOnlyRightUnderIt) {
    const auto shop = Show(R"(<panel><button name="card" w="600" h="50"/></panel>)");
    const auto window =
        Show(R"(<panel visible="false"><button name="ok" x="200" w="300" h="50" final="true"/></panel>)");
    window->Child("ok")->OnClick().Set(Note("paid"));
    shop->Child("card")->OnClick().Set(Bind(window, [window] { window->SetVisible(true); }));
    const struct {
        const char* what;
        int clicks;
        Vec2 on, then;
        double hearsAfter;
    } cases[] = {
        {"beside it", 1, {170, 20}, {210, 20}, 0.5},
        {"no farther off than a hand drifts", 1, {190, 20}, {210, 20}, 1},
        {"under it", 1, {210, 20}, {210, 20}, 1},
        {"under it, but pressed elsewhere", 1, {210, 20}, {450, 20}, 1},
        {"under the last of a series", 2, {210, 20}, {210, 20}, 2},
    };
    for (const auto& [what, clicks, on, then, hearsAfter] : cases) {
        for (int click = 0; click < clicks; ++click) {
            window->SetVisible(false);
            Player::Wait(click == 0 ? 3 : 0.5);
            Player::TapExactly(on);
        }
        Player::Wait(0.5);
        EXPECT_NEAR(ClickOn(then) + 0.5, hearsAfter, 0.1) << what;
    }
}

TEST_F(FinalPresses, AreHeardAtOnceWhenTheBackKeyHasClosedWhatLayOverThem) {
    const auto panel = Show(R"(<panel><button name="pay" w="50" h="50" final="true"/></panel>)");
    panel->Child("pay")->OnClick().Set(Note("paid"));
    const auto popup = Make<Window>();
    popup->SetModal(true);
    popup->ShowAsPopup();
    Player::Wait(3);
    GoBack();
    Player::Tap({20, 20});
    EXPECT_THAT(TakeDiary(), ElementsAre("paid"));
}

TEST_F(FinalPresses, LeaveTheRestOfTheirPlaceAlone) {
    const auto list = Show<Component>(R"(<panel w="100" h="100" scroll="vertical">
        <component name="row" w="100" h="300" solid="true" final="true"><button name="info" w="40" h="40"/></component></panel>)");
    const auto row = list->Child<Component>("row");
    row->OnClick().Set(Note("paid"));
    row->Child("info")->OnClick().Set(Note("info"));
    const auto popup = Make<Window>();
    popup->ShowAsPopup();
    RunFrames();

    Player::Tap({20, 20});
    EXPECT_FALSE(popup->IsShowing());
    EXPECT_THAT(TakeDiary(), ElementsAre("info"));
    Player::Drag({80, 90}, {80, 30});
    EXPECT_GT(list->GetScroller()->Position(), 0);
    EXPECT_THAT(TakeDiary(), IsEmpty());
}

}  // namespace
}  // namespace Engine::UI
