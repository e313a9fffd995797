/*
 * Plays the shop as a player would, from the cards on its pages to the balances and items that a
 * purchase leaves. Each test starts a fresh game with 600 gold, acts through taps or raised
 * events, and reads the result from the screen, the player's data or the events it has noted.
 * Several tests kill and restart the game, or let hours pass, to check what is saved and how
 * limits and countdowns follow the clock.
 */
#include "ShopFixture.h"
#include "config/EconomyTables.h"
#include "engine/ui/Scroller.h"
#include "match/MatchProxy.h"
#include "services/ADProxy.h"
#include "support/driver/Census.h"
#include "support/driver/Garden.h"
#include "support/robot/Board.h"
#include "support/robot/BoardPicture.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Shop : public ShopFixture {
protected:
    // Gives the cards' titles in the order of the list. A list that isn't on the screen gives no
    // titles instead of a crash, so a wrong name looks the same as an empty list.
    static Lines Titles(std::string_view list) {
        Lines titles;
        if (const auto rows = Play::Find(list).As<UI::Component>()) {
            for (const auto& row : rows->Children()) titles.push_back(row.As<UI::Label>()->Title());
        }
        return titles;
    }
    // Joins the last part of each icon's address to the amount beside it: an icon ending in
    // "/item_trowel" with the title "x3" becomes "item_trowelx3". An address without a slash is
    // kept whole, since npos + 1 is 0.
    static Lines Entries(int id) {
        Lines entries;
        for (const auto& row : Shopping::Card(id)->Child<UI::Component>("m_contentList")->Children()) {
            const auto entry = row.As<UI::Label>();
            entries.push_back(entry->Icon().substr(entry->Icon().rfind('/') + 1) + entry->Title());
        }
        return entries;
    }
    static bool IsOnOffer(int id) { return Shopping::Card(id)->IsTouchable() && !Shopping::Card(id)->IsGreyed(); }
};

// Follows one balance all the way: 600, less 1 is 599 and too little, plus 1 is 600 again, and the
// trowels bring it to 0.
TEST_F(Shop, AToolCostsItsGoldOnceConfirmedAndOnlyIfTheGoldIsStillThere) {
    Begin();
    Shopping::Open();
    Press("btn_props");
    const auto ask = [] {
        Shopping::Tap(ThreeTrowels);
        Play::Wait(0.4);
    };
    ask();
    EXPECT_THAT(Play::Texts(), Contains("Spend 600 coins on Trowel ×3?"));
    Press("btn_abort");

    // The coin goes while the question is already open, so the price has to be checked again on
    // confirming, not only when the card is tapped.
    ask();
    Raise(Event::MainView_ReduceUserResource, Gold, 1);
    Play::Press("btn_confirm");
    EXPECT_TRUE(Shows(7010192));
    // Gives the first message time to go, so that the next check sees the one from the new tap.
    // This time the gold is short from the start and no question may appear.
    Play::Wait(3);
    ask();
    EXPECT_TRUE(Shows(7010192) && !Play::Find("btn_confirm"));
    EXPECT_EQ(std::pair(Items(Trowel), Balance(Gold)), std::pair(0, 599));

    // An id without a row in the table must be reported once and must not stop the game or take
    // the coin it names as its price.
    Raise(Event::Shop_BuyAGoods, 1059999, static_cast<int>(Gold), 1);
    EXPECT_EQ(TakeMessages("no row 1059999"), 1);

    RewardItem(Gold, 1).Receive();
    Play::Wait(3);
    ask();
    Play::Press("btn_confirm");
    EXPECT_TRUE(Play::Find("RewardWindow"));
    EXPECT_THAT(Play::RecordedEvents("spend_cash"), SizeIs(1));
    // A kill leaves no chance to save on the way out, so the three trowels and the empty balance
    // have to be on disk already.
    Play::Restart(Play::Ending::Kill);
    EXPECT_EQ(std::pair(Items(Trowel), Balance(Gold)), std::pair(3, 0));
}

// Opens the shop from several places and checks that the cards are neither doubled nor left over
// from the page before.
TEST_F(Shop, ThePagesListTheTablesOnceHoweverOftenTheyAreOpened) {
    Begin();
    Shopping::Open();
    Press("m_resGoldLabel");
    Press("Acquire8/m_btn");
    EXPECT_THAT(Titles("m_bigList"),
                ElementsAre("Blossom Gift Bag", "Starter Pack", "Daily Treat Box", "Harvest Pack"));
    EXPECT_THAT(Titles("m_littleList_bottom"),
                ElementsAre("Watch a Video", "Bag of Coins", "Jar of Coins", "Basket of Coins"));
    EXPECT_THAT(Titles("m_littleList"), ElementsAre("Chest of Coins", "Cart of Coins"));
    EXPECT_THAT(Play::Texts("m_littleList"), testing::IsSupersetOf({"x13000", "US$ 9.99"}));
    EXPECT_THAT(Entries(Starter),
                ElementsAre("item_trowelx3", "item_twin_pearlsx3", "item_endless_power", "res_diamond_bigx300"));

    Press("btn_props");
    EXPECT_THAT(Titles("m_littleList"), SizeIs(7));
    EXPECT_EQ(Play::Find("m_bigList")->Y(), 3 * 408);
    EXPECT_THAT(Entries(1050012), ElementsAre("item_twin_pearlsx2", "item_sun_pearlx2", "item_rainbow_flowerx2"));
    EXPECT_THAT(Play::RecordedEvents("show_shop_items"), SizeIs(1));

    // Opened while it fades, it stays.
    Play::Press("closeButton");
    // The close button was pressed without the usual wait, so the shop is still fading when this
    // opens it again. The fade must neither remove it nor leave it half transparent.
    Open(Event::Shop_BuildShopMediator, GoodsType::RechargeGoods);
    ASSERT_TRUE(Play::Find("m_listDiamond"));
    EXPECT_EQ(Play::Find("ShopMediator")->Alpha(), 1);

    // An end time of 1 is long past, so the gift bag drops out when the shop is next opened: four
    // big cards become three.
    ShopDataInfo::SetGiftBagEndTime(1);
    Press("closeButton");
    Press("btn_shop");
    EXPECT_THAT(Titles("m_bigList"), SizeIs(3));
    EXPECT_THAT(Titles("m_littleList"), SizeIs(6));
}

TEST_F(Shop, ADragThatBeginsOnACardScrollsThePageAndBuysNothing) {
    Begin();
    Note(Event::Shop_BuyAGoods, "buy");
    Shopping::Open();
    for (const auto& [tab, page] : {std::pair{"btn_props", "m_listContet"}, {"btn_diamond", "m_listDiamond"}}) {
        Press(tab);
        // The finger moves 300 up, and the page has to follow by more than 200. The drag begins
        // and ends over the cards, so a card that took it for a tap would raise the noted event.
        Play::Drag({1060, 700}, {1060, 400});
        EXPECT_GT(Play::Find(page).As<UI::Component>()->GetScroller()->Position(), 200) << page;
    }
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(Shop, TheAdCardAsksForTheAdAndTurnsGreyAfterTheLast) {
    Begin();
    // Leaves a single video for the day before the shop is opened, so that the first one watched
    // is also the last.
    MediatorFacadeHelper::GetProxy<ADProxy>(ADProxy::NAME)->GetADInfo(ADType::RewardGold)->SetTimes(1);
    Shopping::Open();
    Shopping::Tap(Shopping::AdCard);
    Play::Wait(0.8);
    Press("btn_goldAd");
    Play::WatchAd();
    EXPECT_EQ(Balance(Gold), 700);
    EXPECT_FALSE(IsOnOffer(Shopping::AdCard));
}

TEST_F(Shop, TheDailyPackReturnsAtTheFirstStartOfTheNextDayAndTheStarterPackNever) {
    Begin();
    Shopping::Open();
    for (const int id : {Starter, Daily}) {
        Buy(id);
        TapAway();
        EXPECT_FALSE(IsOnOffer(id));
    }
    // The start balance, then the gold of the starter pack and of the daily pack.
    EXPECT_EQ(Balance(Gold), 600 + 2000 + 700);
    EXPECT_EQ(std::pair(Items(Trowel), Balance(Diamond)), std::pair(3, 450));

    // The first restart is a minute later and stays within the day, so the daily pack is still
    // sold out. The second is a full day after that and brings it back.
    for (const int secondsAway : {60, 86400}) {
        Play::Restart(Play::Ending::Kill, secondsAway);
        // The edit has to come before the login, where the limits are brought up to date, and is
        // made again after each restart. The jar had no limit in the save, so it must get its full
        // 4.
        EditRow<IAPCfgManager>(Jar, [](IAPConfig& row) { row.limitedType = 2, row.limitedNum = 4; });
        EnterGarden();
        EXPECT_EQ(ShopProxy::LimitOf(Daily)->PurchasingAmount, secondsAway == 60 ? 0 : 1);
        EXPECT_EQ(ShopProxy::LimitOf(Starter)->PurchasingAmount, 0);
        ASSERT_TRUE(ShopProxy::LimitOf(Jar)) << "a limit that came with an update";
        EXPECT_EQ(ShopProxy::LimitOf(Jar)->PurchasingAmount, 4);
    }
}

TEST_F(Shop, APackPaidForAfterMidnightCountsForTheDayBeforeUnlessItIsSoldOnlyOnce) {
    Begin();
    Shopping::Open();
    for (const auto& [id, left] : {std::pair{Daily, 1}, {Starter, 0}}) {
        Shopping::TapOnline(id);
        // A day passes between the tap and the payment. The daily pack then counts for the day it
        // was asked for and leaves today's one for sale, while the starter pack has no next day
        // and stays at 0.
        Play::Pause(86400);
        Play::AnswerPurchase("buy");
        Play::Wait(1.5);
        TapAway();
        EXPECT_EQ(ShopProxy::LimitOf(id)->PurchasingAmount, left) << id;
    }
}

TEST_F(Shop, GoldBoughtFromTheOfferOfMoreStepsPaysForThem) {
    Begin();
    Raise(Event::MainView_ReduceUserResource, Gold, 600);
    PlayerMatchInfo::SetCurrentLevelIDByGM(14);
    // The swipe brings three b together and uses up the only step. The three Red of the target are
    // still missing, so the game offers more steps.
    const BoardPicture board{
        .pieces = {"bb~b~", "~~~~~", "~~~~~", "~~~~~", "rr~r~"}, .targets = {{"Red", 3}}, .steps = 1};
    Travel::ToMatch(board.Level());
    Board::Swipe({0, 3}, {0, 2});
    Play::WaitFor("MatchBuyStepsMediator");
    Play::Wait(0.5);
    Press("m_buyStepBtn_Left/m_buyStepsBtn");
    Press("EnergyAlertWindow/m_btn");
    // Noted only from here on, so that the check covers closing the shop: it must lead back to the
    // match and not to the menu.
    Note(Event::Shop_CloseShopMediator, "to the menu");
    Buy(Bag);
    TapAway();
    Press("ShopMediator/closeButton");
    EXPECT_THAT(Heard(), IsEmpty());

    Press("m_buyStepBtn_Left/m_buyStepsBtn");
    EXPECT_FALSE(Play::Find("MatchBuyStepsMediator"));
    EXPECT_LT(Balance(Gold), 1000);
    // The first press found no gold and only led to the shop, so just the second counts as a
    // purchase.
    EXPECT_EQ(MatchProxy::Find()->BuyStepTimes(), 1);
}

TEST_F(Shop, TheGiftBagCountsItsDaysFromTheFirstOpeningAndIsNotSoldAfterThem) {
    Begin();
    Press("m_giftBtn");
    EXPECT_THAT(Play::Texts("m_content"), testing::IsSupersetOf({"6d 23h 59m", "US$3.99", "x2000", "Petal Dress"}));
    // Opens the bag a second time over the first. Were two countdowns running, 61 seconds would
    // take off more than the one minute.
    Open(Event::Shop_BuildGiftBagMediator);
    Play::Wait(61);
    EXPECT_THAT(Play::Texts("m_leftTime"), ElementsAre("6d 23h 58m")) << "one countdown";

    // Of the seven days 200 seconds are left, less the 61 and the short waits before, which makes
    // a little over two minutes. The pause of 600 then runs past the end, where the countdown
    // stops at zero and the button no longer buys.
    Play::Restart(Play::Ending::Kill, 7 * 86400 - 200);
    EnterGarden();
    Note(Event::Shop_BuyAGoods, "buy");
    Open(Event::Shop_BuildGiftBagMediator);
    EXPECT_THAT(Play::Texts("m_leftTime"), ElementsAre("0d 00h 02m"));
    Play::Pause(600);
    EXPECT_THAT(Play::Texts("m_leftTime"), ElementsAre("0d 00h 00m"));
    Press("m_btnBuy");
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(Shop, TheGiftBagsButtonWorksOncePerOpeningAndItsClothesComeWithoutPopups) {
    Begin();
    Note(Event::Shop_BuyAGoods, "buy");
    const auto pressBuy = [] { Shopping::Online([] { Play::Press("m_btnBuy"); }); };
    Press("m_giftBtn");
    pressBuy();
    Play::AnswerPurchase("cancel");
    Play::Wait(0.5);
    // The button was used up by the cancelled purchase, so this press is ignored until the bag is
    // opened again.
    pressBuy();
    EXPECT_THAT(Heard(), ElementsAre("buy"));
    EXPECT_EQ(TakeMessages("UserCancelled"), 1);
    TapAway();
    Play::Wait(0.5);

    Press("m_giftBtn");
    pressBuy();
    Play::AnswerPurchase("buy");
    Play::Wait(2);
    EXPECT_FALSE(Play::Find("ShopGiftMediator") || Play::Find("m_giftBtn") || Play::Find("ClothesGetWindow"));
    EXPECT_EQ(Balance(Gold), 2600);
    for (const int piece : {10028, 10029, 10030, 10031}) EXPECT_TRUE(OwnsClothes(piece)) << piece;
    // The clothes window is looked for again on the next screen, in case it was only held back
    // until the bag had closed.
    Press("btn_go");
    EXPECT_TRUE(Play::Find("ClothesChangeMediator"));
    EXPECT_FALSE(Play::Find("ClothesGetWindow"));
}

TEST_F(Shop, ATimeOutClosesTheGiftBagWhichStillArrivesWhenItIsPaid) {
    Begin();
    Press("m_giftBtn");
    Shopping::Online([] { Play::Press("m_btnBuy"); });
    // No answer comes for 61 seconds, so the game gives up waiting. The answer after that must
    // still deliver the bag, though its window is gone.
    Play::Wait(61);
    EXPECT_FALSE(Play::Find("ShopGiftMediator") || IsWaiting());
    Play::AnswerPurchase("buy");
    EXPECT_FALSE(ShopProxy::GiftBagCanPurchase());
    EXPECT_EQ(Balance(Gold), 2600);
}

TEST_F(Shop, ItsPanelsLeaveNothingBehind) {
    Begin();
    Garden::Silence();
    std::vector<Census> rounds;
    // The first round loads what is kept for good, so only growth from the first to the second
    // counts as a leak.
    for (int round = 0; round < 2; ++round) {
        Open(Event::Shop_BuildShopWithOutMain, GoodsType::PropGoods);
        Press("ShopMediator/closeButton");
        Press("m_giftBtn");
        Press("closeButton");
        rounds.push_back(Census::Take());
        // The frame's skeletons keep their uses.
        for (const char* count : {"asset uses", "loaded assets"}) rounds.back().counts.erase(count);
    }
    EXPECT_EQ(rounds[1].GrowthSince(rounds[0]), "");
}

}  // namespace
}  // namespace Game
