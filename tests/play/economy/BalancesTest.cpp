/*
 * Plays the economy through its events and reads back balances, countdowns and messages. One
 * fixture starts in the garden, a second puts a stub server behind the clock and holds its answers
 * back, and a third attaches the shared resource bar to small host panels. Most expected numbers
 * follow from a few amounts: power is full at 5, a point returns after 600 seconds, and a refill
 * costs 300 gold.
 */
#include "config/EconomyTables.h"
#include "config/SystemTables.h"
#include "core/ui/UIManager.h"
#include "economy/MainViewProxy.h"
#include "economy/TopFixedItem.h"
#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "play/economy/EconomyFixture.h"
#include "support/ServerStub.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class EconomyBalances : public EconomyFixture {
protected:
    void SetUp() override { StartInGarden(); }
};

// From 150 diamonds, adding 10 reports 160. The harvest goes straight to the store and makes 200
// without a report, so the next report is 20 and not -20. Taking 180 from 20 stops at 0. The
// trowel and None are neither reported nor given an entry.
TEST_F(EconomyBalances, ReportsTheStoresBalanceAndKnowsOnlyTheFour) {
    std::vector<int> reported;
    EventCenter::Instance().AddEventListener(Event::MainView_UpdateSingleResource,
                                             Bind(scope_, [&](ResourceType, int now) { reported.push_back(now); }));
    Raise(Event::MainView_AddUserResource, Diamond, 10);
    PlayerResourceInfo::AddResource(Diamond, 40);  // a harvest
    Raise(Event::MainView_ReduceUserResource, Diamond, 180);
    Raise(Event::MainView_ReduceUserResource, Diamond, 180);
    Raise(Event::MainView_AddUserResource, ResourceType{Trowel}, 1);
    Raise(Event::MainView_ReduceUserResource, None, 1);

    EXPECT_THAT(reported, ElementsAre(160, 20, 0));
    EXPECT_EQ(PlayerResourceInfo::PlayerResourceDict().size(), 4u);
}

TEST_F(EconomyBalances, ARefillIsPaidOnlyWhenItGivesSomething) {
    const struct {
        // In order: just enough gold, one too little, power already full, and power above full,
        // which must not be cut down to 5.
        int power, gold, powerAfter, goldAfter;
    } cases[] = {{1, 300, 5, 0}, {1, 299, 1, 299}, {5, 600, 5, 600}, {8, 600, 8, 600}};
    for (const auto& [power, gold, powerAfter, goldAfter] : cases) {
        // Sets the balance by adding the difference, which may be negative: going from 5 to 1 adds
        // -4.
        Raise(Event::MainView_AddUserResource, Power, power - Balance(Power));
        Raise(Event::MainView_AddUserResource, Gold, gold - Balance(Gold));
        Raise(Event::MainView_AddPowerToMax);
        EXPECT_EQ(std::pair(Balance(Power), Balance(Gold)), std::pair(powerAfter, goldAfter));
    }
}

/// The server's clock agrees with the device's at the start, and stands still.
class EconomyLateServer : public EconomyFixture {
protected:
    void SetUp() override {
        // The answer must be in place before the game starts and first asks for the time.
        SetTime(0);
        server_.Use();
        Play::StartGame();
        ServerStub::Settle();
    }
    /// In seconds from the start.
    void SetTime(double time) {
        // start_ is in milliseconds, so 60 gives an answer 60,000 later than the start. The answer
        // stays the same until the next call, however far the device's clock moves.
        server_.SetData(ServerStub::TimeRoute, fmt::format(R"({{"current_timestamp":{:.0f}}})", start_ + time * 1000));
    }
    // Requests made from here on stay unanswered until Release, which is how a test acts between
    // question and answer.
    void HoldAnswers() { server_.SetManner(ServerStub::TimeRoute, ServerStub::Manner::Late); }

    ServerStub server_;
    const double start_ = Clock::UtcMilliseconds();
};

// The quarter hour's 900 seconds are over after a pause of 5000. The hour must therefore count
// alone and leave 3600, not 4500.
TEST_F(EconomyLateServer, AnItemUsedWhileTheServerIsStillAskedIsNotAddedToTimeThatHasRunOut) {
    RewardItem(QuarterHour, 1).Receive();
    ServerStub::Settle();
    HoldAnswers();
    Play::Pause(5000);
    RewardItem(Hour, 1).Receive();
    server_.Release();
    ServerStub::Settle();
    EXPECT_NEAR(PlayerResourceInfo::UnLimitPowerTime(), 3600, 1);
}

TEST_F(EconomyLateServer, OneUsedWhileTheClockIsBehindKeepsTheStartOfEarlierTime) {
    RewardItem(QuarterHour, 1).Receive();
    ServerStub::Settle();
    // Puts the server a day behind. The short pause makes the game ask again, and settling lets it
    // take that time over before the hour is used.
    SetTime(-86'400);
    Play::Pause(1);
    ServerStub::Settle();
    HoldAnswers();
    Play::Pause(1);
    RewardItem(Hour, 1).Receive();
    server_.Release();
    ServerStub::Settle();
    SetTime(60);
    Play::Pause(1);
    ServerStub::Settle();
    // Once the clock is right again, both items run as one stretch from the first start: 4500
    // seconds less the 60 that have passed.
    EXPECT_NEAR(PlayerResourceInfo::UnLimitPowerTime(), 900 + 3600 - 60, 1);
}

TEST_F(EconomyLateServer, APauseIsCaughtUpAlsoWhenAnAnswerFromBeforeItComesAfterIt) {
    HoldAnswers();
    const std::size_t earlier = server_.Requests(ServerStub::TimeRoute).size();
    Raise(Event::MainView_ReduceUserResource, Power, 3);
    // Waits until the question is really out, so that the held answer dates from before the pause.
    ServerStub::RunUntil([&] { return server_.Requests(ServerStub::TimeRoute).size() > earlier; });
    server_.SetManner(ServerStub::TimeRoute, ServerStub::Manner::HangUp);  // from here on the device tells the time
    Play::Pause(1250);
    server_.Release();
    ServerStub::Settle();
    // Power fell from 5 to 2, and 1250 seconds hold two full spans of 600. The old answer,
    // released last, must not take these points away.
    EXPECT_EQ(Balance(Power), 4);
}

TEST_F(EconomyLateServer, APointIsNotGrantedAgainAfterAKillBeforeItsAnswer) {
    Raise(Event::MainView_ReduceUserResource, Power, 3);
    ServerStub::Settle();
    HoldAnswers();
    // Passes the time second by second with the game running, unlike Pause. After 601 seconds one
    // point has come, from 2 to 3, while the server still owes its answer.
    for (int second = 0; second <= 600; ++second) {
        Clock::Skip(1);
        Play::Frames();
    }
    ASSERT_EQ(Balance(Power), 3);
    Play::Restart(Play::Ending::Kill);
    Play::Wait(3);
    EXPECT_EQ(Balance(Power), 3);
    // The countdown to the next point has to go on from before the kill and not begin anew.
    EXPECT_LT(PlayerResourceInfo::LeftPowerRecoveryTime(), 600);
}

TEST_F(EconomyBalances, FaultyRowsGiveOneLineAndCostNothing) {
    // Leaves the row with a single parameter. The item must then give neither unlimited power nor
    // an entry in the package.
    EditRow<ItemsCfgManager>(Hour, [](ItemsConfig& item) { item.itemParams = {1}; });
    RewardItem(Hour, 1).Receive();
    EXPECT_EQ(TakeMessages("1020402"), 1);
    RewardItem(777, 1).Receive();
    EXPECT_EQ(TakeMessages("777"), 1);
    EXPECT_EQ(PlayerResourceInfo::UnLimitPowerTime(), 0);
    EXPECT_THAT(PlayerPackageInfo::PackageList(), IsEmpty());

    EditRow<StuffCfgManager>(1040005, [](StuffConfig& row) { row.config3 = 0; });
    // Registers a new proxy after the edit, so that it starts out with the faulty row. Power then
    // goes from 5 to 3 and back to 5, and the zero must lead to just one message across all these
    // steps.
    Facade::Instance().RemoveProxy(MainViewProxy::NAME);
    Facade::Instance().RegisterProxy(MakeOwn<MainViewProxy>());
    Raise(Event::MainView_ReduceUserResource, Power, 2);
    Raise(Event::MainView_AddPowerToMax);
    Play::Pause(10);
    EXPECT_EQ(TakeMessages("1040005"), 1);
    EXPECT_EQ(std::pair(Balance(Power), Balance(Gold)), std::pair(5, 600));
}

TEST_F(EconomyBalances, TheRaffleOpensAtEveryEighthReturnOfItsPeriod) {
    int opened = 0;
    EventCenter::Instance().AddEventListener(Event::Raffle_BuildRaffleMediator, Bind(scope_, [&] { ++opened; }));
    // Returns the total opened so far, not the number opened by this call.
    const auto comeBack = [&](int times) {
        while (times-- > 0) Raise(Event::MainView_Back2MainView, false);
        return opened;
    };
    comeBack(7);
    // A return with true starts the count anew. Without that, the 7 before it and the 7 after it
    // would pass eight and open the raffle.
    Raise(Event::MainView_Back2MainView, true);
    EXPECT_EQ(comeBack(7), 0);
    EXPECT_EQ(comeBack(1), 1);
    EXPECT_EQ(comeBack(8), 2);
    // Puts the end of the period far in the past, so eight more returns open nothing.
    PlayerFurnishInfo::SetRaffleEndTime(1);
    EXPECT_EQ(comeBack(8), 2);
}

TEST_F(EconomyBalances, ARewardsIconPackageIsHeldUntilItsLastCopyHasGone) {
    // Clears unused packages first, so the answer tells whether something still holds this one.
    const auto isKept = [] {
        UIManager::Instance().RemoverUnusedPackage();
        return UI::Packages::Has("Panel_Mail");
    };
    std::vector<RewardItem> copies;
    {
        RewardItem prize(Gold, 5);
        prize.SetReplaceAward("", "Panel_Mail");
        // The original goes at the end of this block, which leaves the two copies as the holders.
        copies.assign(2, prize);
    }
    copies[0].Destroy();
    // A second Destroy on the same copy must not give up the hold of the other one.
    copies[0].Destroy();
    EXPECT_TRUE(isKept());
    copies.clear();
    EXPECT_FALSE(isKept());
}

/// A panel that borrows the bar.
class Host final : public FairyBase {
public:
    using FairyBase::FairyBase;
    std::string SetPackageName() const override { return "Panel_Backpack"; }
    std::string GetViewComponentName() const override { return "BackpackMediator"; }
};

class EconomyBar : public EconomyBalances {
protected:
    // Registers the host at its first use, so attaching a name twice puts the same panel forward
    // again. The callback notes the name when the bar returns to that host.
    Ref<FairyBase> Attach(const std::string& name) {
        if (!Facade::Instance().HasMediator(name)) Facade::Instance().RegisterMediator(MakeOwn<Host>(name));
        const auto host = Facade::Instance().RetrieveMediator(name).As<FairyBase>();
        host->PanelView->SetName(name);
        TopFixedItem::Instance().AttachToView({host->PanelView->Child<UI::Graph>("m_fixedItemPos"), host,
                                               Bind(scope_, [this, name] { heard_.push_back(name); })});
        return host;
    }
    // Climbs from the gold label to the bar and on to the panel that carries it, whose name Attach
    // has set. Without a label the name is empty.
    static std::string Holder() {
        const auto label = Play::Find("m_resGoldLabel");
        return label ? label->Parent()->Parent()->Name() : "";
    }
};

TEST_F(EconomyBar, GoesBackToTheLastHostThatLives) {
    const auto a = Attach("A"), b = Attach("B"), c = Attach("C"), d = Attach("D");
    Attach("D");
    // B is not on top, so the bar stays with D. D was attached twice but leaves with one removal,
    // C is dropped once its mediator is gone, and A follows because B has already left.
    TopFixedItem::Instance().RemoveFormView(b);
    EXPECT_EQ(Holder(), "D");
    TopFixedItem::Instance().RemoveFormView(d);
    EXPECT_EQ(Holder(), "C");
    Facade::Instance().RemoveMediator("C");  // without a word to the bar
    Play::Frames();
    EXPECT_EQ(Holder(), "A");
    EXPECT_THAT(Heard(), ElementsAre("C", "A"));
    TopFixedItem::Instance().RemoveFormView(a);
    EXPECT_NE(Holder(), "A");
}

TEST_F(EconomyBar, ShowsTheCountdownThatMatters) {
    Attach("A");
    const auto shown = [] { return Play::Texts("m_resPowerLabel"); };
    EXPECT_THAT(shown(), ElementsAre("Full", "5"));
    Raise(Event::MainView_ReduceUserResource, Power, 3);
    Play::Pause(474);
    // 475.1 seconds of 600 have passed, so 124.9 remain and are shown rounded up as 02:05.
    Play::Wait(1.1);
    EXPECT_THAT(shown(), ElementsAre("02:05", "2"));

    RewardItem(QuarterHour, 1).Receive();
    Play::Pause(897);
    Play::Wait(1.6);
    // Of 900 seconds 1.4 are left. While power is unlimited the count is not shown, hence the
    // single text.
    EXPECT_THAT(shown(), ElementsAre("00:02"));
    Play::Wait(2);
    // Recovery went on underneath: about 1375.7 seconds give two points, from 2 to 4, and leave
    // 424.3 seconds until the next.
    EXPECT_THAT(shown(), ElementsAre("07:05", "4"));
}

}  // namespace
}  // namespace Game
