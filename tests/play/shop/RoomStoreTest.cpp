/*
 * Plays the store whose goods are paid with diamonds or ads, and the ways between it, the clothes
 * book, the building collection, the shop and the rooms. Enter sets the balance to 1000 diamonds
 * and can fix the offer, so that a test knows its slots; without that, the first two slots hold
 * Wellies and Toadstools. BuyPiece and WatchFor both start with Confirm and differ in how the
 * purchase ends. KillAndReturn shows what has been saved.
 */
#include <set>

#include "ShopFixture.h"
#include "core/ui/idle/MainViewIdle.h"
#include "economy/MainViewProxy.h"
#include "economy/RoomStoreProxy.h"
#include "engine/io/Device.h"
#include "support/ServerStub.h"
#include "support/driver/Garden.h"
#include "support/driver/Rooms.h"
#include "support/driver/Treasures.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/RoomStoreInfo.h"

namespace Game {
namespace {

using testing::Contains;

class RoomStore : public ShopFixture {
protected:
    // These number the goods in the offer, not what they bring: good 1001 gives piece 10008, 1003
    // gives 10009 and 1004 gives 10010.
    static constexpr int Wellies = 1001, Toadstools = 1002, Umbrella = 1003, Updo = 1004, BowShoes = 1006,
                         LaceFan = 1007, Frame = 1015;
    static constexpr int UpdoPiece = 10010, TeaParty = 3020901;
    static constexpr int Lamps = 4020004, ToadstoolLamps = 4030044;

    static void Enter(const std::vector<int>& goods = {}, int lastTask = Garden::LakeRestored) {
        Garden::Enter(lastTask);
        // Adds the difference to 1000, so a balance of 100 gets 900. The expected balances in the
        // tests count down from there.
        Raise(Event::MainView_AddUserResource, Diamond, 1000 - Balance(Diamond));
        Play::Wait(2);
        if (!goods.empty()) Treasures::Offer(goods);
        Press("btn_ZBG");
    }
    static void Confirm(int slot) {
        Press(fmt::format("Item{}/btn_Buy", slot));
        Play::Press("btn_confirm");
    }
    // Leaves ClothesGetWindow open; the caller goes on with btn_back or btn_goCollection.
    static void BuyPiece(int slot) {
        Confirm(slot);
        Play::WaitFor("ClothesGetWindow/btn_back");
        Play::Wait(0.5);
    }
    static void WatchFor(int slot) {
        Confirm(slot);
        Play::WatchAd();
        Play::Wait(0.5);
    }
    static void KillAndReturn() {
        Play::Frames(2);
        Play::Restart(Play::Ending::Kill);
        EnterGarden();
    }
    static void LetTheNextReturnBringTheWishPanel() {
        // Makes the wish panel due at the next return. The tests call this before a path on which
        // it must stay away; without it they would pass even if nothing held the panel back.
        MediatorFacadeHelper::GetProxy<MainViewProxy>(MainViewProxy::NAME)->AutoShowGiftBagPanelCount = 7;
    }
    static std::vector<int> NewGoods() {
        Raise(Event::Ad_OnADPlayComplete, ADType::RoomStoreRefresh, 0);
        return Goods();
    }
    static std::vector<int> Goods() {
        std::vector<int> ids;
        for (const auto& good : RoomStoreInfo::CurRoomStoreGoods()) ids.push_back(good->Id);
        return ids;
    }
};

TEST_F(RoomStore, TheQuestionNamesThePriceAndWhatThePlayerHasOrHasLeftToWatch) {
    Enter({Toadstools, BowShoes});
    // Toadstools cost three ads. One is watched first, so the question still names x3 as the price
    // but x2 as left to watch.
    WatchFor(0);
    for (const auto& [slot, expected] :
         {std::pair{1, Lines{"Price", "x300", "You have", "x1000"}}, {0, Lines{"Price", "x3", "To watch", "x2"}}}) {
        Press(fmt::format("Item{}/btn_Buy", slot));
        Lines texts = Play::Texts("MessageTipsPanel");
        EXPECT_THAT(texts, testing::IsSupersetOf(expected));
        Press("btn_abort");
    }
}

TEST_F(RoomStore, ItOffersTheFixedGoodsAndThreeThatTheLevelHasUnlocked) {
    Begin();
    const std::vector<int> first = Goods();
    EXPECT_THAT(first, testing::ElementsAre(Wellies, Toadstools, testing::_, testing::_, testing::_));
    KillAndReturn();
    EXPECT_EQ(Goods(), first);

    const auto everOffered = [] {
        std::set<int> ids;
        // Beside the two fixed goods a round offers three others, so one round cannot show the
        // whole pool. Sixty make it unlikely that a good is absent from the set by chance.
        for (int round = 0; round < 60; ++round) {
            for (const int id : NewGoods()) ids.insert(id);
        }
        return ids;
    };
    PlayerMatchInfo::SetCurrentLevelIDByGM(10);
    EXPECT_EQ(everOffered(), (std::set{1001, 1002, 1003, 1004, 1005, 1006, 1007, 1015, 1018, 1019}));
    // Good 1016 is not offered at level 10 until instance 10 has been entered as well.
    PlayerMatchInfo::AddEnteredInstanceID(10);
    EXPECT_THAT(everOffered(), Contains(1016));
}

TEST_F(RoomStore, ItAlwaysHasATeaPartyPieceUntilTheirTaskIsDone) {
    Begin();
    PlayerMatchInfo::SetCurrentLevelIDByGM(41);
    // The updo's piece is owned already, so the count below looks for the goods 1005 to 1007 and
    // leaves out 1004.
    PlayerClothesInfo::Wardrobe().ClothesList.push_back(UpdoPiece);
    const auto daysWithout = [] {
        int count = 0;
        for (int day = 0; day < 40; ++day) {
            const std::vector<int> goods = NewGoods();
            EXPECT_THAT(goods, testing::SizeIs(5));
            count += std::ranges::none_of(goods, [](int id) { return id > Updo && id <= LaceFan; });
        }
        return count;
    };
    EXPECT_EQ(daysWithout(), 0);
    PlayerTaskInfo::AddFinishedTaskId(TeaParty);
    EXPECT_GT(daysWithout(), 0);
}

TEST_F(RoomStore, APieceIsPaidOnceAndOnlyWithEnoughDiamonds) {
    Enter({Wellies, Updo, 999});
    EXPECT_FALSE(Play::Find("Item2") || Play::Find("Item3"));
    TakeMessages("999");
    EXPECT_THAT(Play::Find("Item0/Icon").As<UI::Loader>()->Address(), testing::EndsWith("_S"));
    BuyPiece(0);
    Press("btn_back");
    EXPECT_EQ(Play::Texts("Item0/btn_Buy"), Lines{CommonMethods::ClientString(7010150)});
    // Wellies are owned by now and 999 has no row, so neither event may take diamonds: 1000 - 200
    // = 800.
    Raise(Event::RoomStore_BuyGoods, Wellies);
    Raise(Event::RoomStore_BuyGoods, 999);
    EXPECT_EQ(TakeMessages("no row 999"), 1);
    EXPECT_EQ(std::pair(OwnsClothes(10008), Balance(Diamond)), std::pair(true, 800));

    Press("Item1/btn_Buy1");
    // The balance drops from 800 to 399 while the question is open. btn_confirm has to check the
    // present balance, not the one from when the question opened.
    Raise(Event::MainView_ReduceUserResource, Diamond, 401);
    Press("btn_confirm");
    EXPECT_EQ(std::pair(OwnsClothes(10010), Balance(Diamond)), std::pair(false, 399));
    EXPECT_TRUE(UI::Root::Instance().TopModalWindow()) << "free diamonds are offered";
}

TEST_F(RoomStore, ABoughtFrameCanBeChosenAtOnceAndAfterAKill) {
    Enter({Frame});
    Confirm(0);
    Play::Wait(0.5);
    Press("btn_Close");
    Play::Wait(1);
    for (int run = 0; run < 2; ++run) {
        for (const char* name : {"m_head", "btn_frameswitch", "5040003"}) Press(name);
        EXPECT_EQ(std::pair(PlayerAvatarInfo::AvatarFrameId(), Balance(Diamond)), std::pair(5040003, 700));
        KillAndReturn();
    }
}

TEST_F(RoomStore, AdsCountAcrossKillsAndForAGoodThatHasLeftTheOffer) {
    Enter({Umbrella});
    WatchFor(0);
    KillAndReturn();
    Press("btn_ZBG");
    EXPECT_EQ(Play::Texts("Item0/btn_Buy"), Lines{"1/3"});
    Confirm(0);
    Play::CloseAd();
    Play::Wait(1);
    WatchFor(0);
    Treasures::Offer({Umbrella});
    EXPECT_EQ(Play::Texts("Item0/btn_Buy"), Lines{"2/3"});

    Confirm(0);
    // The offer changes between confirming and the end of the third ad. The ad still counts for
    // the Umbrella and brings its piece.
    Treasures::Offer({Wellies});
    Play::WatchAd();
    EXPECT_TRUE(OwnsClothes(10009));
}

TEST_F(RoomStore, MidnightAPauseAndAnAdEachChooseTheGoodsOnce) {
    Enter();
    Note(Event::RoomStore_RefreshGoods, "new");
    // Returns five seconds before the goods change, so after two more about three are left and
    // nothing is new. Eight seconds later the countdown has started over.
    Play::Pause(static_cast<double>(RoomStoreProxy::Find()->RestTime()) - 5);
    Play::Wait(2);
    EXPECT_THAT(Play::Texts("txt_RefreshTime").at(0), testing::MatchesRegex("00:00:0[2-4]"));
    EXPECT_EQ(Heard(), Lines{});
    Play::Wait(8);
    EXPECT_THAT(Play::Texts("txt_RefreshTime").at(0), testing::StartsWith("23:59:5"));
    EXPECT_EQ(Heard(), Lines{"new"});

    // Three days away pass several midnights but renew the goods once. Reading Heard empties it,
    // so each check sees the events since the one before.
    Play::Pause(3 * 86400);
    Play::Wait(3);
    EXPECT_EQ(Heard(), Lines{"new"});
    Play::Press("btn_Refresh");
    Play::WatchAd();
    EXPECT_EQ(Heard(), Lines{"new"});
}

TEST_F(RoomStore, AKillBetweenTheAdAndTheServersAnswerDoesNotLoseTheNewGoods) {
    ServerStub server;
    server.Use();
    Device::Override().network = false;
    Enter({Wellies});
    // Answers are held before the network returns, so the request after the ad stays open and the
    // offer remains Wellies alone. Five goods after the kill show that the watched ad was not
    // forgotten.
    server.HoldAll();
    Device::Override().network = true;
    Play::Press("btn_Refresh");
    Play::WatchAd();
    ASSERT_EQ(Goods(), std::vector{Wellies}) << "the server has not answered";

    KillAndReturn();
    EXPECT_THAT(Goods(), testing::SizeIs(5));
}

TEST_F(RoomStore, ABoughtBuildingIsPlacedThroughTheCollection) {
    Enter();
    // Without a fixed offer slot 1 holds Toadstools, which take three ads and bring the style
    // placed below.
    for (int ad = 0; ad < 3; ++ad) WatchFor(1);
    Play::Wait(3);
    TapAway();
    Press("btn_Close");
    Play::Wait(1);

    const int before = PlayerFacilityInfo::GetFacilityCurrentOptionID(Lamps);
    // The first round backs out and must keep the old style, the second confirms and must place
    // the new one. After either answer the main view has to be usable again.
    for (const auto& [answer, style] : {std::pair("m_cancelBtn", before), {"m_okBtn", ToadstoolLamps}}) {
        SCOPED_TRACE(answer);
        Press("btn_sp");
        Treasures::TapRow("Lt_BuildingItems", 5);
        EXPECT_TRUE(Shows(7010257)) << "the windmill is still a ruin";
        Play::Wait(2);
        Press("Btn_Had");
        Treasures::TapRow("Lt_BuildingItems", 0);
        Press(answer);
        EXPECT_EQ(PlayerFacilityInfo::GetFacilityCurrentOptionID(Lamps), style);
        EXPECT_FALSE(Play::Find("m_levelBtn"));
        Press("closeButton");
        Play::Wait(1);
        Press("m_levelBtn");
        Press("m_closeBtn");
        Play::Wait(1);
        EXPECT_TRUE(Play::Find("m_resGoldLabel"));
        EXPECT_FALSE(MainViewIdle::Solo());
    }
}

TEST_F(RoomStore, TheTeaPartyTaskEndsWithItsSecondBoughtPiece) {
    Enter({Updo, BowShoes});
    for (const int slot : {0, 1}) {
        // Checked before each purchase, so the task has to be open still after the first piece.
        EXPECT_THAT(PlayerTaskInfo::FinishedTaskIdList(), testing::Not(Contains(TeaParty)));
        BuyPiece(slot);
        Press("btn_back");
    }
    EXPECT_THAT(PlayerTaskInfo::FinishedTaskIdList(), Contains(TeaParty));
}

TEST_F(RoomStore, FromARoomANewPieceLeadsToTheBook) {
    Rooms::StartInGarden(500);
    Rooms::Enter();
    Press("m_btnzbg");
    BuyPiece(0);
    LetTheNextReturnBringTheWishPanel();
    // The book takes the place of the store and the room, and the wish panel that is due must not
    // come up in between.
    Press("btn_goCollection");
    EXPECT_FALSE(Play::Find("RoomStoreMediator") || Play::Find("FurnishMediator") || Play::Find("RaffleMediator"));
    Press("ClothesCollectionMediator/closeButton");
    TapAway();
    Play::Wait(1);
    Press("m_levelBtn");
    EXPECT_TRUE(Play::Find("m_startBtn"));
}

TEST_F(RoomStore, ARoomLeadsToTheWishPanelButTheWayToTheLevelsDoesNot) {
    Rooms::StartInGarden();
    Rooms::Enter();
    Press("FurnishMediator/m_btnRaffle");
    EXPECT_TRUE(Play::Find("RaffleMediator"));
    TapAway();
    Play::Wait(1);

    LetTheNextReturnBringTheWishPanel();
    for (const char* name : {"m_btndressroom", "10005", "btn_Wear", "btn_go"}) Press(name);
    EXPECT_TRUE(Play::Find("m_startBtn") && !Play::Find("RaffleMediator"));
}

TEST_F(RoomStore, ABookThatWasReachedThroughTheShopLeadsBackToItAndNotToTheMenu) {
    Begin();
    Raise(Event::MainView_AddUserResource, Diamond, 1000);
    Shopping::Open();
    Buy(GiftBag);
    Play::Wait(1);
    // The way goes from the bag to the clothes book and, through the piece 10008 that is not
    // owned, to the room store, where slot 0 sells it as Wellies. Closing the book has to lead
    // back to the shop, so the main view's btn_shop comes after that.
    for (const char* name : {"btn_go", "btn_Shoes", "10008", "btn_Wear", "btn_go"}) Press(name);
    BuyPiece(0);
    Press("btn_goCollection");
    Press("ClothesCollectionMediator/closeButton");
    EXPECT_FALSE(Play::Find("btn_shop"));
    Press("ShopMediator/closeButton");
    EXPECT_TRUE(Play::Find("btn_shop"));
}

TEST_F(RoomStore, TheCollectionPlacesNoBuildingThatIsNotOwned) {
    Enter();
    Press("btn_Close");
    Play::Wait(1);
    Press("btn_sp");
    // This building has not been bought, so a note about the store appears and there is no m_okBtn
    // to place it with.
    Treasures::TapRow("Lt_BuildingItems", 1);
    EXPECT_TRUE(Play::Find("storeNote") && !Play::Find("m_okBtn"));
    Press("m_cancelBtn");
    EXPECT_NE(PlayerFacilityInfo::GetFacilityCurrentOptionID(Lamps), ToadstoolLamps);
}

TEST_F(RoomStore, HowToGetOpensItAndSaysWhenThePieceIsNotOnOffer) {
    Rooms::StartInGarden();
    Treasures::Offer({Wellies});
    Rooms::Enter();
    for (const auto& [piece, isOnOffer] : {std::pair("10008", true), {"10012", false}}) {
        for (const char* name : {"m_btndressroom", "btn_Shoes", piece, "btn_Wear", "btn_go"}) Press(name);
        // Exactly one of the two must be true: the message appears for 10012, which is not on
        // offer, and stays away for 10008. The room store opens in both cases, as the press on its
        // btn_Close shows.
        EXPECT_NE(Shows(7010316), isOnOffer);
        Play::Wait(3);
        Press("RoomStoreMediator/btn_Close");
        Play::Wait(1);
    }
}

}  // namespace
}  // namespace Game
