/*
 * Drives the shared pop-up windows as a player would, by pressing buttons and letting time pass,
 * and reads the result from the texts on screen. Answers and closing are told to the fixture in
 * order. Most checks depend on timing: a window needs a moment to open and to close, so time is
 * run before a button is pressed and before the root is expected to be empty.
 */
#include "config/EconomyTables.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "core/ui/popups/RequestTipsWindow.h"
#include "unit/core/ui/UiFixture.h"

namespace Game {
namespace {

using testing::Contains;

class CommonWindows : public UiFixture {
protected:
    // Opens the box and gives it 0.3 seconds before the test goes on. Its answers are told as
    // "yes" and "no".
    void Ask(bool hasCancel = true) {
        popups_.ShowCommonBoxWindow(7010015, "Sure?", hasCancel, Telling("yes"), Telling("no"));
        RunSeconds(0.3);
    }

    PopupManager& popups_ = PopupManager::Instance();
};

// Each way out of the box is tried once; the close button gives no answer at all. A second box
// asked for while the first is open is dropped along with its callbacks.
TEST_F(CommonWindows, TheMessageBoxGivesOneAnswer) {
    const std::pair<const char*, Lines> cases[] = {
        {"btn_confirm", {"yes"}}, {"btn_abort", {"no"}}, {"closeButton", {}}};
    for (const auto& [button, answer] : cases) {
        Ask();
        popups_.ShowCommonBoxWindow(7010015, "Dropped", true, Telling("dropped"), Telling("dropped"));
        EXPECT_EQ(Play::Texts(), (Lines{"Notice", "Sure?", "Cancel", "OK"}));
        // Taken before the press, while the button is sure to be there. The tap on the same spot
        // right afterwards must not add a second answer while the box is closing.
        const Vec2 confirm = Play::Find("btn_confirm")->LocalToGlobal({140, 50});
        Play::Press(button);
        Play::TapExactly(confirm);
        EXPECT_EQ(TakeTold(), answer);

        RunSeconds(0.2);
        EXPECT_EQ(TakeTold(), Lines{"closed MessageTipsPanel"});
        EXPECT_EQ(UI::Root::Instance().ChildCount(), 0);
        EXPECT_FALSE(MainViewIdle::Solo());
    }
}

// The button's middle, 140 from its left edge, lies at 960, half of the 1920 wide root. The
// exception from the answer is reported but must not keep the box open.
TEST_F(CommonWindows, ASingleButtonIsCentredAndAFailingAnswerStillClosesTheBox) {
    popups_.ShowCommonBoxWindow(7010015, "Sure?", false, Bind(scope_, [] { throw std::runtime_error("on purpose"); }));
    RunSeconds(0.3);
    EXPECT_FALSE(Play::Find("btn_abort"));
    EXPECT_FLOAT_EQ(Play::Find("btn_confirm")->LocalToRoot({140, 0}).x, 960);
    Play::Press("btn_confirm");
    RunSeconds(0.2);
    EXPECT_EQ(TakeMessages("on purpose"), 1);
    EXPECT_FALSE(popups_.WindowOf(Popups::MessageBox));
}

// With a good given, the empty text is replaced by a line naming the good, next to its picture.
TEST_F(CommonWindows, TheItemLineShowsTheGood) {
    const auto good = RoomstoreCfgManager::Instance().GetConfigByID(1014);
    popups_.ShowCommonBoxWindow(7010242, "", true, {}, {}, good);
    EXPECT_EQ(Play::Find("Icon").As<UI::Loader>()->Address(), "ui://Res_Game/" + good->picRes);
    EXPECT_THAT(Play::Texts(), Contains("Buy " + good->name));
}

// The second tip appears one second into the first and is to last two seconds of its own. An empty
// text and the id -1 show nothing and must leave the current tip alone.
TEST_F(CommonWindows, ANewTipReplacesTheOldOneAndStaysItsFullTime) {
    CommonMethods::ShowMiddleTips(7010015);
    EXPECT_EQ(Play::Find("m_bg")->Width(), 600);
    RunSeconds(1);
    const std::string longText(30, 'W');
    popups_.ShowMiddleAlertTip(longText, 2);
    popups_.ShowMiddleAlertTip("");
    CommonMethods::ShowMiddleTips(-1);
    EXPECT_EQ(Play::Texts(), Lines{longText});

    const Rect ribbon = Play::Find("m_bg")->Box(), text = Play::Find("m_content")->Box();
    // The ribbon grows with the text, by 100 on either side, and keeps the same centre.
    EXPECT_NEAR(ribbon.width, text.width + 200, 1);
    EXPECT_NEAR(ribbon.Centre().x, text.Centre().x, 1);

    // After 2.4 seconds the tip is still in its place, so the first tip's timer did not cut it
    // short. It lets touches through, as nothing is found at a point on it.
    RunSeconds(2.4);
    EXPECT_EQ(popups_.WindowOf(Popups::MiddleTip)->Y(), 540);
    EXPECT_FALSE(UI::Root::Instance().ObjectAt({960, 590}));
    RunSeconds(0.4);
    EXPECT_EQ(UI::Root::Instance().ChildCount(), 0);
    EXPECT_FALSE(MainViewIdle::Solo());
}

// The ribbon stops 28 short of both edges, which makes it 1920 - 56 = 1864 wide however long the
// text is.
TEST_F(CommonWindows, AVeryLongTipStaysOnTheScreen) {
    popups_.ShowMiddleAlertTip(std::string(80, 'W'));
    const auto ribbon = Play::Find("m_bg");
    EXPECT_NEAR(ribbon->LocalToRoot({}).x, 28, 1);
    EXPECT_NEAR(ribbon->LocalToRoot(ribbon->Size()).x, 1920 - 28, 1);
}

// The countdown starts at 60 and appears once a second has passed. After 1.1 + 58.4 = 59.5 seconds
// nothing may have been sent; three seconds later the timeout has been told exactly once and the
// window is gone.
TEST_F(CommonWindows, TheWaitingWindowCoversTheScreenCountsDownAndTimesOutOnce) {
    EventCenter::Instance().AddEventListener(GameEventType::Shop_PaymentRequestTimeout, Telling("timeout"));
    const auto window = UI::Make<RequestTipsWindow>();
    window->Show();
    window->SetData(7010213);
    EXPECT_EQ(Play::Texts(), Lines{"Waiting for your payment"});
    EXPECT_TRUE(UI::Root::Instance().ObjectAt({1, 1}));

    RunSeconds(1.1);
    EXPECT_EQ(Play::Texts(), Lines{"Waiting for your payment (59s)"});
    RunSeconds(58.4);
    EXPECT_EQ(TakeTold(), Lines{});
    RunSeconds(3);
    EXPECT_EQ(TakeTold(), Lines{"timeout"});
    EXPECT_FALSE(window);
}

}  // namespace
}  // namespace Game
