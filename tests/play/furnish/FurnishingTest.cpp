/*
 * Buys furniture through the game's own windows and checks that diamonds, saved rooms, looks and
 * rewards agree afterwards. A typical case brings a room to a chosen state with the fixture's
 * helpers, pays for a piece, chooses its look and reads the result, often once more after
 * KillAndStart to see what the save has kept. Note starts recording an event, and reading Heard
 * also empties the record, so the next read covers what came since. The soak at the end repeats a
 * payment and the completion of a room, interrupting each a different number of frames later.
 */
#include "RoomsFixture.h"
#include "config/FurnishTables.h"
#include "core/module/Facade.h"
#include "furnish/FurnishProxy.h"
#include "support/EditRow.h"
#include "support/driver/StandIns.h"
#include "support/driver/Treasures.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "world/FacilityComponent.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

using namespace testing;
using Rooms::Bedroom, Rooms::Kitchen, Rooms::Living;

// Cottage is the key for looking up what stands; GingerbreadCottage is the option that the
// finished living room earns and that should be found there.
constexpr int Cottage = 4020001, GingerbreadCottage = 4030014;

class RoomsFurnishing : public RoomsFixture {
protected:
    // The first tap comes after 2.5 seconds and must be ignored; the second, at least 3.1 seconds
    // in, closes the window. A failed ASSERT returns from this helper but does not end the test
    // that called it.
    static void CloseReward() {
        Play::WaitFor("FurnishRewardWindow");
        Play::Wait(2.5);
        Play::Tap({960, 540});
        Play::Wait(0.6);
        ASSERT_TRUE(Play::Find("m_rewardIcon")) << "it stays for three seconds";
        Play::Tap({960, 540});
        Play::Wait(0.3);
    }
    static WorldFacilityController& World() { return WorldFacilityController::Instance(); }
    // Keeps the order of the save, so the ElementsAre checks below test the sequence of the rooms
    // as well as their ids.
    static std::vector<int> SavedRooms() {
        std::vector<int> ids;
        for (const auto& room : PlayerFurnishInfo::Rooms()) ids.push_back(room->RoomId);
        return ids;
    }
};

// Walks through all the rooms in one session, keeping its own account of the diamonds, and then
// restarts to compare that account, the rooms and the rewards with the save.
TEST_F(RoomsFurnishing, AllThreeRoomsFromBareToComplete) {
    PlayerMatchInfo::SetCurrentLevelIDByGM(35);
    SetDiamonds(9000);
    int expected = Diamonds();
    Note(Event::Furnish_FurnishCompleteReward);
    Note(Event::Furnish_NextRoomUnlock);

    for (const int roomId : {Living, Bedroom, Kitchen}) {
        SCOPED_TRACE(roomId);
        Rooms::EnterToFurnish();
        const auto room = Rooms::Model(roomId);
        int choices = 0;
        // The batch is read afresh on each pass, because a purchase removes its piece and a
        // finished batch is replaced by the next one. An empty batch means that the room has
        // nothing left to offer.
        while (!room->CurrentBatchFurnitrues->empty()) {
            const auto piece = RoomFurnitureCfgManager::Instance().GetConfigByID(room->CurrentBatchFurnitrues->back());
            // A piece with a single look takes style 1 and does not advance the counter. Otherwise
            // the styles rotate within a room: the first choice gives 1 % 3 + 1 = 2, the second 3,
            // the third 1.
            const int style = piece->resId.size() == 1 ? 1 : ++choices % 3 + 1;  // bought, by an ad, free
            // Styles count from one and resId from zero, hence the subtraction.
            const auto look = FurnitureChooseCfgManager::Instance().GetConfigByID(piece->resId[style - 1]);
            const bool isExtra = IsFurnitureOfType(piece->id, FurnitrueType::Addition);
            EXPECT_EQ(Shown(piece->id), "none");
            EXPECT_EQ(PlayerFurnishInfo::CurrentRoomId(), roomId);

            Rooms::Buy(piece->id, style);
            Play::Wait(1.6);
            EXPECT_THAT(Shown(piece->id), HasSubstr(look->picRes));
            // An extra takes no diamonds for itself, but the price of its look still counts.
            expected -= (isExtra ? 0 : piece->costNum) + look->num;
            // Stops at the first difference, since the running total would make every later
            // comparison fail too.
            ASSERT_EQ(Play::Texts("m_resLabel"), Lines{std::to_string(expected)}) << piece->id;
            // The reward window belongs to the last regular piece. An extra bought when the room
            // is already complete opens none, and waiting for one would fail.
            if (room->FurnishComplete && !isExtra) CloseReward();
        }
        Play::Wait(3);
        EXPECT_TRUE(PlayerBuildingInfo::HadSpBuilding(room->RoomCfg->rewardId));
        // The unlocking of the next room must not be heard yet: it is announced when the player
        // leaves furnish mode below.
        EXPECT_EQ(Heard(), Lines{"Furnish_FurnishCompleteReward"});

        PressInTurn({"m_btnback"});
        // The kitchen is the last of the three, so no further room is announced after it and there
        // is no tip to close.
        if (roomId != Kitchen) {
            EXPECT_THAT(Play::Texts("FurnishTipsWindow"),
                        Contains(HasSubstr(roomId == Living ? "Bedroom" : "Kitchen")));
            PressInTurn({"closeButton"});
        }
        EXPECT_EQ(Heard().size(), roomId == Kitchen ? 0u : 1u);
        Leave();
    }
    // One event for each row of the furniture table, extras included, which also shows that the
    // loop above passed over no piece.
    EXPECT_EQ(Play::RecordedEvents("furnish_ok").size(), RoomFurnitureCfgManager::Instance().TableDataDict().size());

    KillAndStart();
    EXPECT_EQ(Diamonds(), expected);
    EXPECT_THAT(SavedRooms(), ElementsAre(Living, Bedroom, Kitchen));
    // Each earned building must still be buildable after the restart; the facility group then
    // reports the reward as its current option.
    for (const int roomId : {Living, Bedroom, Kitchen}) {
        const int reward = Rooms::Model(roomId)->RoomCfg->rewardId;
        Raise(Event::Facility_BuildBuildingMediator, reward, 0, /*byStory=*/false, /*byShop=*/true);
        Play::Wait(1);
        PressInTurn({"m_okBtn"});
        EXPECT_EQ(World().GetCurOptionId(World().GetFacilityGroupIDByOption(reward)), reward);
    }
    // A finished room comes back with its chosen look, without markers and without handing out its
    // reward again.
    Rooms::EnterToFurnish();
    EXPECT_THAT(Shown(1030001), HasSubstr("stove_3"));
    EXPECT_THAT(Markers(), IsEmpty());
    EXPECT_FALSE(Play::Find("FurnishRewardWindow"));
}

// Leaves the wall clock for last so that buying it completes the room, then builds the reward from
// the first row of the owned buildings.
TEST_F(RoomsFurnishing, TheCottageThatARoomEarnsStandsAfterOneOkAndAfterAKill) {
    FurnishAll(WallClock);
    Rooms::Buy(WallClock);
    CloseReward();
    Leave();
    Raise(Event::UI_ShowScenePackageView);
    PressInTurn({"Btn_Had"});
    Treasures::TapRow("Lt_BuildingItems", 0);
    PressInTurn({"m_okBtn"});

    // The first pass looks at the running game, the second at what a restart rebuilds from the
    // save.
    for (const bool isLater : {false, true}) {
        SCOPED_TRACE(isLater);
        if (isLater) KillAndStart();
        const auto standing = World().CurrentFacilitiesOf(Cottage);
        // Has to be an ASSERT, because front() on an empty list is undefined.
        ASSERT_EQ(standing.size(), 1u);
        EXPECT_EQ(standing.front()->OptionId, GingerbreadCottage);
        EXPECT_TRUE(standing.front()->Owner().IsActive());
    }
}

TEST_F(RoomsFurnishing, AnOpenPanelKeepsItsRoomAndAnnouncesTheNextOnce) {
    // Level 15 is enough for the basket; at 14 it is refused, as a later case shows.
    PlayerMatchInfo::SetCurrentLevelIDByGM(15);
    FurnishAll();
    Note(Event::Furnish_FurnishCompleteReward);
    Note(Event::Furnish_NextRoomUnlock);
    Rooms::Buy(Basket);
    Play::Wait(4);
    // Leaves furnish mode, closes the announcement and goes back in without closing the room, so
    // the panel still holds the living room although the bedroom has been opened.
    PressInTurn({"m_btnback", "closeButton", "m_btnfurnish"});

    Rooms::LongPress(Sofa);
    Rooms::Choose(2);
    Play::Wait(0.7);
    EXPECT_FALSE(Play::Find("m_probar")) << "another style shows no progress";
    Play::Wait(4);
    PressInTurn({"m_btnback"});
    // Furnish mode was left twice, but the second time must not announce the bedroom again, nor
    // may the change of style repeat the reward.
    EXPECT_EQ(Heard(), Lines{"Furnish_NextRoomUnlock"});
    EXPECT_EQ(Rooms::Model(Living)->OptionOf(Sofa)->ResId, 10100042);
    EXPECT_EQ(Rooms::Model(Bedroom)->CurRoomFurnitureNum(), 0);
    EXPECT_THAT(SavedRooms(), ElementsAre(Living, Bedroom));

    Leave();
    Rooms::EnterToFurnish();
    // Only after closing and entering again does the panel turn to the bedroom and offer its
    // pieces.
    EXPECT_THAT(Markers(), IsSupersetOf({1020001, 1020002, 1020003}));
}

TEST_F(RoomsFurnishing, ARoomThatOpenedJustBeforeAKillIsAnnouncedWhenItIsEntered) {
    PlayerMatchInfo::SetCurrentLevelIDByGM(15);
    FurnishAll();
    Rooms::Buy(Basket);
    // The first restart still owes the player the announcement; the second must remember that it
    // has been shown.
    for (const bool isNews : {true, false}) {
        Play::Wait(1);
        KillAndStart();
        Rooms::Enter();
        Play::Wait(1);
        ASSERT_EQ(bool(Play::Find("FurnishTipsWindow")), isNews);
        if (isNews) EXPECT_THAT(Play::Texts("FurnishTipsWindow"), Contains(HasSubstr("Bedroom")));
    }
}

TEST_F(RoomsFurnishing, WhatCannotBePaidChangesNothing) {
    // One diamond short of the wall clock's price: further down, 130 buy it and leave 0.
    SetDiamonds(129);
    FurnishAll(WallClock);
    Rooms::Pay(WallClock);
    Play::Wait(0.4);
    PressInTurn({"FreeVoucherWindow/closeButton"});

    // Again one short, this time of the 30 for the sofa's second look.
    SetDiamonds(29);
    Rooms::LongPress(Sofa);
    Rooms::Select(2);
    EXPECT_EQ(Play::Texts("m_btnSubmit"), Lines{"x30"});
    PressInTurn({"m_btnSubmit", "btn_BuySingle", "closeButton"});
    Rooms::Select(3);
    PressInTurn({"m_btnSubmit"});
    Play::Press("m_adGetFurniture");
    // Closing the ad early earns nothing, so the third look stays a mere preview until Cancel
    // brings back the first.
    Play::CloseAd();
    Play::Wait(2);
    EXPECT_THAT(Shown(Sofa), HasSubstr("sofa_3"));
    PressInTurn({"m_btnCancel"});
    EXPECT_THAT(Shown(Sofa), HasSubstr("sofa_1"));
    EXPECT_THAT(PlayerFurnishInfo::PaidFurnitures(), IsEmpty());
    EXPECT_EQ(Diamonds(), 29);
    EXPECT_FALSE(Rooms::Model(Living)->FurnitrueUnlock(WallClock));

    // Exactly the price is enough.
    SetDiamonds(30);
    Rooms::LongPress(Sofa);
    Rooms::Choose(2);
    EXPECT_THAT(Shown(Sofa), HasSubstr("sofa_2"));
    EXPECT_EQ(Diamonds(), 0);

    // The money covers the wall clock exactly, and the level is one below what the basket needs,
    // so the refusal must name the level.
    SetDiamonds(130);
    PlayerMatchInfo::SetCurrentLevelIDByGM(14);
    Rooms::Buy(WallClock);
    CloseReward();
    Rooms::Pay(Basket);
    EXPECT_THAT(Play::Texts("MiddleWarnTips"), ElementsAre(HasSubstr("haven't reached")));
    EXPECT_FALSE(IsPlaced(Basket));
    EXPECT_EQ(Diamonds(), 0);
}

TEST_F(RoomsFurnishing, ADoubleTapPaysOnceAndAnExtraMayCostDiamonds) {
    // With cost type 1 the extra is charged in diamonds, so a second payment would push the
    // balance below 985.
    EditRow<RoomFurnitureCfgManager>(Basket, [](auto& row) { row.costType = 1; });
    FurnishAll();
    Rooms::Pay(Basket);
    Play::Press("m_infoBtn");
    Play::Wait(2.5);
    EXPECT_THAT(Shown(Basket), HasSubstr("basket_1"));
    EXPECT_EQ(Diamonds(), 985);
}

TEST_F(RoomsFurnishing, ADoubleClickThatStraysFromTheBrushNeitherBuysNorClosesTheCard) {
    Furnish(2);
    const std::string card = Rooms::Marker(Curtains) + "/m_infoBtn";
    const int diamonds = Diamonds();
    Play::Press(Rooms::Marker(Curtains) + "/m_btnbrush");
    // The second click of a quick pair lands beside the brush, on the mask, and another follows on
    // the card. Both come too soon to count.
    Play::TapExactly(Play::Find("m_clickMask")->LocalToGlobal({600, 8}));
    Play::TapExactly(Play::Find(card)->LocalToGlobal(Play::Find(card)->Size() / 2));
    Play::Wait(0.5);
    EXPECT_EQ(Diamonds(), diamonds);
    // After the pause the same button does charge, which proves that the card had stayed open.
    Play::Press(card);
    EXPECT_LT(Diamonds(), diamonds);
}

TEST_F(RoomsFurnishing, APaidPieceThatLosesItsOptionPanelIsTakenUpAgainForNothing) {
    Furnish(0);
    Rooms::Pay(Curtains);
    Rooms::Select(2);
    // The curtains are already paid for, so their choice of look cannot be cancelled.
    EXPECT_FALSE(Play::Find("m_btnCancel"));
    // Opening the panel for the sofa takes it away from the curtains, whose preview must vanish
    // while their payment is kept.
    Raise(Event::Furnish_BuildFurnishOptionMediator, Sofa, FurnishOpType::Create);
    EXPECT_EQ(Shown(Curtains), "none");
    EXPECT_FALSE(Play::Find("m_btnSubmit"));
    Rooms::Select(1);
    Raise(Event::Furnish_CloseFurnishOptionMediator);
    EXPECT_EQ(Shown(Sofa), "none");

    Rooms::OpenCard(Curtains);
    // The card asks for 0 because the payment is remembered; finishing the purchase must not
    // charge again.
    EXPECT_THAT(Play::Texts("m_costLabel"), ElementsAre("0"));
    Rooms::Buy(Curtains);
    EXPECT_EQ(Diamonds(), 930);
}

TEST_F(RoomsFurnishing, ALookIsKeptWhoseAdIsPaidAfterTheRoomHasClosed) {
    Furnish(2);
    Rooms::Pay(Curtains);
    Rooms::Select(3);
    PressInTurn({"m_btnSubmit", "m_adGetFurniture"});
    Leave();
    // The ad ends when the room's panels are gone, so its reward has to reach the save without
    // them.
    Play::WatchAd();
    KillAndStart();

    Rooms::EnterToFurnish();
    Rooms::Pay(Curtains);
    Rooms::Select(3);
    // No ad is watched this time: submitting the third look places the curtains at once.
    Play::Press("m_btnSubmit");
    EXPECT_TRUE(IsPlaced(Curtains));
}

TEST_F(RoomsFurnishing, TheChoiceOfALookWaitsUntilTheRoomIsFree) {
    Furnish(2);
    Rooms::Pay(Curtains);
    // In the second until they ask for their look.
    const auto tap = [](const std::string& name, Vec2 place) {
        Play::TapExactly(Play::Find(name)->LocalToGlobal(place));
        Play::Wait(0.4);
    };
    tap("m_clickMask", {600, 8});
    // The size is looked up inside the loop because the sofa's m_infoBtn exists only once the
    // brush tap has opened its card.
    for (const char* button : {"/m_btnbrush", "/m_infoBtn"}) {
        tap(Rooms::Marker(Sofa) + button, Play::Find(Rooms::Marker(Sofa) + button)->Size() / 2);
    }
    Play::Wait(2);
    // Both pieces are paid for by now, but the curtains came first and must get the first choice.
    Rooms::Choose(1);
    EXPECT_TRUE(IsPlaced(Curtains)) << "the sofa has taken its panel";

    // Another window covers the room while the sofa still waits for its look. The choice must hold
    // back and appear after the return.
    Raise(Event::Plant_BuildPlantMediator);
    Play::Wait(2);
    EXPECT_FALSE(Play::Find("FurnishOptionMediator"));
    Play::Press("btn_back");
    Rooms::Choose(1);
    EXPECT_TRUE(IsPlaced(Sofa));
}

TEST_F(RoomsFurnishing, TheChoiceOfALookMakesWayForTheShopThatItLeadsTo) {
    Furnish(2);
    Rooms::Pay(Curtains);
    SetDiamonds(0);
    Rooms::Select(2);
    PressInTurn({"m_btnSubmit", "btn_BuySingle", "m_btn"});
    Play::Wait(1);
    ASSERT_TRUE(Play::Find("ShopMediator"));
    PressInTurn({"btn_props", "closeButton"});

    EXPECT_FALSE(Play::Find("ShopMediator"));
    // Back from the shop the choice is open again, and the first look can be taken with no
    // diamonds at all.
    Rooms::Choose(1);
    EXPECT_TRUE(IsPlaced(Curtains));
}

TEST_F(RoomsFurnishing, ASecondLoginAndARoomWithoutARowDisturbNothing) {
    Rooms::Prepare(Living, 2);
    const auto unknown = Rooms::Model(Living)->Room2RoomData();
    // Makes a saved room that the configuration does not know, and the current one at that, before
    // logging in a second time.
    unknown->RoomId = 150;
    PlayerFurnishInfo::AddARoomData(unknown);
    PlayerFurnishInfo::SetCurrentRoomData(150);
    Raise(Event::SwitchScene_SwitchToLoginScene);
    Travel::ThroughLogin();
    EXPECT_EQ(TakeMessages("The room 150 has no row"), 1);
    // The unknown room gets no model, and the second login must not add the living room twice. The
    // save keeps both, as the last check shows.
    EXPECT_EQ(MediatorFacadeHelper::GetProxy<FurnishProxy>(FurnishProxy::NAME)->Rooms.size(), 1u);

    Rooms::EnterToFurnish();
    EXPECT_THAT(Markers(), AllOf(IsSupersetOf({Curtains, Sofa}), Not(Contains(Table))));
    Rooms::Buy(Sofa);
    Play::Restart();
    EXPECT_THAT(SavedRooms(), ElementsAre(Living, 150));
}

/// Ends a visit so many frames after a moment, by leaving or by the end of the game, and comes back. The frames are
/// dealt out among several cases, which run side by side.
class RoomsInterruptedSoak : public RoomsFurnishing, public WithParamInterface<std::tuple<bool, int>> {
public:
    // Both the step of the loops and the number of first frames, so the cases together cover each
    // count once: first frame 3 takes 3, 11, 19 and so on.
    static constexpr int Shares = 8;

protected:
    static bool IsKill() { return std::get<bool>(GetParam()); }
    static int FirstFrame() { return std::get<int>(GetParam()); }
    static void InterruptAfter(int frames) {
        Play::Frames(frames);
        IsKill() ? KillAndStart() : Leave();
    }
    /// With a bare living room.
    static void StartOver() {
        // The room is closed before its data is reset. The fixed 1000 diamonds are what the
        // balance check below builds on.
        Leave();
        PlayerFurnishInfo::SetCurrentRoomData(0);
        Raise(Event::Furnish_InitFurnishRoomData);
        SetDiamonds(1000);
    }
};

TEST_P(RoomsInterruptedSoak, APaymentIsNeitherLostNorAskedAgain) {
    for (int frames = FirstFrame(); frames <= 64; frames += Shares) {
        SCOPED_TRACE(frames);
        StartOver();
        Furnish(0);
        Rooms::Pay(Table);
        InterruptAfter(frames);
        Rooms::EnterToFurnish();
        if (!IsPlaced(Table)) Rooms::Buy(Table);
        // The table costs 50. A payment taken twice would leave 900, whatever frame the
        // interruption hit.
        ASSERT_EQ(Diamonds(), 950);
        ASSERT_THAT(Markers(), AllOf(IsSupersetOf({Rug, Curtains, Sofa}), Not(Contains(Table))));
    }
}

TEST_P(RoomsInterruptedSoak, TheRewardComesExactlyOnce) {
    for (int frames = FirstFrame(); frames <= 230; frames += Shares) {
        SCOPED_TRACE(frames);
        StartOver();
        FurnishAll(WallClock);
        int rewards = 0;
        // Declared after the counter it refers to, so it is destroyed first.
        Scope counting;
        const auto count = [&] {
            EventCenter::Instance().AddEventListener(Event::ScenePackage_UnlockSceneItem,
                                                     Bind(counting, [&](int) { ++rewards; }));
        };
        count();
        Rooms::Pay(WallClock);
        // The frames are counted from the moment the last piece hangs, not from the payment.
        Play::WaitUntil("the clock hangs", [] { return IsPlaced(WallClock); });
        InterruptAfter(frames);
        // Listens anew only after a kill; after merely leaving, a second listener would count each
        // reward twice.
        if (IsKill()) count();
        // Depending on the frame, the window may be open already or come on entering, so both
        // moments are checked and the total must still be one.
        if (Play::Find("FurnishRewardWindow")) CloseReward();
        Rooms::Enter();
        if (Play::Find("FurnishRewardWindow")) CloseReward();
        ASSERT_EQ(rewards, 1);
        ASSERT_TRUE(Rooms::Model(Living)->ReceivedRewad && PlayerBuildingInfo::HadSpBuilding(GingerbreadCottage));
    }
}

// Two endings times eight first frames make 16 cases for each test; Range leaves out its upper
// end.
INSTANTIATE_TEST_SUITE_P(LeavingOrKill, RoomsInterruptedSoak, Combine(Bool(), Range(0, RoomsInterruptedSoak::Shares)));

}  // namespace
}  // namespace Game
