/*
 * Plays the two raffles, the wishes that are free or cost an ad and the wheel that costs 200 gold,
 * through their panels and through raised events. Treasures::Rig makes a draw predictable, and
 * TrowelsWon compares the stock with that at the start. A prize is granted at the draw, while its
 * window follows after the animation or a tap. Tests therefore check balances right after a press
 * and call TakePrize before they go on. The last test draws from the real tables.
 */
#include <map>

#include "ShopFixture.h"
#include "economy/RaffleProxy.h"
#include "engine/services/RewardedAds.h"
#include "support/driver/Treasures.h"

namespace Game {
namespace {

class Raffles : public ShopFixture {
protected:
    static constexpr double Day = 86400;
    // The reward type goes with the fields that are filled: 1 with rewardIClothes, 2 with
    // resourceIds and resourceNum, 3 with rewardItems and itemNum.
    inline static const RaffleConfig TwoTrowels{.rewardType = {3}, .rewardItems = {Trowel}, .itemNum = {2}};

    void SetUp() override {
        ShopFixture::SetUp();
        Begin();
        trowels_ = Items(Trowel);
    }
    int TrowelsWon() const { return Items(Trowel) - trowels_; }
    static bool ShowsPrize() { return Play::Find("RewardWindow") || Play::Find("ClothesGetWindow"); }
    /// When the wheel or the bucket has come to rest.
    static void TakePrize() {
        Play::WaitUntil("the prize", ShowsPrize, 6);
        Play::Wait(1.5);
        TapAway();
        Play::Wait(1);
    }

    int trowels_ = 0;
};

TEST_F(Raffles, TheFirstWishOfADayIsFreeAndTheOthersCostAWholeAd) {
    Treasures::Rig(RaffleType::AD, TwoTrowels);
    Press("m_btnRaffle");
    EXPECT_TRUE(Shows(7010325));
    const auto button = Play::Find("m_btnraffle");
    // Two quick taps must use the free wish once, for 2 trowels and not 4, and these are there
    // before the prize window opens.
    Play::DoubleTap(button->LocalToGlobal(button->Size() / 2));
    EXPECT_EQ(TrowelsWon(), 2);
    TakePrize();
    EXPECT_TRUE(Shows(7010332));

    Play::Wait(2);
    Play::Press("m_btnraffle");
    Play::CloseAd();
    Play::Wait(2);
    EXPECT_EQ(TrowelsWon(), 2);

    Press("m_btnRaffle");
    Play::Press("m_btnraffle");
    Play::WatchAd();
    EXPECT_EQ(TrowelsWon(), 4);
    Play::Frames(2);

    // The panel opens by itself at later starts, until its five days are over.
    for (const auto& [away, text] : {std::pair(0.0, 7010332), {Day, 7010325}, {4 * Day, 0}}) {
        // The times away add up. At once the free wish is still used up, a day later there is a
        // new one, and after four more days the five are over and no panel opens.
        Play::Restart(Play::Ending::Kill, away);
        Travel::ThroughLoginAsNewPlayer();
        Play::Wait(1);
        EXPECT_TRUE(text != 0 ? Shows(text) : !Play::Find("RaffleMediator")) << away;
        EXPECT_EQ(TrowelsWon(), 4);
    }
}

TEST_F(Raffles, EachWishForAnAdPaysOnceWheneverItsRewardComes) {
    Treasures::Rig(RaffleType::AD, TwoTrowels);
    Treasures::Rig(RaffleType::Gold, {.rewardType = {2}, .resourceIds = 1010001, .resourceNum = 80});
    for (int wish = 0; wish < 2; ++wish) {
        // Both ads are closed without a reward, which leaves requests 1 and 2 open for a late one.
        Raise(Event::Raffle_StartRaffle, false);
        Play::CloseAd();
        Play::Wait(1);
    }
    Press("m_btnGoldRaffle");
    Press("m_btn_raffle");
    const auto reward = [](int request) { Service<RewardedAds>().rewarded.Call({.request = request}); };
    // The time for wishes is ended while the gold wheel turns, yet request 1 still pays its 2
    // trowels. Its window comes first and that of the wheel after it.
    PlayerFurnishInfo::SetRaffleEndTime(1);
    reward(1);
    EXPECT_EQ(TrowelsWon(), 2);
    TakePrize();
    Play::WaitUntil("the prize of the wheel", ShowsPrize, 6);
    Play::Wait(1);
    EXPECT_EQ(Play::Texts("RewardWindow/m_list"), Lines{"x80"});
    // Request 2 is reported twice but pays once: 2 + 2 = 4, not 6.
    for (const int request : {2, 2}) reward(request);
    EXPECT_EQ(TrowelsWon(), 4);
}

TEST_F(Raffles, GoldIsTakenAndDrawnForInOneFrame) {
    Treasures::Rig(RaffleType::Gold, TwoTrowels);
    Press("m_btnGoldRaffle");
    EXPECT_EQ(Play::Texts("m_resLabel"), Lines{"600"});
    const auto button = Play::Find("m_btn_raffle");
    Play::DoubleTap(button->LocalToGlobal(button->Size() / 2));
    EXPECT_EQ(std::pair(Balance(Gold), TrowelsWon()), std::pair(400, 2));
    TakePrize();

    // 400 less 201 leaves 199, one short of a draw, so the press takes nothing and the panel stays
    // usable.
    Raise(Event::MainView_ReduceUserResource, Gold, 201);
    EXPECT_EQ(Play::Texts("m_resLabel"), Lines{"199"});
    Press("m_btn_raffle");
    EXPECT_EQ(std::pair(Balance(Gold), TrowelsWon()), std::pair(199, 2));
    EXPECT_TRUE(Play::Find("btn_goldAd") && Play::Find("m_btn_raffle"));
}

TEST_F(Raffles, TheWheelRestsOnAFieldLikeThePrizeThatItHasPaidAlready) {
    const std::string ring[] = {"clothes", "gold", "prop",     "diamonds", "clothes",
                                "gold",    "prop", "diamonds", "clothes",  "gold"};  // clockwise, as it is drawn
    const std::pair<const char*, RaffleConfig> prizes[] = {
        {"clothes", {.rewardType = {1}, .rewardIClothes = {10024}}},
        {"clothes", {.rewardType = {1}, .rewardIClothes = {10024}}},  // a second one turns into diamonds
        {"gold", {.rewardType = {2}, .resourceIds = 1010002, .resourceNum = 400}},
        {"diamonds", {.rewardType = {2}, .resourceIds = 1010001, .resourceNum = 80}},
        {"prop", TwoTrowels}};
    Raise(Event::MainView_AddUserResource, Gold, 1000);
    Press("m_btnGoldRaffle");
    for (const auto& [kind, prize] : prizes) {
        Treasures::Rig(RaffleType::Gold, prize);
        const int gold = Balance(Gold) - 200;
        Play::Press("m_btn_raffle");
        // A gold prize is in the balance at once, but the label leaves it out. In the third draw
        // the balance goes from 1200 to 1400 while the label shows 1000.
        EXPECT_EQ(Balance(Gold), gold + (kind == std::string("gold") ? 400 : 0));
        EXPECT_EQ(Play::Texts("m_resLabel"), Lines{std::to_string(gold)}) << "it gives the prize away";
        Play::Wait(2);
        EXPECT_FALSE(ShowsPrize());
        Play::WaitUntil("the prize", ShowsPrize, 4);
        // The minus is there because turning the wheel one way brings up the fields that lie the
        // other way. remainder yields -180 to 180, and adding 360 keeps the index below from being
        // negative. A rotation of 1188 gives -108, then 252, and 252 / 36 is field 7, diamonds.
        const float turned = std::remainder(-Play::Find("wheel")->Rotation(), 360.0f) + 360;
        EXPECT_EQ(ring[std::lround(turned / 36) % 10], kind) << turned;
        Play::Wait(1.5);
        Play::Find("btn_back") ? Press("btn_back") : TapAway();
        Play::Wait(1);
    }
}

TEST_F(Raffles, ATapCutsThePlayShort) {
    for (const auto& [type, entrance, draw] : {std::tuple{RaffleType::AD, "m_btnRaffle", "m_btnraffle"},
                                               {RaffleType::Gold, "m_btnGoldRaffle", "m_btn_raffle"}}) {
        Treasures::Rig(type, TwoTrowels);
        Press(entrance);
        Press(draw);
        EXPECT_FALSE(ShowsPrize());
        // The prize was granted at the draw, so the tap brings its window forward without paying a
        // second time.
        TapAway();
        EXPECT_TRUE(ShowsPrize()) << draw;
        TakePrize();
        TapAway();
        Play::Wait(1);
    }
    EXPECT_EQ(TrowelsWon(), 4);
}

TEST_F(Raffles, APieceArrivesOnceAndTurnsIntoDiamondsAfterThat) {
    const struct {
        RaffleType type;
        const char *entrance, *draw;
        int piece;
    } cases[] = {{RaffleType::AD, "m_btnRaffle", "m_btnraffle", 10020},
                 {RaffleType::Gold, "m_btnGoldRaffle", "m_btn_raffle", 10024}};
    for (const auto& [type, entrance, draw, piece] : cases) {
        SCOPED_TRACE(entrance);
        const int diamonds = Balance(Diamond);
        Treasures::Rig(type, {.rewardType = {1}, .rewardIClothes = {piece}});
        Press(entrance);
        Press(draw);
        Play::WaitFor("ClothesGetWindow/btn_back");
        // Another free wish lets the second draw of the ad raffle go without an ad. The gold
        // raffle needs 400 for its two draws and has 600.
        PlayerFurnishInfo::SetFreeRaffleCount(1);
        Press("btn_back");
        EXPECT_TRUE(OwnsClothes(piece));
        EXPECT_EQ(Balance(Diamond), diamonds);

        Press(draw);
        EXPECT_FALSE(Play::Find("ClothesGetWindow"));
        EXPECT_EQ(Balance(Diamond), diamonds + 60);
        TakePrize();
        TapAway();
        Play::Wait(2);
    }
}

TEST_F(Raffles, ATableWithoutAUsableRowCostsNothing) {
    Note(Event::Ad_StartToWatchADs, "ad");
    // With 0 as the last argument the row cannot be drawn. Three attempts follow, one free, one
    // for an ad and one for gold, and each has to notice this before it takes its price.
    for (const RaffleType type : {RaffleType::AD, RaffleType::Gold}) Treasures::Rig(type, TwoTrowels, 0);
    Press("m_btnRaffle");
    Press("m_btnraffle");
    Raise(Event::Raffle_StartRaffle, false);
    Press("m_btnGoldRaffle");
    Press("m_btn_raffle");
    EXPECT_EQ(PlayerFurnishInfo::FreeRaffleCount(), 1);
    EXPECT_EQ(Balance(Gold), 600);
    EXPECT_EQ(Heard(), Lines{});
    EXPECT_EQ(TakeMessages("no row that can be drawn"), 3);
}

TEST_F(Raffles, OpenedAgainAPanelCountsDownOnce) {
    Open(Event::Raffle_BuildRaffleGoldMediator);
    Open(Event::Raffle_BuildRaffleGoldMediator);
    // Five days less 150 seconds are 4 days, 23 hours, 57 minutes and 30 seconds, shown without
    // the seconds. A second countdown left over from the first opening would take off twice as
    // much and show 55 minutes.
    Play::Pause(150);
    const auto word = CommonMethods::ClientString;
    EXPECT_EQ(Play::Texts("m_time"), Lines{"4" + word(7010087) + "23" + word(7010088) + "57" + word(7010089)});
}

TEST_F(Raffles, TheCrossGivesTheMainViewBack) {
    for (const auto build : {Event::Raffle_BuildRaffleMediator, Event::Raffle_BuildRaffleGoldMediator}) {
        Open(build);
        Press("closeButton");
        EXPECT_FALSE(Play::Find("RaffleMediator") || Play::Find("RaffleGoldMediator")) << build.name;
        Press("m_levelBtn");
        Press("m_closeBtn");
    }
}

TEST_F(Raffles, TheWishPanelMakesWayForWhereAPrizeLeads) {
    for (const auto type : {RewardShowType::FirstPass, RewardShowType::GiftBagClothes}) {
        Open(Event::Raffle_BuildRaffleMediator);
        Open(Event::UICommon_ShowRewardWindow, {RewardItem(Diamond, 1)}, type);
        Play::Wait(2);
        Press("btn_go");
        EXPECT_FALSE(Play::Find("RaffleMediator"));
        Press("btn_Close");
        Play::Wait(1);
        EXPECT_TRUE(Play::Find("m_levelBtn"));
    }
}

TEST_F(Raffles, AHundredThousandDrawsMeetTheRates) {
    constexpr int Draws = 100'000;
    const auto expectRates = [](RaffleType type, const auto& rows) {
        std::map<int, int> hits;
        const Jackpot& jackpot = RaffleProxy::Find()->JackpotOf(type);
        for (int draw = 0; draw < Draws; ++draw) ++hits[jackpot.Draw().RaffleId];
        double total = 0;
        for (const auto& [id, row] : rows) total += row->rate;
        // Rates are shares of their total and need not add up to 100. The standard deviation of a
        // share over 100,000 draws is at most about 0.0016, so the tolerance is more than three of
        // them. A row that was not drawn counts as 0, because hits[id] creates the entry.
        for (const auto& [id, row] : rows) EXPECT_NEAR(1.0 * hits[id] / Draws, row->rate / total, 0.005) << id;
    };
    expectRates(RaffleType::AD, RaffleCfgManager::Instance().TableDataDict());
    expectRates(RaffleType::Gold, GoldRaffleCfgManager::Instance().TableDataDict());
}

}  // namespace
}  // namespace Game
