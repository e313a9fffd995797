/*
 * Checks how each kind of popup opens, what it looks like, and what is left once it has closed.
 * Supplied registers a maker that builds a plain window, so the manager's own handling is tested
 * apart from the content of real windows. Requests arrive as events or as direct calls, and the
 * window reports its data and teardown through told_. Describe turns an open window into words
 * that a table can state.
 */
#include "core/ui/PopupManager.h"

#include <fmt/ranges.h>

#include "unit/core/ui/UiFixture.h"

namespace Game {
namespace {

using Event = GameEventType;

class PopupKinds : public UiFixture {
protected:
    // The request is a closure because some kinds are opened by an event and others by a method of
    // the manager.
    struct Case {
        const PopupRule* kind;
        std::function<void()> request;
        /// What can be seen of the open window, in the words of `Describe`.
        std::string expected;
    };

    /// Supplies a plain window that tells when it gets its data and when it is torn down.
    template <class... Args>
    const PopupRule* Supplied(const PopupKind<Args...>& kind) {
        // Both callbacks are bound to the window, and the first looks at whether it is showing
        // already. That tells kinds that pass data before showing from those that pass it after,
        // and a kind that passes none leaves no word.
        popups_.SetMaker(kind, [this](const Args&...) {
            const auto window = UI::Make<UI::Window>();
            window->SetSize({200, 100});
            const auto setData = [=, this] { told_.push_back(window->IsShowing() ? "data-after" : "data-before"); };
            return Popup{window, Bind(window, setData), Bind(window, [this] { told_.push_back("teardown"); })};
        });
        // Returning the kind lets a table register the maker in the same expression that names the
        // case.
        return &kind;
    }

    // Takes the lines told so far first, so a teardown caused by the tap below stays in told_ for
    // the caller. The window is passed by reference and turns false if the tap closes it.
    std::string Describe(const Ref<UI::Window>& window) {
        Lines words = TakeTold();
        if (window->IsModal()) words.push_back("modal");
        if (window->IsFullSize()) words.push_back("full");
        if (window->Box().Centre() == UI::Root::Instance().Box().Centre()) words.push_back("centred");
        if (popups_.SecondaryPopupWindow() == window) words.push_back("secondary");
        Play::Wait(0.8);  // or it would be the second click of a double click
        // Lies outside a window of 200 by 100 in the centre.
        Play::Tap({1900, 1060});
        if (!window) words.push_back("closes-outside");
        return fmt::format("{}", fmt::join(words, " "));
    }

    PopupManager& popups_ = PopupManager::Instance();
};

TEST_F(PopupKinds, EachOpensItsWayOnlyOnceAndIsTornDownWhenItLeaves) {
    using namespace Popups;
    const auto gold = ResourceType::Gold;
    const std::string popup = "modal centred closes-outside", secondary = "modal centred secondary closes-outside";
    const Case cases[] = {
        {Supplied(MessageBox), [&] { popups_.ShowCommonBoxWindow(1, "", true); }, "data-after modal centred secondary"},
        {Supplied(BindPhone), [] { Raise(Event::UICommon_ShowBindPhoneWindow); }, "data-before " + secondary},
        {Supplied(ContactService), [] { Raise(Event::UICommon_ShowContactServicesWindow); }, secondary},
        {Supplied(Settings), [] { Raise(Event::UICommon_ShowSettingsWindow); }, popup},
        {Supplied(SetLanguage), [] { Raise(Event::UICommon_ShowSetLanguageWindow); }, popup},
        {Supplied(PowerAlert), [&] { Raise(Event::UICommon_ShowPowerAlertWindow, gold); }, "data-after"},
        {Supplied(DiamondAlert), [] { Raise(Event::UICommon_ShowDiamondsLackAlertWinodw, {}); }, ""},
        {Supplied(ExchangeCode), [] { Raise(Event::UICommon_ShowExchangeCodeWindow); }, secondary},
        {Supplied(UserAssets), [&] { Raise(Event::UICommon_ShowUserResourceWindow, gold); }, popup},
        {Supplied(AssetsExchange), [&] { Raise(Event::UICommon_ShowAssetsExchangeWindow, gold); }, popup},
        {Supplied(Reward), [] { Raise(Event::UICommon_ShowRewardWindow, {}, {}); }, "data-before modal centred"},
        {Supplied(BuyProp), [] { Raise(Event::UICommon_ShowQuickBuyWindow, 1, 2); }, "data-after " + popup},
        {Supplied(CollectReward), [] { Raise(Event::UICommon_ShowClothesCollectRewardWindow, {}); }, popup},
        {Supplied(ClothesGet), [&] { popups_.ShowClohteGetWindow({}, 1); }, "data-after modal centred"},
        {Supplied(ClothesGetWay), [] { Raise(Event::UI_ShowClothesGetWayWinodw, 1); }, popup},
        {Supplied(GivePower), [] { Raise(Event::Task_ShowGivePowerWindow, 1); }, "full centred"},
        {Supplied(SceneSwitch), [&] { popups_.ShowSceneSwitchWindow(true, ""); }, "data-after modal centred"},
        {Supplied(IAPAlter), [&] { popups_.ShowIAPAlterWindow(1, 2, 3, {}); }, "data-after modal centred"},
        {Supplied(WinStreak), [&] { popups_.ShowWinStreakWindow(); }, "modal centred"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.kind->name);
        test.request();
        const Ref<UI::Window> window = popups_.WindowOf(*test.kind);
        // Asks again while the window is open. The root must still hold just that one window, and
        // a second passing of data would show up as an extra word in Describe.
        test.request();
        ASSERT_EQ(UI::Root::Instance().Children(), std::vector<Ref<UI::Widget>>{window});
        EXPECT_TRUE(MainViewIdle::Solo());
        EXPECT_EQ(Describe(window), test.expected);

        // The tap in Describe may have closed it already. Either way there must be exactly one
        // teardown, and for ClothesGet the close event must come after it.
        if (window) window->Hide();
        EXPECT_EQ(TakeTold(),
                  test.kind == &ClothesGet ? (Lines{"teardown", "closed ClothesGetWindow"}) : Lines{"teardown"});
        EXPECT_FALSE(window || popups_.SecondaryPopupWindow() || MainViewIdle::Solo());
    }
    // Every case is requested twice, so a message given at each request of one kind comes to two.
    EXPECT_EQ(TakeMessages("The purchase alert is asked for"), 2);
}

TEST_F(PopupKinds, TheLatestSecondaryPopupIsNotForgottenWhenAnEarlierOneCloses) {
    Supplied(Popups::ExchangeCode);
    Raise(Event::UICommon_ShowExchangeCodeWindow);
    popups_.ShowCommonBoxWindow(7010015, "Sure?", true);
    // The message box opened later and has taken over as the secondary popup. Closing the exchange
    // window must neither clear that nor resume the idle watch while the box is open.
    popups_.WindowOf(Popups::ExchangeCode)->Dispose();
    EXPECT_EQ(TakeTold(), Lines{"teardown"});
    EXPECT_TRUE(popups_.SecondaryPopupWindow());
    EXPECT_TRUE(MainViewIdle::Solo());
}

TEST_F(PopupKinds, TheCollectRewardIsClosedByItsEventAndNothingIsHeardAfterTheEnd) {
    Supplied(Popups::CollectReward);
    // Nothing is open yet, so this must pass without effect: only the later close may add a
    // teardown.
    Raise(Event::UICommon_CloseClothesCollectRewardWindow);
    Raise(Event::UICommon_ShowClothesCollectRewardWindow, {});
    Raise(Event::UICommon_CloseClothesCollectRewardWindow);
    EXPECT_EQ(TakeTold(), Lines{"teardown"});
    EXPECT_FALSE(MainViewIdle::Solo());

    // Once the manager is destroyed its listeners must be gone, so the same event opens nothing.
    UIManager::Instance().DestroyUIManager();
    Raise(Event::UICommon_ShowClothesCollectRewardWindow, {});
    EXPECT_EQ(UI::Root::Instance().ChildCount(), 0);
}

TEST_F(PopupKinds, AMissingMakerOrAFailedOpeningLeavesTheSlotFree) {
    // No maker is set for this kind, so the request reports the window by name and opens nothing.
    Raise(Event::UICommon_ShowQuickBuyWindow, 1, 2);
    EXPECT_EQ(TakeMessages("CommonBuyPropWindow"), 1);

    popups_.SetMaker(Popups::BuyProp, [](int id, int num) {
        const auto window = UI::Make<UI::Window>();
        return Popup{window, Bind(window, [=] {
                         // This kind gets its data after it is shown, so the failure comes with
                         // the window already up. The exception must reach whoever raised the
                         // event, the window must go, and the slot must be free for the next
                         // request, 7 and 3, to succeed.
                         if (id != 7 || num != 3) throw std::runtime_error("no such offer");
                     })};
    });
    EXPECT_THROW(Raise(Event::UICommon_ShowQuickBuyWindow, 1, 2), std::runtime_error);
    EXPECT_FALSE(UI::Root::Instance().TopModalWindow());
    Raise(Event::UICommon_ShowQuickBuyWindow, 7, 3);
    EXPECT_TRUE(UI::Root::Instance().TopModalWindow());
}

}  // namespace
}  // namespace Game
