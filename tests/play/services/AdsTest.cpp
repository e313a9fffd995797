/*
 * Tests rewarded ads from the request to the payment. A test raises the request event, ends the ad
 * card or lets a network of its own answer, and then compares the announced results, the player's
 * resources and the views left. Those views are held twice, in the proxy and in the saved data,
 * and several tests check both. Services and settings that the start of the game depends on are
 * put in place before it, and restarts with a shifted clock stand for the passing of days.
 */
#include <set>

#include "ServicesFixture.h"
#include "config/EconomyTables.h"
#include "core/module/Facade.h"
#include "engine/base/Clock.h"
#include "engine/io/Settings.h"
#include "services/ADProxy.h"
#include "services/AdYurbelWindow.h"
#include "services/ApplovinAds.h"
#include "userdata/ADDataInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using namespace testing;

class Ads : public ServicesFixture {
protected:
    static auto Proxy() { return Facade::Instance().RetrieveProxy(ADProxy::NAME).As<ADProxy>(); }
    static void Request(ADType type, int argument = 0) { Raise(Event::Ad_StartToWatchADs, type, argument); }
    static int Yurbel() { return PlayerResourceInfo::GetResource(ResourceType::Yurbel); }

    // Failures are noted as "failed" and completed views as "type argument", such as "8010015 8",
    // all in one list, so their order is checked too.
    void ListenToResults() {
        Note(Event::AD_ADShowResultFail, "failed");
        EventCenter::Instance().AddEventListener(
            Event::Ad_OnADPlayComplete, Bind(scope_, [this](ADType type, int argument) {
                heard_.push_back(fmt::format("{} {}", static_cast<int>(type), argument));
            }));
    }
    /// As an update would.
    static void PutRow(const AdvConfig& row) {
        // The table is handed out as const, hence the cast. A row with the same id is replaced, a
        // new one is added.
        const_cast<AdvCfgManager::RowMap&>(AdvCfgManager::Instance().TableDataDict())
            .insert_or_assign(row.id, std::make_shared<AdvConfig>(row));
    }
};

TEST_F(Ads, TheYurbelAdPaysUntilItsQuotaEndsAndAgainTheNextDay) {
    Start();
    const int before = Yurbel();
    // The count is read before the press, so it shows what the previous round left behind.
    const auto watch = [](const std::string& count, void (*end)()) {
        Open<AdYurbelWindow>();
        EXPECT_EQ(Play::Texts("btn_yurbelAD/m_count"), Lines{count});
        Play::Press("btn_yurbelAD");
        end();
        if (const auto reward = PopupManager::Instance().WindowOf(Popups::Reward)) reward->HideImmediately();
    };
    // An ad closed early pays nothing and uses up no view, so the next round still reads 2/2.
    watch("2/2", Play::CloseAd);
    EXPECT_EQ(Yurbel(), before);
    watch("2/2", Play::WatchAd);
    watch("1/2", Play::WatchAd);
    EXPECT_EQ(Yurbel(), before + 2);

    // The game is killed here, so the used views must have been saved already.
    Play::Restart(Play::Ending::Kill);
    EnterGarden();
    Open<AdYurbelWindow>();
    EXPECT_EQ(Play::Texts("btn_yurbelAD/m_count"), Lines{"0/2"});
    EXPECT_THROW(Play::Press("btn_yurbelAD"), std::runtime_error);

    // A day later in seconds, which brings the quota back.
    Play::Restart(Play::Ending::Quit, 86'400);
    EnterGarden();
    watch("2/2", Play::WatchAd);
    EXPECT_EQ(Yurbel(), before + 3);
}

TEST_F(Ads, QuotasReturnAtTheFirstInitialisationAfterMidnightInUtcPlus8) {
    Start();
    // 16:00 UTC is 00:00 in UTC+8.
    constexpr int64_t Midnight = 1774108800;  // 2026-03-21 16:00 UTC
    const int gold = static_cast<int>(ADType::RewardGold);
    ADDataInfo::SetAdTimes(gold, 1);
    // One second before midnight the single view left stays as it is; at midnight the row's five
    // return.
    for (const auto& [now, left] : {std::pair{Midnight - 1, 1}, {Midnight, 5}}) {
        Play::Restart(Play::Ending::Quit, 0, [&] { Clock::SetVirtualUtc(now * 1000.0); });
        // The restart alone is not enough: the quotas are looked at when this event is raised.
        Raise(Event::Ad_InitAdData);
        EXPECT_EQ(Proxy()->GetLeftTimes(ADType::RewardGold), left);
        EXPECT_EQ(ADDataInfo::GetLeftTimes(gold), left);
    }
}

TEST_F(Ads, NewRowsGetRecordsAndWhatCannotBePaidIsNotOffered) {
    Start();
    // The saved list knows one id that has a row and one that has none. RewardYurbel is missing
    // and gets a record with its full two views.
    ADDataInfo::SetADList({{8010002, 1}, {8019999, 4}});
    PutRow({.id = 8010017, .adTmies = 5, .paramId = {1010001}});
    Raise(Event::Ad_InitAdData);
    EXPECT_EQ(TakeMessages("8010017"), 1);

    EXPECT_EQ(Proxy()->GetLeftTimes(ADType::RewardGold), 1);
    EXPECT_EQ(Proxy()->GetLeftTimes(ADType::RewardYurbel), 2);
    // A record without a row keeps its four views, although the loop below finds that it is not
    // offered.
    EXPECT_EQ(ADDataInfo::GetLeftTimes(8019999), 4);
    for (const ADType type : {ADType::RewardDiamond, static_cast<ADType>(8019999)}) {
        EXPECT_FALSE(Proxy()->GetADInfo(type));
        Request(type);
        EXPECT_FALSE(Play::Find("AdCard"));
    }
}

TEST_F(Ads, AViewIsCountedAndAnnouncedWithTheLatestArgument) {
    Start();
    ListenToResults();
    // No request is open yet, so this success must not be announced.
    Raise(Event::AD_ADShowResultSucess);
    Request(ADType::RoomStore, 7);
    // The closed view leaves no trace, and the next request for the same ad brings its own
    // argument, 8 instead of 7.
    Play::CloseAd();
    Request(ADType::RoomStore, 8);
    Play::WatchAd();
    Request(ADType::AddMatchStep, 9);
    Play::WatchAd();
    EXPECT_EQ(Heard(), (Lines{"8010015 8", "8010006 9"}));
    EXPECT_EQ(Proxy()->AdAllUerOrder(), 1);

    Raise(Event::AD_ResetADTimes, ADType::AddMatchStep);
    // The reset gives a view back in the proxy, while the saved count stays at 0.
    EXPECT_EQ(Proxy()->GetLeftTimes(ADType::AddMatchStep), 1);
    EXPECT_EQ(ADDataInfo::GetLeftTimes(8010006), 0);
}

TEST_F(Ads, ALateRewardIsPaidForItsOwnRequestAndOnTheDayOfThat) {
    struct Network : RewardedAds {
        Operation<bool> Initialise(const Options&) override { return Operation<bool>::Answering(true); }
        void Load(const std::string&) override {}
        // Being ready at all times lets several requests be open at once.
        bool IsReady(const std::string&) const override { return true; }
        void Show(const std::string&, int request) override { shown.push_back(request); }
        // Answers the request that was shown at this position, whatever has been shown since.
        void Reward(int index) { rewarded.Call({.request = shown.at(index)}); }
        std::vector<int> shown;
    };
    auto& network = InstallService<RewardedAds, Network>();
    Start();
    ListenToResults();
    const int yurbels = Yurbel(), gold = PlayerResourceInfo::GetResource(ResourceType::Gold);
    Request(ADType::RewardYurbel, 4);
    Request(ADType::RoomStore, 7);
    Request(ADType::RoomStore, 8);
    Request(ADType::RewardGold, 5);
    // Request 0 is answered twice but paid once. Request 1 is announced with its own 7, although
    // the same ad was requested again with 8.
    for (const int index : {0, 0, 1}) network.Reward(index);
    EXPECT_EQ(Heard(), (Lines{"8010014 4", "8010015 7"}));
    EXPECT_EQ(Yurbel(), yurbels + 1);
    EXPECT_EQ(PlayerResourceInfo::GetResource(ResourceType::Gold), gold);

    // The gold ad was requested before this day passed, so it still pays its 100 but takes nothing
    // from the new day's five views.
    Play::Pause(86'400);
    network.Reward(3);
    EXPECT_EQ(PlayerResourceInfo::GetResource(ResourceType::Gold), gold + 100);
    EXPECT_EQ(Proxy()->GetLeftTimes(ADType::RewardGold), 5) << "it was a view of yesterday";
}

TEST_F(Ads, TheRewardFollowsTheViewOfTheDayOrIsDrawn) {
    const auto item = [](AdvConfig row, int left) { return ADItem(std::make_shared<AdvConfig>(std::move(row)), left); };
    // With three views a day and three entries, the entry is the number of views already used: 3
    // left gives the first, 1 left the third. With 0 or 9 left that number falls outside the list,
    // and the first entry is taken.
    for (const auto& [left, entry] : {std::pair{3, 1}, {2, 2}, {1, 3}, {0, 1}, {9, 1}}) {
        const ADItem byView = item({.adTmies = 3, .paramId = {1, 2, 3}, .paramNum = {10, 20, 30}}, left);
        EXPECT_EQ(byView.AdParamId(), entry);
        EXPECT_EQ(byView.AdValues(), entry * 10);
    }
    // Two views a day do not match three amounts, so the amount is drawn. If the draw is even, 50
    // tries miss a given amount about twice in a billion runs.
    std::set<int> drawn;
    for (int i = 0; i < 50; ++i)
        drawn.insert(item({.adTmies = 2, .paramId = {1}, .paramNum = {10, 20, 30}}, 2).AdValues());
    EXPECT_THAT(drawn, ElementsAre(10, 20, 30));
}

TEST_F(Ads, LoadsThatFailAreTriedAtGrowingIntervalsAndARequestMeanwhileGetsATip) {
    // Set before the start, so that the very first load fails.
    Settings::Set("ads.standin", "fail");
    Play::StartGame();
    std::vector<int> waits;
    double last = -1;
    Service<RewardedAds>().loadFailed.Add(Bind(scope_, [&](const RewardedAds::Ad&, int) {
        // The first failure has none before it to measure from. Adding 0.5 rounds to whole
        // seconds.
        if (last >= 0) waits.push_back(static_cast<int>(Clock::GameTime() - last + 0.5));
        last = Clock::GameTime();
    }));
    EnterGarden();
    ListenToResults();
    Request(ADType::RewardGold);
    EXPECT_EQ(Tip(), Text(7010231));
    EXPECT_EQ(Heard(), Lines{"failed"});
    // The 17 intervals add up to 304 seconds, which fits into the limit of 400.
    Play::WaitUntil("the retries", [&] { return waits.size() == 17; }, 400);
    EXPECT_THAT(waits, ElementsAre(2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30, 32, 32));

    Settings::Set("ads.standin", "");
    // Longer than the longest interval of 32, so a retry falls into this wait.
    Play::Wait(33);
    Settings::Set("ads.standin", "fail");
    Request(ADType::RewardGold);
    Play::CloseAd();
    Play::Wait(3);
    // The load that succeeded in between has set the interval back to its start.
    EXPECT_EQ(waits.back(), 2);
}

TEST_F(Ads, AnInstalledServiceStaysAndItsRevenueAndFailuresAreReported) {
    struct Network : RewardedAds {
        Operation<bool> Initialise(const Options&) override { return Operation<bool>::Answering(true); }
        void Load(const std::string&) override { ++loads; }
        bool IsReady(const std::string&) const override { return true; }
        void OpenDebugScreen() override { ++debugScreens; }
        int loads = 0, debugScreens = 0;
    };
    auto& network = InstallService<RewardedAds, Network>();
    Start();
    ListenToResults();
    Request(ADType::RewardGold);
    // Show is not overridden by this network, and the request is expected to end as failed, with
    // two loads in all.
    Play::Frames(2);
    EXPECT_EQ(Heard(), Lines{"failed"});
    EXPECT_EQ(network.loads, 2);
    EXPECT_EQ(Proxy()->AdAllUerOrder(), 0);

    network.revenuePaid.Call({.unit = "unit", .network = "net", .placement = "top", .revenue = 0.25});
    EXPECT_THAT(
        Play::RecordedEvents("ad_play_ok"),
        ElementsAre(StartsWith("ad_play_ok ad_space=8010002 ad_network_name=net ad_revenue=0.25 player_life=")));
    EXPECT_EQ(Play::Recorded("attribution.ad_revenue"), Lines{"amount=0.25 currency=USD network=net placement=top"});

    ApplovinAds::Instance().openAdDebugger();
    EXPECT_EQ(network.debugScreens, 1);
}

TEST_F(Ads, TheCardOutlastsAPauseAndASceneChangeAndEndsOnce) {
    Start();
    RewardedAds& ads = Service<RewardedAds>();
    ads.displayed.Add(Telling<RewardedAds::Ad>("displayed"));
    ads.rewarded.Add(Telling<RewardedAds::Ad>("rewarded"));
    ads.hidden.Add(Telling<RewardedAds::Ad>("hidden"));

    Request(ADType::RoomStore);
    // While the card is up, no second ad is ready.
    EXPECT_FALSE(ads.IsReady(""));
    const double start = Clock::GameTime();
    Play::Pause(60);
    Raise(Event::SwitchScene_SwitchToLoginScene);
    Travel::WaitForScene("Login");
    Play::WatchAd();
    // Neither the minute's pause nor the change of scene counts towards the card's five seconds.
    EXPECT_NEAR(Clock::GameTime() - start, 5, 0.1);
    EXPECT_EQ(Heard(), (Lines{"displayed", "rewarded", "hidden"}));

    Request(ADType::RoomStore);
    // Taking the card away with its parent ends the view without a reward. The wait of 6 outlasts
    // the card's 5, so a late reward would be heard.
    Play::Find("AdCard")->Parent()->Dispose();
    Play::Wait(6);
    EXPECT_EQ(Heard(), (Lines{"displayed", "hidden"}));
    EXPECT_TRUE(ads.IsReady(""));
}

TEST_F(Ads, TheCardTakesAllTouchesAndClosesNoPopupBelowIt) {
    Start();
    const auto popup = Open<AdYurbelWindow>();
    Request(ADType::RoomStore);
    // The button lies below the card and cannot be reached.
    EXPECT_THROW(Play::Press("btn_yurbelAD"), std::runtime_error);
    Play::Tap({20, 20});
    Play::CloseAd();
    Play::Wait(0.5);
    ASSERT_TRUE(popup);
    // The same tap that did nothing under the card now closes the popup, which shows that the spot
    // was well chosen.
    Play::Tap({20, 20});
    Play::Wait(0.5);
    EXPECT_FALSE(popup);
}

}  // namespace
}  // namespace Game
