/*
 * Plays the main view of a freshly started game through touches and raised events, and checks what
 * shows, what can be touched and which events follow. The fixture takes a new player into the
 * garden, so a test starts from a resting HUD and changes the player's stores itself. PressInTurn
 * lets 0.8 seconds pass after each press, Note and Heard collect the events raised meanwhile, and
 * RebuildHud closes and builds the view without leaving the scene. IsHudWhole tells whether the
 * HUD is back; SecondsUntilWatchFires tells whether the idle watch runs, and uses up game time to
 * find out.
 */
#include "MainViewFixture.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/popups/ClosedWindows.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/io/Settings.h"
#include "engine/ui/ComboBox.h"
#include "engine/ui/TextInput.h"
#include "support/driver/Census.h"
#include "support/driver/StandIns.h"
#include "support/driver/Tutorial.h"
#include "support/robot/Robot.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/RafflePeriod.h"
#include "userdata/StillToCome.h"

namespace Game {
namespace {

// Finishing the first story brings out btn_furnish, the second btn_sp. A new player has finished
// neither, so both buttons are missing at first.
constexpr int FurnishStory = 1051, ScenePackageStory = 1131;

class MainViewHud : public MainViewFixture {
protected:
    static int Balance(ResourceType type) { return PlayerResourceInfo::GetResource(type); }
    // The argument names the holder and the dot is its child m_reddot, so a missing holder gives
    // false just as a holder without a dot does.
    static bool HasDot(const std::string& dot) { return Play::Find(dot + "/m_reddot") != nullptr; }

    // Tests that need btn_furnish or btn_sp in a running HUD call this first, since the events
    // bring the buttons out without a rebuild.
    static void ShowAllButtons() {
        for (const int story : {FurnishStory, ScenePackageStory}) Raise(Event::Story_StoryFinished, story);
    }

    // Each call makes an icon of its own, so several gifts can be under way at the same time.
    static void AcceptPowerGift(int taskId) {
        const auto icon = UI::Make<UI::Image>();
        Raise(Event::MainView_OnGivePowerBack, {}, icon, taskId);
    }
};

// Follows one round trip. The balances of the start are kept because the win adds to them: yurbels
// rise by exactly 1, gold by an amount that is left open here.
TEST_F(MainViewHud, FromTheTitleScreenThroughALevelAndBack) {
    const int yurbels = Balance(ResourceType::Yurbel), gold = Balance(ResourceType::Gold);
    EXPECT_EQ(Play::Texts("m_levelBtn"), Lines{"Level 1"});
    // Holding this reference does not keep the view alive. It turns empty once the view is freed,
    // which is what the check after the scene switch relies on.
    const Ref<UI::Widget> firstView = Play::Find("MainViewMediator");

    Travel::ToMatch();
    EXPECT_FALSE(firstView) << "a scene switch frees the parked views";
    EXPECT_EQ(Play::RecordedEvents("click_match"), Lines{"click_match refer=main"});
    // Takes 100 seconds of game time, because -1 is returned only after the full wait; the match
    // stands idle that long before the robot plays.
    EXPECT_EQ(SecondsUntilWatchFires(), -1);
    ASSERT_TRUE(Robot().PlayLevel().passed);
    Play::WaitFor("tapHint");
    Play::Press("m_clickAreaGraph");
    Travel::WaitForDoors();
    EXPECT_EQ(SecondsUntilWatchFires(), -1) << "the prize of a first try is showing";
    PressInTurn({Outside});
    Play::WaitUntil("the prize to go", [] { return bool(IsHudWhole()); }, 5);

    EXPECT_EQ(Play::Texts("m_levelBtn"), Lines{"Level 2"});
    EXPECT_GT(Balance(ResourceType::Gold), gold);
    EXPECT_EQ(Play::Texts("m_resGoldLabel"), Lines{std::to_string(Balance(ResourceType::Gold))});
    EXPECT_EQ(Play::Texts("m_resYurbelLabel"), Lines{std::to_string(yurbels + 1)});
    // WaitUntil ended as soon as the HUD was whole, so nearly the full 45 seconds must be left. A
    // watch that had started under the prize would fire sooner.
    EXPECT_NEAR(SecondsUntilWatchFires(), 45, 1);
}

TEST_F(MainViewHud, AfterTheLastLevelTheButtonOnlyGivesATip) {
    // One past the last level there is, so the button has nothing to start and must answer with
    // the tip in place of the level window.
    PlayerMatchInfo::SetCurrentLevelIDByGM(StillToCome::LastLevel() + 1);
    Play::Press("m_levelBtn");
    EXPECT_EQ(Play::Texts("MiddleWarnTips"), Lines{CommonMethods::ClientString(7010184)});
    Play::Wait(4);
    EXPECT_TRUE(IsHudWhole());
    // Above 0 means that the watch fired at all, since -1 stands for 100 silent seconds. The exact
    // delay does not matter here.
    EXPECT_GT(SecondsUntilWatchFires(), 0);
}

TEST_F(MainViewHud, WithoutAStorePageNothingAsksForARating) {
    EXPECT_TRUE(Play::Find("m_evaluateBtn"));
    Settings::Set("store.address", "");
    RebuildHud();
    // Raised directly, because with the button gone no touch could ask for the window. The window
    // has to stay away even when the request comes from elsewhere.
    Raise(Event::MainView_BuildEvaluateWindow);
    Play::Wait(0.5);
    EXPECT_FALSE(Play::Find("m_evaluateBtn") || Play::Find("m_starList"));
}

TEST_F(MainViewHud, EveryButtonLeadsSomewhereAndBackToAWatchedGarden) {
    const struct {
        // Pressed in this order. Where there is more than one name, the first opens the menu and
        // the others lead on from it.
        Lines open;
        const char* opens;  ///< an event, or a widget that stays until it is closed
        // The last entry brings back the HUD, and those before it have to end at the menu. From
        // the language window that takes two presses of closeButton or a single touch outside,
        // hence the two cases of different length.
        Lines close;
    } cases[] = {
        {{"m_taskBtn"}, "Task_BuildTaskMediator", {"closeButton"}},
        {{"m_taskBtn"}, "Task_BuildTaskMediator", {Outside}},
        {{"m_head"}, "User_ShowUserAvatarWindow", {"closeButton"}},
        {{"btn_ZBG"}, "UI_ShowRoomStoreView", {"btn_Close"}},
        {{"m_btnRaffle"}, "Raffle_BuildRaffleMediator", {Outside}},
        {{"m_btnGoldRaffle"}, "Raffle_BuildRaffleGoldMediator", {Outside}},
        {{"m_giftBtn"}, "Shop_BuildGiftBagMediator", {"closeButton"}},
        {{"m_giftBtn"}, "Shop_BuildGiftBagMediator", {Outside}},
        {{"m_levelBtn"}, "m_startBtn", {"m_closeBtn"}},
        {{"m_levelBtn"}, "m_startBtn", {Outside}},
        {{"m_yurbeladBtn"}, "btn_yurbelAD", {"closeButton"}},
        {{"m_yurbeladBtn"}, "btn_yurbelAD", {Outside}},
        {{"m_freeGold"}, "btn_goldAd", {"closeButton"}},
        {{"m_evaluateBtn"}, "m_starList", {"m_closeBtn"}},
        {{"m_evaluateBtn"}, "m_starList", {Outside}},
        {{"m_resGoldLabel"}, "item_intro", {"closeButton"}},
        {{"m_resPowerBtn"}, "item_intro", {Outside}},
        {{"m_characterBtn"}, "btn_set", {Outside}},
        {{"m_characterBtn", "btn_personalInfo"}, "User_ShowUserInfoWindow", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_shop"}, "Shop_BuildShopMediator", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_rwda"}, "UI_ShowClothesCollectView", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_pdjy"}, "MemoriesMediator", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_files"}, "CharacterFileMediator", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_mail"}, "MiddleWarnTips", {Outside}},
        {{"m_characterBtn", "btn_package"}, "BackpackMediator", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_set"}, "btn_quit", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_set"}, "btn_quit", {Outside, Outside}},
        {{"m_characterBtn", "btn_set", "btn_languageType"},
         "btn_SelectEnglish",
         {"closeButton", "closeButton", Outside}},
        {{"m_characterBtn", "btn_set", "btn_languageType"}, "btn_SelectEnglish", {Outside, Outside}},
        {{"m_characterBtn", "btn_set", "btn_bindphone"}, "BindPhoneWindow", {"closeButton", Outside}},
        {{"m_characterBtn", "btn_set", "btn_lxkf"}, "ContactServiceWindow", {Outside, Outside}},
        {{"m_characterBtn", "btn_set", "btn_quit"}, "btn_abort", {"btn_abort", Outside}},
    };
    PlayerBaseInfo::SetUserID("4711");  // only an account has a phone number
    // A braced list in a range-for needs one type for all its elements. The two events after the
    // loop are noted by calls of their own.
    for (const auto event :
         {Event::Task_BuildTaskMediator, Event::User_ShowUserAvatarWindow, Event::User_ShowUserInfoWindow,
          Event::Raffle_BuildRaffleMediator, Event::Raffle_BuildRaffleGoldMediator, Event::Shop_BuildGiftBagMediator,
          Event::UI_ShowClothesCollectView}) {
        Note(event);
    }
    Note(Event::UI_ShowRoomStoreView);
    Note(Event::Shop_BuildShopMediator);

    for (const auto& [open, opens, close] : cases) {
        SCOPED_TRACE(testing::PrintToString(open) + " " + testing::PrintToString(close));
        // Drops what was noted so far. The watch of the previous case has ended in
        // Task_BuildTaskMediator, which is among the noted events and would otherwise spoil the
        // comparison below.
        Heard();
        PressInTurn(open);
        // An event has to be the only one heard since the notes were dropped; a widget only has to
        // be found. The entry does not say which of the two it is, so both are tried.
        EXPECT_TRUE(Heard() == Lines{opens} || Play::Find(opens));
        if (!close.empty()) {
            EXPECT_EQ(SecondsUntilWatchFires(), -1);
            // Stops one step short of the end. After {"m_characterBtn", "btn_set"} the first
            // closeButton takes the settings away and btn_set must be free to touch again; for a
            // window opened straight from the HUD, nothing is pressed here and btn_set must be out
            // of reach.
            PressInTurn({close.begin(), close.end() - 1});
            EXPECT_EQ(CanTouch("btn_set"), open.front() == "m_characterBtn") << "its windows lead back to the menu";
            PressInTurn({close.back()});
        }
        ASSERT_TRUE(IsHudWhole());
        // The watch starts again with the closing touch, but PressInTurn has let 0.8 seconds go by
        // since then. A measured 44.2 thus stands for 45.0, which lies within the limits.
        EXPECT_THAT(0.8 + SecondsUntilWatchFires(), testing::AllOf(testing::Gt(44.7), testing::Lt(45.8)));
        // The event that ended the measurement also opens the task window. It gets half a second
        // to arrive before it is closed, so that the next case begins at a free HUD.
        Play::Wait(0.5);
        PressInTurn({Outside});  // the task window
    }
}

TEST_F(MainViewHud, TheWatchStartsAgainAtATouchAndRestsUnderTheTutorial) {
    Note(Event::MainView_UpdateMouseClickDown);
    // With the window forbidden, the touch on m_taskBtn and the watch's own event leave the HUD
    // uncovered, so the test can go on without closing anything.
    PlayerTaskInfo::SetAllowOpenTaskWindow(false);
    Play::Wait(30);
    Play::Press("m_taskBtn");  // which opens nothing now
    // At least 30 seconds had passed before the touch, so a watch that went on counting would fire
    // after 15 at the latest. Only a fresh start gives 45.
    EXPECT_NEAR(SecondsUntilWatchFires(), 45, 0.3);
    Play::Wait(1);
    PressInTurn({Outside, Outside});
    // Noting began before the press on m_taskBtn, so that press and the two touches outside may
    // leave only one note between them.
    EXPECT_EQ(Heard(), Lines{"MainView_UpdateMouseClickDown"});

    Tutorial::Begin(9010201);
    EXPECT_EQ(SecondsUntilWatchFires(), -1);
}

TEST_F(MainViewHud, ItFitsEveryScreenAndHidesFromAllOfThem) {
    const char* const parts[] = {"m_head",     "TopFixedItem", "m_characterBtn", "m_yurbeladBtn",   "m_giftBtn",
                                 "m_freeGold", "btn_ZBG",      "m_btnRaffle",    "m_btnGoldRaffle", "m_evaluateBtn",
                                 "m_taskBtn",  "btn_furnish",  "btn_sp",         "m_levelBtn"};
    const auto boxOf = [](const Ref<UI::Widget>& widget) {
        const Vec2 corner = widget->LocalToRoot({});
        return Rect{corner.x, corner.y, widget->Width(), widget->Height()};
    };
    // Strict comparisons let neighbours share an edge: a box that ends at x 100 and one that
    // begins at x 100 do not overlap.
    const auto overlap = [](const Rect& a, const Rect& b) {
        return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
    };
    ShowAllButtons();
    // Each entry is a screen size with its safe area. The last one, for instance, keeps 130 free
    // on the left and on the right, as 130 + 2080 ends at 2210 of 2340, and 40 free at the top.
    const std::pair<Vec2, Rect> screens[] = {
        {{1440, 1080}, {0, 40, 1440, 960}}, {{2520, 1080}, {0, 0, 2520, 1080}}, {{2340, 1080}, {130, 40, 2080, 1040}}};
    for (const auto& [size, safeArea] : screens) {
        SCOPED_TRACE(size.x);
        Screen::SetSize(size, safeArea);
        Play::Wait(0.5);
        // The boxes are in root coordinates, so the safe area is taken from the root and not from
        // the table, which is written in the screen's own.
        const Rect safe = UI::Root::Instance().SafeArea();
        std::vector<Rect> taken;
        for (const char* name : parts) {
            const Rect box = boxOf(Play::WaitFor(name, 1));
            EXPECT_TRUE(safe.Contains(box.Position()) && safe.Contains(box.Position() + box.Size())) << name;
            // Each box is held against those before it, so by the end every pair of the 14 parts
            // has been compared once.
            for (const Rect& other : taken) EXPECT_FALSE(overlap(box, other)) << name;
            taken.push_back(box);
        }
        EXPECT_TRUE(IsHudWhole());

        PressInTurn({"m_characterBtn"});
        for (const char* name : parts) {
            const Ref<UI::Widget> left = Play::Find(name);
            // A part may be gone or may have slid out at the top. Its lower edge has to be more
            // than 30 above the root's edge, so a part 120 high must stand above y -150.
            EXPECT_TRUE(!left || boxOf(left).y + left->Height() < -30) << name;
        }
        const Rect bag = boxOf(Play::Find("btn_package"));
        EXPECT_TRUE(safe.Contains(bag.Position() + bag.Size()));
        // Brings the HUD back, since the next size starts by looking for its parts.
        PressInTurn({Outside});
    }
}

TEST_F(MainViewHud, AParkedViewComesBackWholeHoweverItWasLeft) {
    const Ref<UI::Component> view = Play::Find("MainViewMediator").As<UI::Component>();
    // The order and the position are taken before anything is disturbed, and both rounds are
    // compared with these first values.
    const auto order = view->Children();
    const float freeGoldY = Play::Find("m_freeGold")->Y();
    std::vector<Census> rounds;
    // Each round leaves the view in disorder: settings opened from the menu, a tutorial highlight
    // set, the gift entrance hidden and the whole view deaf to touches. One rebuild has to undo
    // all of it.
    for (int round = 0; round < 2; ++round) {
        PressInTurn({"m_characterBtn", "btn_set"});
        Raise(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, "MainViewMediator", "m_levelBtn");
        // An end time of 1 is long past, so the event hides the entrance. The time is set back
        // before the rebuild, which must then show the button again by itself.
        ShopDataInfo::SetGiftBagEndTime(1);
        Raise(Event::MainView_SpecialEntranceVisible, SpecialEntranceType::ShopGiftBag, false);
        EXPECT_FALSE(view->Child("m_giftBtn")->IsVisible());
        ShopDataInfo::SetGiftBagEndTime(0);
        PressInTurn({"closeButton"});
        view->SetTouchable(false);
        RebuildHud();

        // The same object has to come back, not a new one built alike; that is why leftovers from
        // the last use matter.
        EXPECT_EQ(Play::Find("MainViewMediator"), view);
        EXPECT_TRUE(IsHudWhole() && CanTouch("m_giftBtn"));
        EXPECT_EQ(view->Children(), order);
        EXPECT_EQ(Play::Find("m_freeGold")->Y(), freeGoldY);
        EXPECT_FALSE(MainViewIdle::Solo());
        Play::Wait(150);  // each of the garden's sounds has begun
        rounds.push_back(Census::Take());
    }
    // The second round is compared with the first and not with the start, because things made once
    // and then kept are no growth. Whatever is added again in round two shows up here.
    EXPECT_EQ(rounds[1].GrowthSince(rounds[0]), "");
}

TEST_F(MainViewHud, ItSwitchesTheWatchOnWhenAPanelOfTheBackStackUncoversIt) {
    ShowAllButtons();
    Play::Press("btn_sp");
    Play::Wait(1);
    EXPECT_FALSE(Play::Find("m_levelBtn") || Play::Find("m_resGoldLabel"));
    Play::Press("closeButton");
    Play::WaitFor("m_levelBtn");
    EXPECT_TRUE(IsHudWhole());
    // The narrow margin works because WaitFor returns when the button is back and IsHudWhole runs
    // no frames, so the measurement begins almost together with the watch.
    EXPECT_NEAR(SecondsUntilWatchFires(), 45, 0.05);
}

TEST_F(MainViewHud, EntrancesFollowTheStoresAtEveryBuild) {
    // The dot's data is set while its button is still missing. It must not show by itself, and has
    // to appear later when the build brings btn_sp.
    RedDotManager::Instance().SetRedDotData(RedDotType::ScenePackage, true);
    EXPECT_FALSE(Play::Find("btn_furnish") || Play::Find("btn_sp") || HasDot("rp_sp") || HasDot("m_matchReddot"));
    Raise(Event::Story_StoryFinished, FurnishStory);
    EXPECT_TRUE(CanTouch("btn_furnish") && !Play::Find("btn_sp"));

    // Offers that have ended since the build go at a touch, and open nothing.
    Note(Event::Raffle_BuildRaffleMediator);
    Note(Event::Raffle_BuildRaffleGoldMediator);
    Note(Event::Shop_BuildGiftBagMediator);
    // The gift button's place is kept because m_freeGold has to move up into it once the gift is
    // gone.
    const float giftY = Play::Find("m_giftBtn")->Y();
    PlayerFurnishInfo::SetRaffleEndTime(TimeHelper::TimeStamp());
    PlayerFurnishInfo::SetGoldRaffleEndTime(TimeHelper::TimeStamp());
    ShopDataInfo::AddPurchasedGift(GiftBagPeriod::LX_GIFT_BAG_ID);
    PressInTurn({"m_btnRaffle", "m_btnGoldRaffle", "m_giftBtn"});
    EXPECT_EQ(Heard(), Lines{});
    Raise(Event::MainView_EvaluateFinished);
    EXPECT_TRUE(PlayerBaseInfo::IsUserEvaluated());

    PlayerTaskInfo::AddFinishedStoryId(ScenePackageStory);
    PlayerMatchInfo::SetCurrentLevelIDByGM(8);
    // The first pass looks at the HUD before any rebuild, so there the buttons must have gone
    // through the touches and the rating event alone. The second pass looks after a rebuild, and
    // another rebuild precedes the last check.
    for (int build = 0; build < 2; ++build) {
        for (const char* gone : {"m_btnRaffle", "m_btnGoldRaffle", "m_giftBtn", "m_evaluateBtn"}) {
            EXPECT_FALSE(Play::Find(gone)) << gone << build;
        }
        EXPECT_EQ(Play::Find("m_freeGold")->Y(), giftY);
        RebuildHud();
    }
    EXPECT_TRUE(CanTouch("btn_sp") && HasDot("rp_sp") && HasDot("m_matchReddot"));
}

TEST_F(MainViewHud, EndedRafflesLeaveNoGapAfterTheNextBuild) {
    // With the first raffle over, the entrances below move up by one place: the gold raffle to
    // firstY and the rating button to secondY.
    const float firstY = Play::Find("m_btnRaffle")->Y(), secondY = Play::Find("m_btnGoldRaffle")->Y();
    PlayerFurnishInfo::SetRaffleEndTime(1);
    RebuildHud();
    // Opening and closing the menu sends the HUD away and back, so the positions are read after a
    // slide and not just after the build.
    PressInTurn({"m_characterBtn", Outside});
    EXPECT_EQ(Play::Find("m_btnGoldRaffle")->Y(), firstY);
    EXPECT_EQ(Play::Find("m_evaluateBtn")->Y(), secondY);
    EXPECT_TRUE(CanTouch("m_btnGoldRaffle") && CanTouch("m_evaluateBtn"));
}

TEST_F(MainViewHud, EntrancesAreReportedToTheAnalytics) {
    ShowAllButtons();
    // The last case has no press that closes anything. It leaves the HUD, so it has to stay at the
    // end.
    const std::pair<Lines, const char*> cases[] = {
        {{"m_giftBtn", Outside}, "show_money_m2hrlx"},
        {{"m_btnGoldRaffle", Outside}, "show_coin_m2clothes"},
        {{"m_yurbeladBtn", Outside}, "panel_show"},
        {{"m_characterBtn", "btn_shop", "closeButton", Outside}, "go_shop"},
        {{"btn_furnish"}, "click_room"},
    };
    for (const auto& [presses, name] : cases) {
        // The log may already hold such an event from the start of the game, so only the increase
        // is compared.
        const size_t before = Play::RecordedEvents(name).size();
        PressInTurn(presses);
        EXPECT_EQ(Play::RecordedEvents(name).size(), before + 1) << name;
    }
}

TEST_F(MainViewHud, ItLeadsToTheRoomsAndFromTheWardrobeToALevel) {
    ShowAllButtons();
    Note(Event::Furnish_ShowFreeVoucherWindow);
    Note(Event::Furnish_BuildFurnishMediator);
    PressInTurn({"m_freeGold", "closeButton", "btn_furnish", "m_btnback"});
    // The parentheses keep the comma between the braces from splitting the macro's arguments. The
    // order counts as well: first the voucher window, then the rooms.
    EXPECT_EQ(Heard(), (Lines{"Furnish_ShowFreeVoucherWindow", "Furnish_BuildFurnishMediator"}));
    Raise(Event::ClothesChaneg_GoPlay);
    EXPECT_TRUE(Play::WaitFor("m_startBtn"));
}

TEST_F(MainViewHud, ItStaysAwayUntilTheExchangeBehindAResourceWindowCloses) {
    PressInTurn({"m_resGoldLabel"});
    Raise(Event::UICommon_ShowAssetsExchangeWindow, ResourceType::Gold);
    // The resource window reports its closing while the exchange is still open. The HUD may return
    // only after the second event, for AssetsExchange.
    Raise(Event::UICommon_CloseWindowPanel, ClosedWindows::UserAssets);
    Play::Wait(0.5);
    EXPECT_FALSE(Play::Find("m_levelBtn"));
    Raise(Event::UICommon_CloseWindowPanel, ClosedWindows::AssetsExchange);
    Play::Wait(0.5);
    EXPECT_TRUE(Play::Find("m_levelBtn"));
}

TEST_F(MainViewHud, TheHeadFollowsTheChoiceAndKeepsItsPictureWithoutARow) {
    const auto address = [](const char* path) { return Play::Find(path).As<UI::Loader>()->Address(); };
    // The order matters. 5030004 with frame 5040004 sets the pictures; 77 with frame 10077 has no
    // row, so the pictures of the first pass must still be there.
    for (const int avatar : {5030004, 77}) {
        PlayerAvatarInfo::SetAvatarId(avatar);
        PlayerAvatarInfo::SetAvatarFrameId(avatar + 10000);
        EXPECT_EQ(address("m_head/m_head"), "ui://Panel_UserView/avatar_panda");
        EXPECT_EQ(address("m_frame"), "ui://Panel_UserView/frame_star");
    }
}

TEST_F(MainViewHud, TheTutorialLeavesOnlyItsTargetToTouch) {
    ShowAllButtons();
    const Lines targets = {"m_taskBtn", "m_levelBtn", "btn_furnish"};
    for (const std::string& target : targets) {
        // No highlight is closed between the passes, so a new target also has to release the one
        // before it.
        Raise(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, "MainViewMediator", target);
        for (const std::string& button : targets) EXPECT_EQ(CanTouch(button), button == target) << target << button;
    }
    Raise(Event::BeginnerTutorial_CloseBeginnerTutorialMediator);
    // This highlight names another view, so the HUD must ignore it and stay free to touch.
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, "MatchInfoMediator", "m_startBtn");
    EXPECT_TRUE(IsHudWhole());
}

TEST_F(MainViewHud, UnderTheTaskWindowOnlyTheBarComesBack) {
    PressInTurn({"m_taskBtn"});
    // This event normally brings the HUD back. With the task window open, only the resource bar
    // may follow it.
    Raise(Event::UICommon_CloseWindowPanel, ClosedWindows::UserAssets);
    Play::Wait(0.5);
    EXPECT_TRUE(Play::Find("m_resGoldLabel"));
    EXPECT_FALSE(Play::Find("m_head") || Play::Find("m_levelBtn") || Play::Find("m_characterBtn"));

    PressInTurn({Outside});
    EXPECT_TRUE(IsHudWhole());
}

TEST_F(MainViewHud, NoMenuComesBetweenAShopAndThePanelThatLedToIt) {
    Raise(Event::Task_BuildTaskChooseMediator, 5070001, 3020112);
    Play::Wait(0.8);
    // The way leads from the resource bar's window through Acquire8 to the shop and back. Closing
    // the shop must uncover the panel below and not the menu, whose btn_set would give it away.
    PressInTurn({"m_resGoldLabel", "Acquire8/m_btn", "closeButton"});
    EXPECT_FALSE(Play::Find("btn_set"));
    Raise(Event::Task_CloseTaskChooseMediator);

    PressInTurn({"m_levelBtn"});
    // Here a shop already lies over the level window before the same way is taken. The last two
    // presses close the shop and then the level window.
    Raise(Event::Shop_BuildShopWithOutMain, GoodsType::RechargeGoods);
    Play::Wait(0.8);
    PressInTurn({"m_resGoldLabel", "Acquire8/m_btn", "closeButton", "m_closeBtn"});
    EXPECT_TRUE(IsHudWhole());
}

TEST_F(MainViewHud, EachPowerGiftIsPaidOnceAlsoWhenTheHudGoesFirst) {
    std::vector<int> finished;
    EventCenter::Instance().AddEventListener(Event::Task_TaskFinished,
                                             Bind(scope_, [&](TaskType, int task) { finished.push_back(task); }));
    const int power = Balance(ResourceType::Power);
    AcceptPowerGift(1);
    Play::Wait(0.5);
    AcceptPowerGift(2);
    // Gift 1 is now 1.1 seconds old and paid, gift 2 only 0.6 and still on its way, which is also
    // why m_taskBtn cannot be touched yet.
    Play::Wait(0.6);
    EXPECT_EQ(finished, std::vector{1});
    EXPECT_FALSE(CanTouch("m_taskBtn"));

    AcceptPowerGift(3);
    // Closes the HUD with gifts 2 and 3 unpaid. Each has to be paid once all the same, in order
    // and with one power apiece, which gives power + 3.
    RebuildHud();
    EXPECT_TRUE(IsHudWhole());
    Play::Wait(2);
    EXPECT_EQ(finished, (std::vector{1, 2, 3}));
    EXPECT_EQ(Balance(ResourceType::Power), power + 3);
}

TEST_F(MainViewHud, TheBarDoesNotLeadToTheTasksWhileAGiftFlies) {
    Raise(Event::Task_ShowGivePowerWindow, 3020104);
    Play::Wait(2);
    // A touch on the mask near its corner closes the window and sends the gift off.
    Play::Tap(Play::Find("GivePowerWindow/mask")->LocalToGlobal({20, 20}));
    Play::WaitUntil("the window to go", [] { return !Play::Find("GivePowerWindow"); });
    Play::Press("m_resJadeLabel");
    EXPECT_FALSE(Play::Find("Acquire1")->IsEnabled());
    Play::Wait(3);
    // The window is closed and opened anew before the second look at Acquire1, as the first one
    // was opened while the gift was flying.
    PressInTurn({"closeButton", "m_resJadeLabel"});
    EXPECT_TRUE(Play::Find("Acquire1")->IsEnabled());
}

TEST_F(MainViewHud, TheTestPanelComesOnlyWithItsSetting) {
    EXPECT_FALSE(Play::Find("LevelAdd"));
    Settings::Set("developer.testpanel", "on");
    RebuildHud();
    EXPECT_TRUE(IsHudWhole());

    const int gold = Balance(ResourceType::Gold);
    Play::Find("drop").As<UI::ComboBox>()->SetValue("1010002");
    // Returns the gold left after the press, so each check compares a whole balance and not a
    // difference.
    const auto change = [](const char* button, const char* count) {
        Play::Find("count").As<UI::TextInput>()->SetText(count);
        Play::Press(button);
        return Balance(ResourceType::Gold);
    };
    // A count that is not a whole number, or that does not fit an int, changes nothing: 2147483648
    // is one above the largest.
    for (const char* count : {"", "12x", "1.5", "2147483648"}) EXPECT_EQ(change("Add", count), gold) << count;
    EXPECT_EQ(change("Add", "25"), gold + 25);
    // Far more than the player owns. The balance has to stop at 0 and must not turn negative.
    EXPECT_EQ(change("Sub", "2147483647"), 0);

    // The level goes from 1 to 2, back to 1, and stays there at the second LevelSub, because 1 is
    // the lowest.
    PressInTurn({"LevelAdd", "LevelSub", "LevelSub", "SpeedUP"});
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 1);
    EXPECT_EQ(Frame::TimeScale(), 3);
    Travel::ToMatch();
    EXPECT_FALSE(Play::Find("LevelAdd"));
    Travel::ToMain();
    // The button switches between 3 and 1. Reaching 1 here also shows that the speed outlasted the
    // match.
    Play::Press("SpeedUP");
    EXPECT_EQ(Frame::TimeScale(), 1);
}

}  // namespace
}  // namespace Game
