/*
 * Drives purchases from the tap in the shop to the granted goods, including answers that come
 * late, twice, as a refusal or after a kill. ShopPurchases plays through the windows and answers
 * with Play::AnswerPurchase. ShopInterruptions installs its own store and attribution service at
 * each start, so a test can hold back a report, send it out of turn and read the store's calls in
 * order. The runs are tied together by the saved record of an open purchase, which makes a start
 * connect to the store and fetch what is pending.
 */
#include <filesystem>

#include "ShopFixture.h"
#include "config/EconomyTables.h"
#include "economy/ApplePayReceiver.h"
#include "economy/RaffleProxy.h"
#include "engine/io/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/NotifyLater.h"
#include "engine/services/PlatformServices.h"
#include "engine/services/Purchases.h"
#include "engine/services/Reporting.h"
#include "support/FullDisk.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class ShopPurchases : public ShopFixture {
protected:
    static Lines Revenue() { return Play::Recorded("attribution.purchase"); }
};

TEST_F(ShopPurchases, EachAnswerOfTheStoreEndsTheWaitAndOnlyAPaymentGrants) {
    Begin();
    Shopping::Open();
    Shopping::Tap(Bag);
    Play::Wait(0.4);
    ExpectAlert(7010327);

    for (const auto& [button, reason] : {std::pair{"cancel", "UserCancelled"}, {"fail", "PaymentDeclined"}}) {
        Shopping::TapOnline(Bag);
        EXPECT_TRUE(IsWaiting() && ShopDataInfo::PurchaseOpen());
        Play::AnswerPurchase(button);
        Play::Wait(0.4);
        EXPECT_FALSE(IsWaiting() || Play::Find("m_okBtn") || ShopDataInfo::PurchaseOpen());
        EXPECT_EQ(TakeMessages(reason), 1);
    }
    EXPECT_THAT(Play::RecordedEvents("purchase_gold_fail"),
                ElementsAre(HasSubstr("NetworkUnavailable"), HasSubstr("UserCancelled"), HasSubstr("PaymentDeclined")));
    EXPECT_EQ(Balance(Gold), 600);

    Buy(Bag);
    EXPECT_FALSE(IsWaiting() || ShopDataInfo::PurchaseOpen());
    EXPECT_THAT(Play::Texts("RewardWindow/m_list"), ElementsAre("x1000"));
    EXPECT_THAT(Revenue(), ElementsAre(HasSubstr("amount=0.99 currency=USD")));
    EXPECT_EQ(Balance(Gold), 1600);
}

TEST_F(ShopPurchases, TheGiftBagPaysForPiecesThatThePlayerOwns) {
    Begin();
    Raise(Event::ClothesChange_AddClothesMute, std::vector{10028, 10029});
    const int diamonds = Balance(Diamond);
    Shopping::Online([] { Raise(Event::Shop_BuyAGoods, GiftBagPeriod::LX_GIFT_BAG_ID, 0, 0); });
    Play::AnswerPurchase("buy");
    Play::Wait(1.5);
    EXPECT_TRUE(OwnsClothes(10030) && OwnsClothes(10031));
    EXPECT_EQ(Balance(Diamond), diamonds + 2 * RaffleProxy::Find()->ExchangeFor(10028).Count);
}

TEST_F(ShopPurchases, WithoutAStoreEachBuyTriesAgainAndEndsInTheAlert) {
    Begin();
    Settings::Set("purchases.standin", "");
    Shopping::Open();
    // With a store, Tap alone ends in the network alert 7010327, as the first test shows. Here
    // both ways end in 7010330, so the store is checked before the network.
    for (const auto tap : {&Shopping::Tap, &Shopping::TapOnline}) {
        tap(Bag);
        Play::Wait(0.4);
        EXPECT_TRUE(Shows(7010347)) << "nothing is for sale, whatever else is missing";
        ExpectAlert(7010330);
    }
    EXPECT_EQ(TakeMessages("PurchasingUnavailable"), 1);

    UseStore();
    Buy(Jar);
    EXPECT_EQ(Balance(Gold), 600 + 3300);
}

TEST_F(ShopPurchases, ALateAnswerGrantsAndNeitherItNorANewLoginBlocksTheNextPurchase) {
    Begin();
    Shopping::Open();
    Shopping::TapOnline(Bag);
    // The wait gives up after about a minute, but the purchase stays open. The late answer
    // therefore pays for the Bag, 600 + 1000 = 1600, where the Jar would have given 3900.
    Play::Wait(61);
    EXPECT_FALSE(IsWaiting());
    Raise(Event::Shop_BuyAGoods, Jar, 0, 0);  // dropped
    Play::AnswerPurchase("buy");
    Play::Wait(1.5);
    TapAway();
    EXPECT_EQ(Balance(Gold), 1600);

    for (const char* button : {"closeButton", "btn_set", "btn_quit", "btn_confirm"}) Press(button);
    EnterGarden();
    Shopping::Open();
    // The first round shows that the late answer and the login block nothing, the second that a
    // purchase after them is closed properly.
    for (int purchase = 0; purchase < 2; ++purchase) {
        Buy(Bag);
        TapAway();
    }
    EXPECT_EQ(Balance(Gold), 3600);
}

/// Notes what it is asked, and reports what the test tells it to.
struct ScriptedStore : Purchases {
    // The connection is reported ahead of the pending purchases. A game that waits for it can send
    // its buy before an old purchase arrives, which gives the order connect, buy, complete.
    void Initialise(const std::vector<std::string>&) override {
        calls.emplace_back("connect");
        NotifyLater(*this, initialised);
        for (const Purchase& purchase : pending) NotifyLater(*this, bought, purchase);
    }
    bool TakesMoney() const override { return true; }
    bool IsAvailable(const std::string& productId) const override { return productId != "yurbel.gold.3300"; }
    // Notes the request without answering it; the test has to call bought or notBought.
    void Buy(const std::string&) override { calls.emplace_back("buy"); }
    void Complete(const Purchase& purchase) override { calls.push_back("complete " + purchase.transactionId); }

    std::vector<Purchase> pending;
    std::vector<std::string> calls;
};

struct RevenueLog : Attribution {
    void TrackPurchase(const Purchase& purchase) override {
        lines.push_back(purchase.eventToken + purchase.transactionId);
    }
    std::vector<std::string> lines;
};

class ShopInterruptions : public ShopFixture {
protected:
    static constexpr const char* BagKey = "yurbel.gold.1000";

    ShopInterruptions() { Restart(); }

    /// After a kill, up to the store's reports.
    void Restart(const std::vector<Purchases::Purchase>& pending = {}, const std::function<void()>& prepare = {}) {
        // Each restart installs new services, so both logs begin empty and a pointer kept from an
        // earlier run must not be used. The pending purchases have to be set before the game
        // connects, because that is when the store reports them.
        Play::Restart(Play::Ending::Kill, 0, [&] {
            store_ = &InstallService<Purchases, ScriptedStore>();
            store_->pending = pending;
            revenue_ = &InstallService<Attribution, RevenueLog>();
            if (prepare) prepare();
        });
        Play::WaitFor("btn_startGame");
        Shopping::Online([] { Raise(Event::Shop_InitShopData); });
        Play::Wait(0.5);
    }
    static void Ask(int id) {
        Shopping::Online([id] { Raise(Event::Shop_BuyAGoods, id, 0, 0); });
        Play::Wait(0.5);
    }
    void Report(const std::string& productId, const std::string& transactionId) {
        store_->bought.Call(Purchases::Purchase{productId, transactionId});
        Play::Wait(0.5);
    }
    Lines Calls() { return std::exchange(store_->calls, {}); }

    ScriptedStore* store_ = nullptr;
    RevenueLog* revenue_ = nullptr;
};

TEST_F(ShopInterruptions, TheNextStartFetchesAnOpenPurchaseAndGrantsItOnce) {
    // Without an open purchase on record a start does not even connect. Ask leaves one behind, so
    // the next start connects, is told of a and grants it.
    EXPECT_THAT(Calls(), IsEmpty());
    Ask(Bag);
    Restart({{BagKey, "a"}}, [] { Settings::Set("attribution.purchase", "token "); });
    EXPECT_THAT(Calls(), ElementsAre("connect", "complete a"));
    EXPECT_THAT(revenue_->lines, ElementsAre("token a"));
    EXPECT_FALSE(IsWaiting());
    // The restart below is a kill, so the grant and the closed record have to be on disk before
    // it.
    UserDataManager::Instance().Flush();

    // The store has missed that it was completed.
    Restart({{BagKey, "a"}});
    EXPECT_THAT(Calls(), IsEmpty());
    // This buy makes the store connect and report a once more. It is completed again but not
    // granted again: there is no new revenue line, and the balance stays at 600 + 1000.
    Ask(Bag);
    EXPECT_THAT(Calls(), ElementsAre("connect", "buy", "complete a"));
    EXPECT_THAT(revenue_->lines, IsEmpty());
    EXPECT_EQ(Balance(Gold), 1600);
}

TEST_F(ShopInterruptions, AnOlderPurchaseDoesNotEndTheRunningOne) {
    // Set before Ask, whose connection delivers it. It names the same product as the running
    // purchase, so a match on the product alone must not end the wait.
    store_->pending = {{BagKey, "same product"}};
    Ask(Bag);
    Report("yurbel.gold.6000", "other product");
    EXPECT_TRUE(IsWaiting() && ShopDataInfo::PurchaseOpen());
    Report(BagKey, "running");
    EXPECT_FALSE(IsWaiting() || ShopDataInfo::PurchaseOpen());
    EXPECT_EQ(Balance(Gold), 600 + 1000 + 6000 + 1000);
}

TEST_F(ShopInterruptions, ARefusalForAPendingPurchaseLetsTheNextStartFetchThatOne) {
    Ask(Bag);
    // The refusal must leave the purchase on record, because a start without one would not connect
    // and the pending Bag would not be granted.
    store_->notBought.Call(BagKey, Purchases::Refusal::ExistingPurchasePending);
    EXPECT_EQ(TakeMessages("ExistingPurchasePending"), 1);
    Play::Wait(0.5);
    UserDataManager::Instance().Flush();
    Restart({{BagKey, "a"}});
    EXPECT_EQ(Balance(Gold), 1600);
}

TEST_F(ShopInterruptions, AProductWithoutARowStaysPendingAndOneThatTheStoreLacksIsNotBought) {
    Ask(Jar);
    store_->notBought.Call("yurbel.gold.3300", Purchases::Refusal::Unknown);
    // With the half second in Ask this makes 58.5 seconds, and 60.5 after the next wait, so the
    // limit lies between the two. The refusal does not shorten it.
    Play::Wait(58);
    EXPECT_TRUE(IsWaiting());
    Play::Wait(2);
    EXPECT_FALSE(IsWaiting() || ShopDataInfo::PurchaseOpen());

    Report("yurbel.future", "a");
    EXPECT_EQ(TakeMessages("yurbel.future"), 1);
    Ask(Bag);
    // b is completed, but a has no row that says what to grant and is not. The record stays open
    // for it, so that a later start asks the store again.
    Report(BagKey, "b");
    EXPECT_THAT(Calls(), ElementsAre("connect", "buy", "complete b"));
    EXPECT_TRUE(ShopDataInfo::PurchaseOpen());
}

TEST_F(ShopInterruptions, AFullDiskStartsNoPurchaseAndCompletesNoneUntilThereIsRoom) {
    {
        // The disk is full until the end of this block. A purchase has to be on record before
        // money is taken, so the game connects but sends no buy.
        const FullDisk disk(0);
        Ask(Bag);
    }
    ExpectAlert(7010330);
    EXPECT_THAT(Calls(), ElementsAre("connect"));
    EXPECT_FALSE(ShopDataInfo::PurchaseOpen());

    Ask(Bag);
    {
        const FullDisk disk(0);
        Report(BagKey, "a");
        // Completing waits until the grant can be saved, so no call comes in these 11 seconds.
        // Once there is room, the completion follows within 5 seconds and the revenue is noted
        // once.
        Play::Wait(11);
    }
    EXPECT_THAT(Calls(), ElementsAre("buy"));
    Play::Wait(5);
    EXPECT_THAT(Calls(), ElementsAre("complete a"));
    EXPECT_THAT(revenue_->lines, SizeIs(1));
    EXPECT_EQ(Balance(Gold), 1600);
    TakeMessages(DataFolder());
}

TEST_F(ShopInterruptions, ARunThatDoesNotSaveTakesNoMoney) {
    Ask(Bag);
    Restart({{BagKey, "a"}}, [this] {
        const std::string path = DataFolder() + "/user/adData.json";
        // A directory in place of the file makes loading fail. A run that saves nothing must leave
        // a with the store, so it does not connect, although a purchase is open.
        std::filesystem::remove(path);
        std::filesystem::create_directory(path);
    });
    ASSERT_TRUE(UserDataManager::Instance().HasLoadFailed());
    TakeMessages("adData");
    EXPECT_EQ(TakeMessages("nothing is saved in this run"), 1);
    Ask(Bag);
    ExpectAlert(7010330);
    EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(ShopInterruptions, ARunOnTheSaveOfANewerVersionTakesNoMoney) {
    Ask(Bag);
    Restart({{BagKey, "a"}}, [this] {
        const std::string path = DataFolder() + "/user/userBaseData.json";
        std::string text = *Files::Read(path);
        // The five characters are the version with its quotes. If the save lacked it, find would
        // return npos and replace would throw, so the test cannot go on with an unchanged save.
        Files::Write(path, text.replace(text.find("\"2.1\""), 5, "\"3.0\""));
    });
    ASSERT_TRUE(UserDataManager::Instance().IsClientVersionLower());
    Ask(Bag);
    ExpectAlert(7010330);
    EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(ShopPurchases, TheNativeSidesMessagesReachTheGame) {
    Begin();
    Note(Event::ScreenShot_HaveAccesso, "allowed");
    Note(Event::ScreenShot_NoPermission, "refused");
    for (const bool given : {true, false}) Service<PictureLibrary>().permission.Call(given);
    EXPECT_THAT(Heard(), ElementsAre("allowed", "refused"));

    const auto receiver = SceneObject::Create("Native")->Add<ApplePayReceiver>();
    for (const char* product : {"", "nothing", "yurbel.vip.month"}) receiver->FBSDKPay(product);
    EXPECT_THAT(Play::Recorded("social.purchase"),
                ElementsAre(testing::MatchesRegex("amount=30.* currency=CNY mygame_packagename=yurbel.vip.month")));

    // A result of 0 with a known product pays, as in the last case. A result of 2 ends the wait
    // without gold or an error, while the broken answers end it with one message.
    const struct {
        const char *json, *error;
        int gold;
    } cases[] = {
        {"", "返回商品信息错误", 600},
        {"[", "解析返回数据报错", 600},
        {R"({"pay_results":0})", "商品Id为空", 600},
        {R"({"product_id":"yurbel.gold.1000","pay_results":2})", nullptr, 600},
        {R"({"product_id":"yurbel.gold.1000","pay_results":0})", nullptr, 1600},
    };
    for (const auto& [json, error, gold] : cases) {
        SCOPED_TRACE(json);
        // Without a waiting window of its own, a case would find IsWaiting false even if the
        // answer had done nothing.
        Open(Event::Shop_ShowRequestTipsWindow, 7010213);
        receiver->ApplePayBack(json);
        Play::Wait(0.3);
        EXPECT_FALSE(IsWaiting());
        EXPECT_TRUE(!error || TakeMessages(error) == 1);
        EXPECT_EQ(Balance(Gold), gold);
    }
}

}  // namespace
}  // namespace Game
