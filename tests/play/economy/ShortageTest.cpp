/*
 * Runs the player short of power, gold, diamonds or props and follows the windows that help out:
 * ads, refills, exchanges, quick purchases and ways to the shop or a level. Each test starts in
 * the garden with 5 power and 600 gold, opens a window by its event and checks what the choice
 * leads to or costs. Press also waits for what a button opens; where the moment after a click
 * matters, the tests call Play::Press.
 */
#include "config/EconomyTables.h"
#include "economy/shortage/CommonBuyPropWindow.h"
#include "engine/io/Settings.h"
#include "engine/ui/Ui.h"
#include "play/economy/EconomyFixture.h"
#include "support/driver/StandIns.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;

class EconomyShortage : public EconomyFixture {
protected:
    void SetUp() override { StartInGarden(); }

    static void Press(std::string_view path) {
        Play::Press(path);
        Play::Wait(0.7);
    }
};

TEST_F(EconomyShortage, AnAdFromTheBarsPowerWindowGivesOnePointOnlyWhenItIsWatched) {
    Raise(Event::MainView_ReduceUserResource, Power, 3);
    Open(Event::Backpack_BuildBackpackMediator);
    Press("m_resPowerLabel");
    EXPECT_THAT(Play::Texts("Acquire7"), ElementsAre("x1", "0/1"));

    Settings::Set("ads.standin", "fail");  // the load that follows this ad
    Play::Press("Acquire7/m_btn");
    Play::CloseAd();
    Play::Wait(3);
    // This press finds no ad, as the load after the first one has failed, so it only brings a
    // warning.
    Play::Press("Acquire7/m_btn");
    EXPECT_TRUE(Play::Find("MiddleWarnTips"));
    Settings::Set("ads.standin", "");
    // Time for another load, now that the setting is cleared.
    Play::Wait(10);
    EXPECT_EQ(Balance(Power), 2);

    Play::Press("Acquire7/m_btn");
    Play::WatchAd();
    Play::Wait(0.7);
    EXPECT_FALSE(Play::Find("UserAssetsInfoWindow"));
    EXPECT_THAT(Play::Texts("RewardWindow/m_list"), ElementsAre("x1"));
    EXPECT_EQ(Balance(Power), 3);
}

TEST_F(EconomyShortage, ThePowerWindowFollowsUnlimitedPowerThereAndBack) {
    Raise(Event::MainView_ReduceUserResource, Power, 3);
    Open(Event::UICommon_ShowUserResourceWindow, Power);
    // Kept for comparison after the unlimited time, which changes the texts and takes Acquire7
    // away.
    const Lines texts = Play::Texts("UserAssetsInfoWindow");
    const Vec2 place = Play::Find("Acquire6")->Position();

    RewardItem(QuarterHour, 1).Receive();
    Play::Wait(1.6);
    EXPECT_THAT(Play::Texts("Acquire6"), ElementsAre("14:59", "Play a Level"));
    EXPECT_FALSE(Play::Find("Acquire7"));

    // One QuarterHour item lasts 900 s, so the unlimited time is over on return.
    Play::Pause(900);
    Play::Wait(0.6);
    EXPECT_EQ(Play::Texts("UserAssetsInfoWindow"), texts);
    EXPECT_EQ(Play::Find("Acquire6")->Position(), place);
    Press("Acquire6/m_btn");
    // The refill is on offer again, brings power to 5 and costs 300.
    EXPECT_EQ(std::pair(Balance(Power), Balance(Gold)), std::pair(5, 300));
}

TEST_F(EconomyShortage, TheResourceWindowEitherLeadsOnOrGivesTheMainViewBack) {
    Note(Event::MainView_MainViewMediatorTheTop, "top");
    Note(Event::Task_BuildTaskMediator, "tasks");
    Note(Event::Shop_BuildShopMediator, "shop");
    Note(Event::Match_BuildMatchInfoMediator, "level");
    const struct {
        ResourceType type;
        const char *button, *heard;
    } cases[] = {
        {Gold, nullptr, "top"},
        {Gold, "UserAssetsInfoWindow/closeButton", "top"},
        {Diamond, "Acquire1/m_btn", "tasks"},
        {Diamond, "Acquire5/m_btn", "shop"},
        {Gold, "Acquire8/m_btn", "shop"},
        {Gold, "Acquire5/m_btn", "level"},
        {Yurbel, "btn_getYurbel", "level"},
        {Power, "Acquire6/m_btn", "level"},
    };
    for (const auto& [type, button, heard] : cases) {
        Open(Event::UICommon_ShowUserResourceWindow, type);
        // Drops what opening the window has told, so that only the event of the choice is left.
        Heard();
        // A null button stands for a tap beside the window.
        button ? Press(button) : TapAway();
        EXPECT_THAT(Heard(), ElementsAre(heard));
        EXPECT_FALSE(Play::Find("UserAssetsInfoWindow"));
        if (Play::Find("TaskMediator")) TapAway();
    }
    // Three cases lead to the level, but only two of them record this.
    EXPECT_THAT(Play::RecordedEvents("click_match"), testing::SizeIs(2));
}

TEST_F(EconomyShortage, NoTaskStartsFromTheDiamondWindowInTheMiddleOfAnotherOrOfALevel) {
    // Opens the diamond window over whatever is up, reads its task button and closes it again, so
    // that the view below is still there for the cancel or close button that follows.
    const auto offersTasks = [] {
        Open(Event::UICommon_ShowUserResourceWindow, Diamond);
        const bool isEnabled = Play::Find("Acquire1")->IsEnabled();
        TapAway();
        return isEnabled;
    };
    Play::Restart();
    Travel::ThroughLogin();  // which sets the rooms up
    Open(Event::Facility_BuildBuildingMediator, 4020001, 0, true, false);
    EXPECT_FALSE(offersTasks()) << "styles";
    Press("m_cancelBtn");
    Open(Event::UI_ShowScenePackageView);
    EXPECT_FALSE(offersTasks()) << "the collection, which a room would leave on the back stack";
    Press("closeButton");
    Open(Event::Task_BuildTaskChooseMediator, 5070001, 3020112);
    EXPECT_FALSE(offersTasks()) << "a choice";
    Open(Event::Task_CloseTaskChooseMediator);
    Open(Event::Match_BuildMatchInfoMediator, MatchInfoType::Normal);
    EXPECT_FALSE(offersTasks()) << "the level's popup";
    Press("m_closeBtn");
    Open(Event::Furnish_BuildFurnishMediator, FurnishShowType::Normal);
    EXPECT_FALSE(offersTasks()) << "a room";
    Press("m_btnback");
    // With everything closed the button has to work again; otherwise the refusals above would
    // prove nothing.
    EXPECT_TRUE(offersTasks());
    Travel::ToMatch();
    EXPECT_FALSE(offersTasks());
}

TEST_F(EconomyShortage, ThePowerPopupRefillsOnceAndOnlyForItsPrice) {
    Raise(Event::MainView_ReduceUserResource, Power, 5);
    Open(Event::UICommon_ShowPowerAlertWindow, Power);
    const auto refill = Play::Find("m_getMethod1/m_btn");
    Note(Event::MainView_AddPowerToMax, "refill");
    Play::AwaitHearing(refill);
    Play::DoubleTap(refill->LocalToGlobal(refill->Size() * 0.5f));
    Play::Wait(2);
    // Two taps, one refill: 600 - 300 leaves 300, where a second would leave nothing.
    EXPECT_THAT(Heard(), ElementsAre("refill"));
    EXPECT_EQ(std::pair(Balance(Power), Balance(Gold)), std::pair(5, 300));

    // 299 gold is one short of the price, so the first way is barred while the second stays open.
    Raise(Event::MainView_ReduceUserResource, Gold, 1);
    Open(Event::UICommon_ShowPowerAlertWindow, Power);
    EXPECT_FALSE(Play::Find("m_getMethod1")->IsEnabled());
    EXPECT_TRUE(Play::Find("m_getMethod2")->IsEnabled());
    TapAway();
    EXPECT_FALSE(Play::Find("EnergyAlertWindow"));
}

TEST_F(EconomyShortage, TheYurbelPopupOffersItsAdUntilTheQuotaEnds) {
    // The quota goes down with each watched ad, and each pays one Yurbel: 1 + 2 = 3.
    for (const char* left : {"2/2", "1/2"}) {
        Open(Event::UICommon_ShowPowerAlertWindow, Yurbel);
        EXPECT_THAT(Play::Texts("btn_adGetYurbel"), ElementsAre("Watch Ad", left));
        Play::Press("btn_adGetYurbel");
        Play::WatchAd();
        Play::Wait(0.7);
        TapAway();
    }
    Open(Event::UICommon_ShowPowerAlertWindow, Yurbel);
    EXPECT_THAT(Play::Texts("btn_adGetYurbel"), ElementsAre("Back Tomorrow", "0/2"));
    EXPECT_FALSE(Play::Find("btn_adGetYurbel")->IsTouchable());
    EXPECT_EQ(Balance(Yurbel), 3);
}

TEST_F(EconomyShortage, APropIsBoughtWithTheGoldAndLeadsToTheShopWithout) {
    Note(Event::User_UpdatePropItem, "counted");
    Note(Event::Shop_BuildShopWithOutMain, "shop");
    // Closing without buying must cost nothing and must not bring up the shortage popup.
    Open(Event::UICommon_ShowQuickBuyWindow, Trowel, 2);
    Press("_baseWindow/closeButton");
    EXPECT_FALSE(Play::Find("EnergyAlertWindow"));

    Open(Event::UICommon_ShowQuickBuyWindow, Trowel, 2);
    Press("btn_BuySingle");
    Play::Wait(0.2);
    EXPECT_THAT(Play::Texts("RewardWindow/m_list"), ElementsAre("x2"));
    TapAway();

    // The first two trowels took 400 of the 600 gold. The 200 left do not pay for two more, so the
    // click brings the shortage popup instead.
    Open(Event::UICommon_ShowQuickBuyWindow, Trowel, 2);
    Press("btn_BuySingle");
    Press("EnergyAlertWindow/m_btn");
    EXPECT_THAT(Heard(), ElementsAre("counted", "shop"));
    EXPECT_EQ(std::pair(PlayerPackageInfo::GetItemCount(Trowel), Balance(Gold)), std::pair(2, 200));
}

TEST_F(EconomyShortage, APropSurvivesAnEndRightAfterTheClick) {
    Open(Event::UICommon_ShowQuickBuyWindow, Trowel, 1);
    Play::Press("btn_BuySingle");
    // Follows the click without a wait, so both the trowel and its price of 200 have to be saved
    // by then.
    Play::Restart(Play::Ending::Kill);
    EXPECT_EQ(std::pair(PlayerPackageInfo::GetItemCount(Trowel), Balance(Gold)), std::pair(1, 400));
}

TEST_F(EconomyShortage, APiecesPriceIsRoundedUpAndWhatNoRowSellsIsNotForSale) {
    // 10 for 3 pieces makes 3.33 apiece, which is rounded up to 4.
    EditRow<ShopCfgManager>(1050001, [](ShopConfig& goods) { goods.cost = 10; });
    EXPECT_EQ(CommonBuyPropWindow::GetShopUnitPrice(Trowel)->amount, 4);
    // A row of 0 pieces gives nothing to divide the cost by, and is reported once by its id.
    EditRow<ShopCfgManager>(1050001, [](ShopConfig& goods) { goods.num = {0}; });
    CommonBuyPropWindow::GetShopUnitPrice(Trowel);
    EXPECT_EQ(TakeMessages("1050001"), 1);

    Open(Event::UICommon_ShowQuickBuyWindow, 1020008, 1);
    EXPECT_FALSE(Play::Find("btn_BuySingle")->IsEnabled());
}

TEST_F(EconomyShortage, AnExchangeNeedsItsPrice) {
    const struct {
        ResourceType target;
        bool isOffered;
    } cases[] = {{Gold, false}, {Yurbel, false}, {Power, true}};
    for (const auto& [target, isOffered] : cases) {
        Open(Event::UICommon_ShowAssetsExchangeWindow, target);
        // Asserted, since the next line presses the button that belongs to this state.
        ASSERT_EQ(Play::Find("btn_exchange")->IsEnabled(), isOffered);
        Press(isOffered ? "btn_exchange" : "btn_close");
    }
    // The one exchange that went through gives 1 power for 300 gold, and may lift power above its
    // limit of 5.
    EXPECT_EQ(std::pair(Balance(Power), Balance(Gold)), std::pair(6, 300));
}

}  // namespace
}  // namespace Game
