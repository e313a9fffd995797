/*
 * Goes by touches through the popups before, during and after a level. The LevelInfo tests deal
 * with the popup that starts one: its helpers, prize, streak, ad, power and tutorial. The GivingUp
 * tests deal with running out of steps and leaving: what is offered, what it costs, and which
 * warnings come first. Most load the small board of PopupsFixture and then check the balances, the
 * texts on screen or the events heard.
 */
#include "PopupsFixture.h"
#include "config/SystemTables.h"
#include "core/module/Facade.h"
#include "core/ui/FairyBase.h"
#include "engine/ui/Loader.h"
#include "support/EditRow.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/StillToCome.h"

namespace Game {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr int TwinPearls = SampleLevel::TwinPearls, SunPearl = SampleLevel::SunPearl;

class LevelInfo : public PopupsFixture {
protected:
    static Ref<FairyBase> Popup() { return Facade::Instance().RetrieveMediator("MatchInfoMediator").As<FairyBase>(); }
    static void TapHelper(int index) {
        // The widget is found by its index from 0, and the touch goes to its middle in screen
        // coordinates.
        const auto holder = Popup()->GetUIWidgetByName("PropItem_" + std::to_string(index));
        Play::Tap(holder->LocalToGlobal(holder->Size() * 0.5f));
        Play::Wait(0.5);
    }
};

TEST_F(LevelInfo, HelpersAreChosenBoughtOrLockedAndGoIntoTheLevel) {
    PlayerPackageInfo::AddPackageItem(TwinPearls, 2);
    PlayerResourceInfo::AddResource(Gold, 5000);
    Load();
    OpenInfo();
    EXPECT_EQ(Play::Texts("m_targetList"), Lines{"3"});
    EXPECT_EQ(Play::Texts("m_matchPropsList"), (Lines{"2", "Level 19"}));

    // Two taps on the first helper choose it and drop it again. The third is locked until level
    // 19, so its tap does nothing. The second is not owned, so its tap opens the purchase.
    TapHelper(0);
    TapHelper(0);
    TapHelper(2);
    TapHelper(1);
    Press("btn_BuySingle");
    Play::Wait(1.5);
    TapBeside();  // closes the reward window
    Play::Wait(0.5);
    // Read after the purchase, so the test doesn't depend on how many pieces one purchase brings.
    const int bought = PlayerPackageInfo::GetItemCount(SunPearl);
    // Buying doesn't choose the helper; it takes another tap. So SunPearl alone goes into the
    // level, and one piece of it is used.
    TapHelper(1);
    PressStart();
    EXPECT_THAT(Level().GetSelectedBombPropItems(), ElementsAre(SunPearl));
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(SunPearl), bought - 1);
    EXPECT_THAT(Play::RecordedEvents("start_match"),
                ElementsAre(AllOf(HasSubstr("=new"), HasSubstr("=0_1_0"), HasSubstr("=3_0_0"))));
}

TEST_F(LevelInfo, ThePrizeAndTheStreakShowOnlyBeforeAFirstTry) {
    const struct {
        int level, streak;
        // A level that was entered before shows neither prize nor stage, even with a streak of 3.
        bool entered;
        std::string prize, stage;
    } cases[] = {{PlainLevel, 0, false, "res_diamond_big", ""},
                 {PlainLevel, 2, false, "res_diamond_big", "stage_2"},
                 {PlainLevel, 6, false, "res_diamond_big", "stage_3"},
                 {HardLevel, 0, false, "clothes_rain_coat", "stage_hard"},
                 {HardLevel, 3, true, "", ""}};
    const auto pictureIn = [](const char* name) {
        const auto loader = Play::Find(name).As<UI::Loader>();
        // Keeps what follows the last slash of the picture's address. A loader that isn't there
        // gives an empty text, which the cases use for "not shown".
        return loader ? loader->Address().substr(loader->Address().rfind('/') + 1) : "";
    };
    for (const auto& [level, streak, entered, prize, stage] : cases) {
        Load(level);
        PlayerMatchInfo::SetWinTimes(streak);
        if (entered) PlayerMatchInfo::AddEnteredInstanceID(level);
        OpenInfo();
        EXPECT_EQ(pictureIn("m_clothImgLoader"), prize);
        EXPECT_EQ(pictureIn("m_StageIcon"), stage);
        if (!stage.empty()) {
            Press("m_descBtn");
            Press("WinStreakDescWindow/m_closeBtn");
        }
        Press("m_closeBtn");
        // Stops the test here, as a popup left open would spoil the next case.
        ASSERT_FALSE(Popup());
    }
}

TEST_F(LevelInfo, TheFirstOfStartCloseAndAdDecides) {
    NoteAll(Event::Match_EnterCurrentInstance, "enter");
    NoteAll(Event::MainView_MainViewMediatorTheTop, "close");
    const auto tryAll = [](std::initializer_list<const char*> buttons) {
        Load();
        OpenInfo();
        // Taken once before the clicks, so the later buttons can still be reached after the first
        // click has closed the popup.
        const Ref<UI::Component> view = Popup()->PanelView;
        for (const char* button : buttons) view->Child(button)->Click();
        // The ad's end comes last of all and must not start the level or add to what was decided.
        Raise(Event::Ad_OnADPlayComplete, ADType::MatchPropBomb, TwinPearls);
    };
    tryAll({"m_closeBtn", "m_startBtn", "m_bgMask"});
    EXPECT_EQ(Heard(), Lines{"close"});
    Play::Wait(0.5);
    tryAll({"m_startBtn", "m_startBtn", "m_closeBtn"});
    EXPECT_EQ(Heard(), Lines{"enter"});
}

TEST_F(LevelInfo, AnAdCanBeTriedAgainAndStartsTheLevelWithTheHelperThatItShowed) {
    Load(2);
    OpenInfo();
    EXPECT_FALSE(Play::Find("m_adBtn"));
    Press("m_closeBtn");

    Load();
    OpenInfo();
    Play::Press("m_adBtn");
    Play::CloseAd();
    Play::Wait(0.5);
    // An ad that was closed early uses up none of the three tries.
    EXPECT_TRUE(Shows("3/3"));
    Play::Press("m_adBtn");
    Play::WatchAd();
    Travel::WaitForDoors();
    EXPECT_THAT(Level().GetSelectedBombPropItems(), ElementsAre(TwinPearls));
    // The helper came with the ad, so the package, which had none, still has none.
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(TwinPearls), 0);
}

TEST_F(LevelInfo, WithoutPowerOnlyThePowerWindowOpens) {
    // Takes away all the power that a new player has.
    Raise(Event::MainView_ReduceUserResource, Power, Balance(Power));
    Load();
    OpenInfo();
    for (const char* button : {"m_startBtn", "m_adBtn"}) {
        Press(button);
        EXPECT_TRUE(Play::Find("EnergyAlertWindow"));
        // The popup's mask is gone while the power window is open, and is back once that closes.
        EXPECT_FALSE(Play::Find("m_bgMask"));
        TapBeside();
        Play::Wait(0.5);
        EXPECT_TRUE(Play::Find("m_bgMask"));
    }
    EXPECT_FALSE(PlayerMatchInfo::IsEnteredInstanceSign());
    Raise(Event::MainView_AddUserResource, Power, 1);
    PressStart();
    // One point is enough to start, and starting doesn't take it.
    EXPECT_EQ(Balance(Power), 1);
}

TEST_F(LevelInfo, NothingOpensAfterTheLastLevelWithoutAFileOrOverARunningLevel) {
    NoteAll(Event::MainView_MainViewMediatorTheTop, "top");
    PlayerMatchInfo::SetCurrentLevelIDByGM(StillToCome::LastLevel() + 1);
    OpenInfo();
    EXPECT_TRUE(Shows("You've cleared every level. New ones are sprouting!"));
    EXPECT_FALSE(Popup());
    EXPECT_EQ(Heard(), Lines{"top"});

    // Moves the last level one further, so the current level now counts as one that exists, but it
    // has no file. The one message expected names the path of that file.
    EditRow<StuffCfgManager>(1040002, [](StuffConfig& row) { ++row.config4; });
    OpenInfo();
    EXPECT_EQ(TakeMessages(LevelFilePath(LevelFileNumber(StillToCome::LastLevel()))), 1);
    EXPECT_FALSE(Popup());
    EXPECT_EQ(Heard(), Lines{"top"});

    Start();
    // A level is running, so the request must be ignored.
    Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Normal);
    EXPECT_FALSE(Popup());
}

TEST_F(LevelInfo, TheTutorialFindsItsWidgetsAndLeavesOnlyTheStartButtonLit) {
    Load(8);
    OpenInfo();
    // The helpers have the indices 0 to 2. A missing, negative, too high or malformed index must
    // give nothing rather than a wrong widget.
    for (const char* name : {"", "PropItem", "PropItem_3", "PropItem_-1", "PropItem_x", "PropItem_1_2"}) {
        EXPECT_FALSE(Popup()->GetUIWidgetByName(name)) << name;
    }

    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, "MatchInfoMediator", "m_startBtn");
    const Ref<UI::Component> view = Popup()->PanelView;
    // The mask lies directly beneath the start button, so everything else in the popup is under
    // it.
    EXPECT_EQ(view->ChildIndex(view->Child("m_bgMask")) + 1, view->ChildIndex(view->Child("m_startBtn")));
    // A touch beside the button must not close the popup, or the start below would fail.
    TapBeside();
    Play::Wait(0.5);
    PressStart();
}

using GivingUp = PopupsFixture;

TEST_F(GivingUp, OutOfStepsThePlayerLooksAtTheBoardBuysAndPasses) {
    Start();
    WasteTheStep();
    EXPECT_EQ(Play::Texts("m_buyStepBtn_Left"), (Lines{"Moves +3", "300"}));
    // Puts the offer aside to show the board; the touch on the mask brings it back.
    Press("m_endingCheckBtn");
    EXPECT_FALSE(Play::Find("MatchBuyStepsMediator"));
    Press("continueMaskBg");
    Press("m_buyStepBtn_Left");
    EXPECT_EQ(Gained(Gold), -300);
    // The only step was wasted, so the three that were bought are all there are.
    EXPECT_EQ(Level().CurrentLeftSteps(), 3);

    Play::Wait(1);
    MakeTheWinningMove();
    WaitForGold();
    Collect();
    Travel::WaitForDoors();
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), PlainLevel + 1);
    // A pass costs no power, even after steps were bought.
    EXPECT_EQ(Gained(Power), 0);
}

TEST_F(GivingUp, NothingIsOfferedBeforeTheLastStepsButterflyHasLanded) {
    Start();
    Raise(Event::Match_AddInstanceMagicPoint, 99);
    NoteAll(Event::Match_ResetMagicPoint, "landed");
    NoteAll(Event::Match_BuildMatchBuyStepsMediator, "offer");
    Board::Swipe({0, 3}, {0, 2});
    Play::Wait(3);
    // With no event heard at all, at throws, so silence fails the test as well. What comes after
    // the landing is left open.
    EXPECT_EQ(Heard().at(0), "landed");
}

TEST_F(GivingUp, TheSecondOfferIsDearerAndWithoutTheGoldNothingIsSold) {
    Start();
    WasteTheStep();
    Press("m_buyStepsBtn");
    Play::Wait(1);
    // Uses up the bought steps without a pass, so that the second offer comes.
    SpendAllSteps();
    EXPECT_FALSE(Play::Find("m_buyStepBtn_Left"));
    EXPECT_EQ(Play::Texts("m_buyStepsCostAmountTxt"), Lines{"700"});
    Press("m_buyStepsBtn");
    EXPECT_TRUE(Play::Find("treasure"));
    EXPECT_TRUE(Play::Find("MatchBuyStepsMediator"));
    EXPECT_EQ(Level().CurrentLeftSteps(), 0);
    // Just the first purchase, at 450, was paid. The second, at 700, is more than is left, so the
    // treasure window opens over the offer, with no steps added and no second purchase recorded.
    EXPECT_EQ(Gained(Gold), -450);
    EXPECT_EQ(Play::RecordedEvents("purchase_moves_ok").size(), 1);
}

TEST_F(GivingUp, ItCostsAPowerAndThePrizeAndTheReplayCanBeWon) {
    NoteAll(Event::ClothesChange_AddClotheWithFrom, "clothes");
    PlayerMatchInfo::SetWinTimes(2);
    Start(HardLevel);
    WasteTheStep();
    Press("m_closeBtn");
    // Cancelling leads back to the offer. The next close must warn again instead of giving up at
    // once, so no power is lost yet.
    Press("m_clothRewardcancelBtn");
    Press("m_closeBtn");
    EXPECT_EQ(Gained(Power), 0) << "after a cancel the warning comes again";
    Press("m_clothRewardExitBtn");
    EXPECT_EQ(Gained(Power), -1);
    // Giving up ends the streak of 2 that was set above.
    EXPECT_EQ(PlayerMatchInfo::WinTimes(), 0);
    EXPECT_TRUE(Shows("Try Again"));
    EXPECT_FALSE(Play::Find("m_clothImgLoader"));

    PressStart();
    // The replay starts with its one step again, not with the 0 that were left.
    EXPECT_EQ(Play::Texts("m_limitValue"), Lines{"1"});
    MakeTheWinningMove();
    WaitForGold();
    Collect();
    Travel::WaitForDoors();
    // The replay's pass brings a yurbel and takes no more power. No clothes come, just as the
    // popup for the second try showed no prize.
    EXPECT_EQ(Heard(), Lines{});
    EXPECT_EQ(Gained(Power), -1);
    EXPECT_EQ(Gained(Yurbel), 1);
}

TEST_F(GivingUp, WithTheLastPowerGoneTheReplayIsRefusedAndClosingLeadsHome) {
    // Leaves a single point, which giving up then takes.
    Raise(Event::MainView_ReduceUserResource, Power, Balance(Power) - 1);
    Start();
    WasteTheStep();
    Press("m_closeBtn");
    // The first press warns and the second gives up. The popup for another try then has a close
    // button of the same name.
    Press("m_closeBtn");
    Press("m_startBtn");
    EXPECT_TRUE(Play::Find("EnergyAlertWindow"));
    TapBeside();
    Play::Wait(0.5);
    Play::Press("m_closeBtn");
    Travel::WaitForDoors();
    EXPECT_TRUE(IsHome());
    EXPECT_EQ(Balance(Power), 0);
}

TEST_F(GivingUp, LeavingMidwayAsksTwiceAndCostsAPowerUnlessThatIsUnlimited) {
    const auto askToLeave = [] {
        Press("m_settingBtn");
        Press("m_btnList/m_exitBtn");
        EXPECT_EQ(Play::Texts("m_targetList"), Lines{"3"});
        // Answers the first question; the second comes in the same window, under the same button.
        Press("MatchExitMediator/m_exitBtn");
    };
    for (const bool unlimited : {false, true}) {
        if (unlimited) Raise(Event::User_AddPackageItem, 1020401, 1);
        Start();
        askToLeave();
        // Backs out at the second question, after which the asking must begin anew.
        TapBeside();
        askToLeave();
        EXPECT_EQ(Play::Find("n32") == nullptr, unlimited);
        Play::Press("MatchExitMediator/m_exitBtn");
        Travel::WaitForDoors();
        EXPECT_TRUE(IsHome());
        // The balance counts from the start of the test. The first round takes one point and the
        // second, with unlimited power, takes none, so it is -1 both times.
        EXPECT_EQ(Gained(Power), -1);
    }
}

TEST_F(GivingUp, ADoubleClickOnlyWarns) {
    for (const int level : {PlainLevel, HardLevel}) {
        for (const bool isOutOfMoves : {true, false}) {
            Start(level);
            isOutOfMoves ? WasteTheStep() : Raise(Event::Match_BuildMatchExitMediator);
            const auto way = Play::WaitFor(isOutOfMoves ? "m_closeBtn" : "MatchExitMediator/m_exitBtn");
            Play::Wait(0.5);
            // The place is kept, so that the taps hit the same spot even if the button has gone or
            // moved.
            const Vec2 middle = way->LocalToGlobal(way->Size() / 2);
            // The taps fall about 0, 0.05, 0.47 and 1.17 seconds after the first, so they reach
            // the warning at different moments of its appearance. None may go through to giving
            // up.
            for (const double pause : {0.05, 0.42, 0.7, 0.0}) {
                Play::Tap(middle);
                Play::Wait(pause);
            }
            Play::Wait(1);
            EXPECT_TRUE(Play::Find(isOutOfMoves ? "MatchBuyStepsMediator" : "MatchExitMediator"));
            EXPECT_EQ(Gained(Power), 0);
            // Back to the garden, where the next Start looks for the level button.
            Travel::ToMain();
        }
    }
}

TEST_F(GivingUp, APassClosesTheExitPopupForGood) {
    Start();
    MakeTheWinningMove();
    // Asked for between the winning move and the pass, the popup still opens. The pass then has to
    // close it, and a later request must not bring it back.
    Raise(Event::Match_BuildMatchExitMediator);
    ASSERT_TRUE(Play::Find("MatchExitMediator"));
    Play::WaitUntil("the pass", [] { return Level().IsPassCurrentInstance(); });
    Raise(Event::Match_BuildMatchExitMediator);
    EXPECT_FALSE(Play::Find("MatchExitMediator"));
}

}  // namespace
}  // namespace Game
