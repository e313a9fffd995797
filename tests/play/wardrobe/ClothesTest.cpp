/*
 * Checks owned and worn clothes from the saved data up to the panels that show them. The first
 * tests raise events and read the save; the next drive the wardrobe panel with its filters,
 * try-ons and hints on how to get a piece. Others look at the hostess in the room, at the window
 * for a gained piece and at a level's prize. Many tests restart the game midway, by quitting or by
 * a kill, to tell what was saved from what was merely shown. Tables of cases run in order, and
 * some carry state from one row to the next.
 */
#include "WardrobeFixture.h"
#include "core/scenes/SceneController.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "engine/ui/List.h"
#include "main/scenes/MainScene.h"
#include "play/level/PopupsFixture.h"
#include "support/driver/Garden.h"
#include "support/driver/Rooms.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/RoomStoreInfo.h"
#include "wardrobe/ClothesChangeHelper.h"

namespace Game {
namespace {

using testing::ElementsAre;

class ClothesModel : public WardrobeFixture {};

TEST_F(ClothesModel, ADressExcludesTopAndTrousersAndTheSavedOrderStays) {
    // Each row starts from the outfit the row before left. The places are hair, dress, coat,
    // trousers, shoes and one more, with 0 for empty. Coat 10006 empties the dress's place; dress
    // 10011 empties both coat and trousers; trousers 10007 then remove the dress, but the coat
    // does not return.
    const std::pair<Ids, Ids> steps[] = {
        {{10003}, {10001, 10002, 0, 0, 10003, 0}},
        {{10006}, {10001, 0, 10006, 0, 10003, 0}},
        {{10007, 10004}, {10001, 0, 10006, 10007, 10003, 10004}},
        {{77, 10011}, {10001, 10011, 0, 0, 10003, 10004}},
        {{10007}, {10001, 0, 0, 10007, 10003, 10004}},
    };
    Note(Event::ClothesChange_UpdateCurWear);
    for (const auto& [putOn, worn] : steps) {
        Raise(Event::ClothesChange_SetCurWear, putOn);
        EXPECT_EQ(PlayerClothesInfo::CurWear(), worn);
        // One call makes one update, even when it puts on two pieces or contains an unknown id
        // such as 77.
        EXPECT_EQ(Heard().size(), 1);
    }
    EXPECT_EQ(TakeMessages("clothes 77"), 1);
}

TEST_F(ClothesModel, APieceIsGainedOnceAndSavedAtOnce) {
    Lines progress;
    EventCenter::Instance().AddEventListener(Event::ClothesCollect_SuitComplete,
                                             Bind(scope_, [&](int suit) { progress.push_back(std::to_string(suit)); }));
    // The first 10004 is gained and completes suit 20001. The repeat here and the event below are
    // the two "already owned" messages; 77 is reported separately and not kept.
    Give({10004, 10004, 77});
    Raise(Event::ClothesChange_AddClothe, 10004);
    EXPECT_FALSE(Play::Find("ClothesGetWindow"));
    EXPECT_EQ(TakeMessages("已拥有该服装---id:10004"), 2);
    EXPECT_EQ(TakeMessages("找不到对应id的clothesCfg---77"), 1);
    EXPECT_EQ(progress, Lines{"20001"});

    Raise(Event::ClothesChange_AddClothe, 10005);
    Raise(Event::ClothesChange_AddClotheWithFrom, From::RoomStore, 10008);
    // Two pieces came in a row, and the window still shows the first, the hair 10005, not the
    // shoes 10008.
    EXPECT_EQ(PictureIn("show/Icon"), "clothes_rain_hair");
    Play::Frames();
    ComeBack(Play::Ending::Kill);
    EXPECT_THAT(Owned(), ElementsAre(10001, 10002, 10003, 10004, 10005, 10008));
}

TEST_F(ClothesModel, ASaveWithoutAnOutfitKeepsItsClothesEvenUnknownOnes) {
    // Fields not named here take their defaults, so the save has no outfit. Loading must fall back
    // to the gardener's hair and dress without dropping 77, which has no config row.
    PlayerClothesInfo::Wardrobe() = {.ClothesList = {10001, 10002, 10020, 77}, .TakeBrandRewarLt = {30001}};
    ComeBack(Play::Ending::Quit);
    Open(Event::UI_ShowClothesChangeView);
    EXPECT_EQ(SkinsIn("ClothesChangeMediator"), (Lines{"gardener_dress", "gardener_hair"}));
    EXPECT_THAT(Owned(), ElementsAre(10001, 10002, 10020, 77));
    EXPECT_THAT(PlayerClothesInfo::Wardrobe().TakeBrandRewarLt, ElementsAre(30001));
}

class Wardrobe : public WardrobeFixture {
protected:
    static Lines Shown() { return SkinsIn("ClothesChangeMediator"); }
    // Rows are named after their piece's id, which is why tests can press "10020" directly. The
    // order is the one on screen.
    static Lines Cards() {
        const auto list = Play::WaitFor("lt_Clothes/lt_Clothes", 0).As<UI::List>();
        Lines cards;
        for (int i = 0; i < list->ItemCount(); ++i) cards.push_back(list->RowOf(i)->Name());
        return cards;
    }
    // The last text on a card is its state or the way to get the piece. The card must have at
    // least one text.
    static std::string LineOn(const std::string& card) { return Play::Texts(card).back(); }
    static std::string String(int id) { return CommonMethods::ClientString(id); }
};

TEST_F(Wardrobe, ATryOnLastsUntilTheNextFilterAndIsNeverSaved) {
    Give({10006, 10007});
    Raise(Event::ClothesChange_SetCurWear, Ids{10006, 10007});
    const Ids worn = PlayerClothesInfo::CurWear();
    Open(Event::UI_ShowClothesChangeView);
    PressInTurn({"btn_Wear", "btn_Suit", "10020", "10020/img_Icon"});
    EXPECT_EQ(Shown(), (Lines{"gardener_hair", "meteor_dress"}));
    EXPECT_EQ(Play::RecordedEvents("visit_clothes").size(), 1);

    // Choosing another filter drops the try-on and brings back the worn coat and trousers. Nothing
    // is left to put on, so the press on btn_Wear is not recorded.
    PressInTurn({"btn_Shoes", "btn_Wear"});
    EXPECT_EQ(Shown(), (Lines{"gardener_hair", "rain_coat", "rain_pants"}));
    EXPECT_EQ(Play::RecordedEvents("click_equip_button").size(), 0);
    // Trying on 10003 and closing without btn_Wear must leave the saved outfit alone, even though
    // quitting saves.
    PressInTurn({"10003", "btn_Close"});
    ComeBack(Play::Ending::Quit);
    EXPECT_EQ(PlayerClothesInfo::CurWear(), worn);
}

TEST_F(Wardrobe, ClosingSavesAChangeOfAnySlot) {
    Open(Event::UI_ShowClothesChangeView);
    // The second press on btn_Wear finds the piece already worn, so a single event is recorded.
    PressInTurn({"btn_Shoes", "10003", "btn_Wear", "btn_Wear"});
    EXPECT_EQ(LineOn("10003"), "Wearing");
    EXPECT_EQ(Play::RecordedEvents("click_equip_button").size(), 1);
    PressInTurn({"btn_Close"});
    // A kill gives no chance to save on the way out, so closing the panel must have done it.
    ComeBack(Play::Ending::Kill);
    EXPECT_THAT(PlayerClothesInfo::CurWear(), testing::Contains(10003));
}

TEST_F(Wardrobe, FiltersCombineAndKnowPiecesGainedSinceTheLastVisit) {
    Open(Event::UI_ShowClothesChangeView);
    // The first visit comes before the gift, so a list remembered from it would lack the new
    // pieces.
    PressInTurn({"btn_Close"});
    Give({10015, 10006});
    Open(Event::UI_ShowClothesChangeView);
    PressInTurn({"btn_Coat"});
    EXPECT_EQ(Cards(), (Lines{"10006", "10015", "10024", "10033"}));
    EXPECT_EQ(LineOn("10015"), String(7010150));
    PressInTurn({"btn_Had"});
    // Owned pieces come in the order they were gained, 10015 before 10006, while the full list
    // above goes by id.
    EXPECT_EQ(Cards(), (Lines{"10015", "10006"}));

    // Index 0 takes the brand filter off again, and the button's label returns to "Brand". The
    // others narrow what btn_Had already left.
    const auto chooseBrand = [](int index) {
        PressInTurn({"BrandSearch"});
        Play::WaitFor("list", 0).As<UI::List>()->RowOf(index)->Click();
        Play::Wait(0.5);
    };
    chooseBrand(1);
    EXPECT_EQ(Cards(), Lines{"10015"});
    chooseBrand(3);
    EXPECT_EQ(Cards(), Lines{});
    chooseBrand(0);
    EXPECT_EQ(Cards().size(), 2);
    EXPECT_EQ(Play::Texts("BrandSearch"), Lines{"Brand"});
}

TEST_F(Wardrobe, OnlyTheChosenCardTellsHowToGetItsPiece) {
    Open(Event::UI_ShowClothesChangeView);
    // Pressing the text of a card that is not yet chosen just chooses it; the window must stay
    // closed.
    PressInTurn({"btn_Coat", "10033/txt_GetWay"});
    EXPECT_EQ(LineOn("10033"), "Clear level 40 on the first try");
    EXPECT_FALSE(Play::Find("GetClotheWayWinodw"));
    PressInTurn({"10024"});
    EXPECT_EQ(LineOn("10033"), String(7010291));
    EXPECT_EQ(LineOn("10024"), String(7010324));

    // The same row now shows another piece.
    PressInTurn({"btn_Pants"});
    EXPECT_FALSE(Play::Find("m_touchArea") || Play::Find("m_fxPos") || Play::Find("GetTxtBg"));
    PressInTurn({"10025", "m_touchArea"});
    EXPECT_EQ(PictureIn("GetClotheWayWinodw/icon"), "clothes_moon_pants");
    PressInTurn({Outside});
    EXPECT_FALSE(Play::Find("GetClotheWayWinodw"));
    // 10001 belongs to the starting clothes, and there is no way to get it to tell about.
    EXPECT_FALSE(ClothesChangeHelper::GetStringByClotheId(10001));
}

TEST_F(Wardrobe, HowToGetNamesAWayThatIsOpenAndLeadsThere) {
    const auto endOffers = [] {
        PlayerFurnishInfo::SetRaffleEndTime(1);
        PlayerFurnishInfo::SetGoldRaffleEndTime(1);
    };
    // Returns a change to run later. The level is captured by value, because the parameter is gone
    // by the time the case runs.
    const auto reachLevel = [](int level) { return [=] { PlayerMatchInfo::SetCurrentLevelIDByGM(level); }; };
    // The order counts, since changes outlast the restart between cases. 10021 first names the
    // Wishing Well; after endOffers and level 25 the last row expects the shop. Likewise 10005
    // names level 7 while that is the current level, and the shop at 25.
    const struct {
        std::function<void()> change;
        const char *slot, *piece, *text, *panel;
    } cases[] = {
        {[] {}, "btn_Shoes", "10008", "Sold in the Treasure Shop", "RoomStoreMediator"},
        {[] {}, "btn_Shoes", "10021", "From the Wishing Well", "RaffleMediator"},
        {[] {}, "btn_Coat", "10024", "From the Lucky Draw", "RaffleGoldMediator"},
        {[] {}, "btn_Suit", "10029", "Treasure Shop, from level 24", "RoomStoreMediator"},  // nothing costs money here
        {endOffers, "btn_Coat", "10024", "Treasure Shop, from level 24", "RoomStoreMediator"},
        {[] {}, "btn_Suit", "10039", "Complete its brand", "ClothesCollectionMediator"},
        {reachLevel(7), "btn_Hair", "10005", "Clear level 7 on the first try", "MatchInfoMediator"},
        {reachLevel(25), "btn_Hair", "10005", "Sold in the Treasure Shop", "RoomStoreMediator"},
        {[] {}, "btn_Shoes", "10021", "Sold in the Treasure Shop", "RoomStoreMediator"},
    };
    for (const auto& [change, slot, piece, text, panel] : cases) {
        SCOPED_TRACE(piece);
        change();
        Open(Event::UI_ShowClothesChangeView);
        PressInTurn({slot, piece});
        EXPECT_EQ(LineOn(piece), text);
        // On a piece that is not owned, btn_Wear opens the window with btn_go, which then has to
        // close both that window and the wardrobe.
        PressInTurn({"btn_Wear", "btn_go"});
        Play::Wait(1);
        EXPECT_TRUE(Play::Find(panel));
        EXPECT_FALSE(Play::Find("ClothesChangeMediator") || Play::Find("GetClotheWayWinodw"));
        ComeBack(Play::Ending::Quit);
    }
}

TEST_F(Wardrobe, ATipSaysWhenThePieceIsNotOnTheShelf) {
    for (const auto& [piece, isOnSale] : {std::pair{"10008", true}, {"10012", false}}) {
        RoomStoreInfo::SetCurGoods({std::make_shared<RoomStoreGoodData>(RoomStoreGoodData{.Id = 1001})});
        Open(Event::UI_ShowClothesChangeView);
        PressInTurn({"btn_Shoes", piece, "btn_Wear", "btn_go"});
        // Both sides are bool, so this demands the tip exactly when the piece is not on sale:
        // shown for 10012, absent for 10008.
        EXPECT_NE(Shows(String(7010316)), isOnSale);
        // Closes the shop that btn_go opened, so that the next piece starts without it.
        Raise(Event::UI_CloseRoomStoreView);
    }
    EXPECT_EQ(Play::RecordedEvents("go_precious_by_clothesroom").size(), 2);
}

TEST_F(Wardrobe, NothingIsLeftOfAnyPanelOrWindow) {
    const auto visitAll = [] {
        Open(Event::UI_ShowClothesChangeView);
        PressInTurn({"10005", "btn_Wear", "btn_close", "btn_Collection", "tab_0/img_reward", Outside, "tab_1"});
        PressInTurn({"closeButton", "btn_Close"});
        PopupManager::Instance().ShowClohteGetWindow(From::Null, 10004);
        Play::Wait(1);
        PressInTurn({"btn_back", "m_head", "btn_rename", Outside, "closeButton"});
        Play::Wait(3);
    };
    Garden::Silence();
    // A first tour before the count loads what is loaded once and kept. Growth over the four tours
    // after it then comes from repetition.
    visitAll();
    const Census before = Census::Take();
    for (int round = 0; round < 4; ++round) visitAll();
    // The frame's skeletons stay in use by design.
    EXPECT_THAT(Census::Take().GrowthSince(before),
                testing::Not(testing::ContainsRegex("objects|widgets|tweens|timers|listeners|holds|lent instances")));
    EXPECT_TRUE(IsHudWhole());
    EXPECT_FALSE(MainViewIdle::Solo());

    // Packages that nobody uses go with the scene.
    Travel::ToMatch();
    EXPECT_FALSE(UI::Packages::Has("Panel_ClothesChange"));
    EXPECT_FALSE(UI::Packages::Has("Panel_ClothesCollection"));
}

class WardrobeOfTheRoom : public EngineTest {
protected:
    // The pause after each press gives a panel time to open before the next name is looked up in
    // it.
    static void PressInTurn(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            Play::Press(name);
            Play::Wait(0.8);
        }
    }
};

TEST_F(WardrobeOfTheRoom, HerHostessWearsWhatIsWornAndNotWhatIsTriedOn) {
    using Lines = std::vector<std::string>;
    const auto hostess = [] { return SkinsIn("m_nzHolder"); };
    Rooms::StartInGarden();
    Raise(GameEventType::ClothesChange_AddClothesMute, std::vector{10006});
    Rooms::Enter();
    PressInTurn({"m_btndressroom", "btn_Suit", "10020"});
    // Two figures are compared: m_nvzhuHolder in the wardrobe wears the try-on, while the hostess
    // in the room keeps the worn outfit.
    EXPECT_EQ(SkinsIn("m_nvzhuHolder"), (Lines{"gardener_hair", "meteor_dress"}));
    EXPECT_EQ(hostess(), (Lines{"gardener_dress", "gardener_hair"}));

    // The coat is owned and put on, which removes the dress. The hair 10005 is tried on and not
    // owned, so closing must leave the hostess with her old hair.
    PressInTurn({"btn_Coat", "10006", "btn_Wear", "btn_Hair", "10005", "btn_Close"});
    EXPECT_EQ(hostess(), (Lines{"gardener_hair", "rain_coat"}));
    Play::Restart(Play::Ending::Kill);
    Travel::ThroughLogin();
    Play::Wait(2);
    Rooms::Enter();
    EXPECT_EQ(hostess(), (Lines{"gardener_hair", "rain_coat"}));

    // The way to get 10005 leads out of the room, so both the wardrobe and the room's own panel
    // must be gone.
    PressInTurn({"m_btndressroom", "10005", "btn_Wear", "btn_go"});
    EXPECT_FALSE(Play::Find("FurnishMediator") || Play::Find("ClothesChangeMediator"));
    EXPECT_TRUE(Play::Find("m_startBtn"));
}

TEST_F(WardrobeOfTheRoom, ARewardTakenInTheBookCanBeWornOnTheWayBack) {
    Rooms::StartInGarden();
    Raise(GameEventType::ClothesChange_AddClothesMute, std::vector{10004, 10005, 10006, 10007, 10008, 10009});
    Rooms::Enter();
    // The list of owned pieces is opened before the reward is taken, so 10037 must be added to it
    // by the time the book closes.
    PressInTurn({"m_btndressroom", "btn_Had", "btn_Collection", "tab_1/img_reward"});
    Play::WaitFor("btn_goCollection", 1);
    PressInTurn({"btn_goCollection", "closeButton", "10037", "btn_Wear", "btn_Close"});
    EXPECT_THAT(SkinsIn("m_nzHolder"), ElementsAre("dew_hair", "gardener_dress"));
}

class ClothesPopup : public WardrobeFixture {};

TEST_F(ClothesPopup, WhatFollowsDependsOnTheSourceAndOnHowItIsClosed) {
    // What follows depends on all three inputs. A raffle piece reports back on btn_back but not on
    // a press outside; a match piece asks for a rating at level 4 but not at 3; a shop piece leads
    // to nothing.
    const struct {
        From from;
        int level;
        const char* close;
        Lines follows;
    } cases[] = {
        {From::Raffle, 4, "btn_back", {"raffle 0 10019"}},
        {From::GoldRaffle, 4, "btn_back", {"raffle 1 10019"}},
        {From::Raffle, 4, Outside, {}},
        {From::RoomStore, 4, "btn_back", {}},
        {From::Match, 3, "btn_back", {}},
        {From::Match, 4, Outside, {"rating"}},
    };
    Lines follows;
    EventCenter& events = EventCenter::Instance();
    events.AddEventListener(Event::Raffle_GetRewardComplete, Bind(scope_, [&](RaffleType type, int id) {
                                follows.push_back(fmt::format("raffle {} {}", static_cast<int>(type), id));
                            }));
    events.AddEventListener(Event::MainView_BuildEvaluateWindow, Bind(scope_, [&] { follows.push_back("rating"); }));
    for (const auto& [from, level, close, expected] : cases) {
        PlayerMatchInfo::SetCurrentLevelIDByGM(level);
        PopupManager::Instance().ShowClohteGetWindow(from, 10019);
        // The button is not there at once; it appears within the second that follows.
        EXPECT_FALSE(Play::Find("btn_back"));
        Play::Wait(1);
        PressInTurn({close});
        EXPECT_FALSE(Play::Find("ClothesGetWindow"));
        // Taking the list and leaving it empty keeps one case's events out of the next.
        EXPECT_EQ(std::exchange(follows, {}), expected);
        Raise(Event::Raffle_CloseRaffleMediator);
        Raise(Event::Raffle_CloseRaffleGoldMediator);
    }
}

TEST_F(ClothesPopup, ItLeadsToTheBookUnlessATutorialWaits) {
    Raise(Event::ClothesChange_AddClothe, 10004);
    Play::Wait(1);
    PressInTurn({"btn_goCollection"});
    EXPECT_TRUE(CanTouch("tab_0"));

    Raise(Event::ClothesChange_AddClothe, 10005);
    // Set after the piece is gained but before the window has had time to show its buttons. The
    // way to the book must then be blocked while btn_back still works.
    SceneController::Instance()->Scene().As<MainScene>()->SetToEexcutedTutorialld(9010201);
    Play::Wait(1);
    EXPECT_TRUE(CanTouch("btn_back"));
    EXPECT_FALSE(CanTouch("btn_goCollection"));
}

class HardLevelPrize : public PopupsFixture {};

TEST_F(HardLevelPrize, ArrivesOnceWithItsPopup) {
    Start(HardLevel);
    MakeTheWinningMove();
    WaitForGold();
    Collect();
    Play::WaitFor("ClothesGetWindow/btn_back");
    Play::Wait(2);
    EXPECT_TRUE(Shows("Yellow Raincoat"));
    Press("btn_back");
    EXPECT_EQ(Play::RecordedEvents("get_clothes_by_macth").size(), 1);

    // The kill comes after the popup was closed. The prize must be in the save exactly once, and
    // its window must not open again.
    Play::Restart(Play::Ending::Kill);
    Travel::ThroughLogin();
    Play::Wait(2);
    EXPECT_FALSE(Play::Find("ClothesGetWindow"));
    EXPECT_EQ(std::ranges::count(PlayerClothesInfo::Wardrobe().ClothesList, 10006), 1);
}

}  // namespace
}  // namespace Game
