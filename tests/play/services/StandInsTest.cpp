/*
 * Tests what takes the place of the outside services: the test store, the recorder, the help desk
 * and the reminders. Most tests start the game, use a service as the game would and read back the
 * events heard, the tip on screen or the recorder's lines. The store tests open a store of their
 * own, whose answers go into the shared list of heard words, and open it again to see what was
 * kept.
 */
#include <filesystem>

#include "ServicesFixture.h"
#include "core/services/FirebasePoint.h"
#include "engine/io/Browser.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/services/PlatformServices.h"
#include "services/HelpShiftTools.h"
#include "services/standins/Recorder.h"
#include "services/standins/TestPurchases.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using namespace testing;

class StandIns : public ServicesFixture {
protected:
    /// A store apart from the game's, so that the shop hears nothing of it.
    Own<TestPurchases> OpenStore() {
        auto store = MakeOwn<TestPurchases>();
        store->initialised.Add(Telling<>("open"));
        store->initialiseFailed.Add(Telling<Purchases::StartFailure>("closed"));
        store->bought.Add(Bind(scope_, [this](const Purchases::Purchase& purchase) {
            heard_.push_back("bought " + purchase.productId);
            purchase_ = purchase;
        }));
        store->notBought.Add(Bind(scope_, [this](const std::string&, Purchases::Refusal refusal) {
            heard_.push_back(fmt::format("refused {}", static_cast<int>(refusal)));
        }));
        // The listeners come first, so that purchases left open by an earlier store are heard as
        // well.
        store->Initialise({"gold"});
        Play::Frames(2);
        return store;
    }

    // The latest purchase reported, kept because Complete needs it.
    Purchases::Purchase purchase_;
};

TEST_F(StandIns, TheStoreIsClosedUnlessTestPurchasesAreAskedFor) {
    Start();
    const auto store = OpenStore();
    // A store that did not open still answers a purchase, with a refusal.
    store->Buy("gold");
    Play::Frames(2);
    EXPECT_EQ(Heard(), (Lines{"closed", "refused 0"}));
}

TEST_F(StandIns, ATestPurchaseIsReportedUntilItIsCompleted) {
    Start();
    Settings::Set("purchases.standin", "test");
    auto store = OpenStore();
    // This product was not among those given to Initialise, hence "refused 2".
    store->Buy("silver");
    for (const char* button : {"cancel", "closeButton", "fail", "buy"}) {
        store->Buy("gold");
        Play::Wait(0.4);  // or it would be the second click of a double click
        Play::AnswerPurchase(button);
    }
    // The purchase before this is not completed yet, so the same product is refused with 1.
    store->Buy("gold");
    Play::Frames(2);
    EXPECT_EQ(Heard(), (Lines{"open", "refused 2", "refused 4", "refused 4", "refused 5", "bought gold", "refused 1"}));

    // Emptying purchase_ makes sure that the id compared below comes from the new store's report.
    const std::string transaction = std::exchange(purchase_, {}).transactionId;
    store = OpenStore();
    EXPECT_EQ(purchase_.transactionId, transaction);
    store->Complete(purchase_);
    // Once completed, the purchase is not reported again: this store says just "open".
    store = OpenStore();
    EXPECT_EQ(Heard(), (Lines{"open", "bought gold", "open"}));

    store->Buy("gold");
    Play::Wait(0.4);
    // A purchase that cannot be written down is refused instead of reported as bought.
    const FullDisk full = FillDisk(0);
    Play::AnswerPurchase("buy");
    EXPECT_EQ(Heard(), Lines{"refused 7"});
    EXPECT_EQ(TakeMessages("test-purchases.json"), 1);
}

TEST_F(StandIns, TheRecorderKeepsTwoFilesOfWholeLinesAndLosesNoneAtTheEnd) {
    const std::string filling(10'000, 'x');
    // 350 lines of more than 10,000 bytes make over 3.5 million, so the files of at most a million
    // must change several times.
    for (int i = 0; i < 350; ++i) {
        Recorder::Instance().Record("filling", std::to_string(i), {{"text", filling}});
        if (i == 340) {
            const FullDisk full(std::filesystem::file_size(Recorder::Path()) + 100);
            Play::Frames(2);
        }
        // The last line gets no frames, so it is up to the end of the run to write it.
        if (i < 349) Play::Frames(2);
    }
    NewRun();
    EXPECT_LE(std::filesystem::file_size(Recorder::Path()), 1'000'000u);
    // A full file stops within two lines of its limit, which shows that it changes between lines
    // and not early.
    EXPECT_THAT(std::filesystem::file_size(Recorder::OlderPath()), AllOf(Gt(980'000u), Le(1'000'000u)));
    EXPECT_EQ(Play::Recorded("filling", "340").size(), 0u);
    EXPECT_EQ(Play::Recorded("filling", "349").size(), 1u);
}

TEST_F(StandIns, NoSecretReachesTheRecorder) {
    // Every secret setting gets the same word, so one search of the file covers them all.
    for (const char* key : {"ads.key", "ads.unit", "attribution.token", "attribution.secret", "helpdesk.key"}) {
        Settings::Set(key, "hush");
    }
    Start();
    Raise(Event::Ad_StartToWatchADs, ADType::RoomStore, 0);
    Play::WatchAd();
    Service<Attribution>().TrackPurchase({.eventToken = "hush"});
    HelpShiftTools::Instance().HandIn("hush");
    // Shows that the recorder was at work; otherwise the search below would prove nothing.
    EXPECT_EQ(Play::Recorded("attribution.start").size(), 1u);
    EXPECT_THAT(Files::Read(Recorder::Path()), Optional(Not(HasSubstr("hush"))));
}

TEST_F(StandIns, PurchasesReportFromWhereTheirPanelWasOpenedAndRefreshThePlayer) {
    Start();
    const size_t refreshed = Play::Recorded("analytics.property").size();
    FirebasePoint::StartPurchaseGold(7, 500, "0.99");
    FirebasePoint::ShowShopItems("shop");
    FirebasePoint::ShowGoldRaffle("main");
    // The raffle was opened last, yet the report must name the shop: the panel of gold purchases
    // is remembered apart from the raffle's.
    FirebasePoint::PurchaseGoldFail("7", 500, "0.99", "no");
    FirebasePoint::FinishRoomTask(3, 4);
    EXPECT_EQ(
        Play::RecordedEvents("start_purchase_gold"),
        Lines{"start_purchase_gold refer= product_id=7 product_value=500 purchase_type=paid purchase_value=0.99"});
    EXPECT_THAT(Play::RecordedEvents("purchase_gold_fail"),
                ElementsAre(MatchesRegex(".* refer=shop .* purchase_fail_info=no")));
    // The id is written as text and the value as a number.
    EXPECT_THAT(*Files::Read(Recorder::Path()), HasSubstr(R"("product_id":"7","product_value":500)"));
    EXPECT_EQ(Play::Recorded("analytics.property").size(), refreshed + 4 * 4);
    EXPECT_EQ(Play::Recorded("analytics.property", "player_Gold").back(),
              fmt::format("player_Gold value={}", PlayerResourceInfo::GetResource(ResourceType::Gold)));
}

TEST_F(StandIns, TheHelpDeskOpensOnlyAnHttpsAddress) {
    Start();
    for (const char* address : {"", "file:///etc/passwd"}) {
        Settings::Set("helpdesk.address", address);
        HelpShiftTools::Instance().ShowTalkAblout();
        EXPECT_EQ(Tip(), Text(7010391));
        // Lets the tip go, so that the next round sees its own.
        Play::Wait(2);
    }
    TakeMessages("https");
    Settings::Set("helpdesk.address", "https://help.example.org");
    HelpShiftTools::Instance().ShowTalkAblout();
    // The https address goes to the browser without a tip, and the refused ones never got there.
    EXPECT_EQ(Tip(), "");
    EXPECT_EQ(Browser::Opened(), Lines{"https://help.example.org"});
}

TEST_F(StandIns, OnlyTheLatestReminderIsShownAndOnlyDuringPlay) {
    Start();
    Notifications& device = Service<Notifications>();
    device.Schedule({1000, 1, "Old", "one"});
    device.Schedule({2000, 2, "Tea", "is ready"});
    // The first reminder was due after 1 second, but the second has replaced it, so nothing shows
    // at 1.5. At 2.5 the second one is there.
    Play::Wait(1.5);
    EXPECT_EQ(Tip(), "");
    Play::Wait(1);
    EXPECT_THAT(Tip(), HasSubstr("is ready"));

    // Lets the shown tip go before the next reminder.
    Play::Wait(6);
    device.Schedule({2000, 2, "Tea", "is cold"});
    // The reminder falls due after 2 seconds, well within the hour's pause, so it must not appear
    // on return.
    Play::Pause(3600);
    Play::Frames(2);
    EXPECT_EQ(Tip(), "");
}

}  // namespace
}  // namespace Game
