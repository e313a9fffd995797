/*
 * Checks what the level screen shows and which touches it accepts, from the target counters to the
 * cheering after a pass. Tests change the level through events or by adding collected items, then
 * read texts, animations and widgets, or tap and drag as a player would. The small helpers of
 * LevelScreen look the widgets up anew at each call, because entering a level or closing the
 * screen changes what there is to find. Much of it happens over time, so the waits are part of
 * what is checked, such as when a banner or a lock has to be gone.
 */
#include "LevelFixture.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/ui/Ui.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/level/MatchMediator.h"
#include "match/specials/MatchBombController.h"
#include "support/driver/StandIns.h"
#include "support/robot/Board.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

using testing::Contains;

constexpr int Trowel = SampleLevel::Trowel;
constexpr Vec2 OnTheBoard{1070, 540}, BesideTheBoard{1850, 1040};

class LevelScreen : public LevelFixture {
protected:
    static std::string Steps() { return Play::Texts("m_limitValue").at(0); }
    static std::string Mood() {
        return Play::Find("m_immortalHolder")->Node()->FindBelow<SkeletonPlayer>()->Current(0)->Name();
    }
    static bool IsWarning() {
        return MatchMediator::Find()->PanelView->GetTransition("m_stepWarningTrans")->IsPlaying();
    }
    // Taps the middle of a slot, counted from 0. The point is turned from the slot's own
    // coordinates into global ones first.
    static void TapBooster(int index) {
        const auto holder = MatchMediator::Find()->GetUIWidgetByName("HelpfulPropItem_" + std::to_string(index));
        Play::Tap(holder->LocalToGlobal(holder->Size() * 0.5f));
    }
    static bool IsAiming() { return Play::Find("MatchPropMediator") != nullptr; }
};

TEST_F(LevelScreen, TargetsCountDownToATickAndFlightsAimAtTheirIcons) {
    Enter(12);
    EXPECT_THAT(Play::Texts(), Contains("Level 12"));
    EXPECT_EQ(Play::Texts("m_targetItemList"), (Lines{"40", "24", "8"}));
    Level().OnAddCollectionItem(SampleLevel::Blue, 3);
    Level().OnAddCollectionItem(SampleLevel::Red, 30);
    // Red has had 30 of its 24, so its number is gone and two texts remain for three targets.
    EXPECT_EQ(Play::Texts("m_targetItemList"), (Lines{"37", "8"}));

    const auto icon =
        Play::Find("m_targetItemList").As<UI::Component>()->ChildAt(1).As<UI::Component>()->Child("m_targetItemLoader");
    const Vec2 middle = UI::GlobalToScreen(icon->LocalToGlobal(icon->Size() * 0.5f));
    EXPECT_EQ(MatchMediator::Find()->GetCollectionWorldPosition(SampleLevel::Red), Vec3(middle.x, middle.y, 0));
    // An element that is not a target has no icon, and the position falls back to zero.
    EXPECT_EQ(MatchMediator::Find()->GetCollectionWorldPosition(1), Vec3());
}

TEST_F(LevelScreen, BoughtStepsAreCountedUpWithTheBoardLocked) {
    Enter(1, SampleLevel{.steps = 2});
    EXPECT_TRUE(IsWarning());
    Raise(Event::Match_AddInstanceStepAmount, 5, false);
    Lines shown;
    // Notes a number when it changes, for as long as the lock lasts. Starting from 2, five bought
    // steps show as 3, 4, 5, 6, 7, and a screen that never locks would leave the list empty and
    // fail.
    for (; MatchInput::Instance()->IsLockMatchCamera; Play::Frames()) {
        if (shown.empty() || shown.back() != Steps()) shown.push_back(Steps());
    }
    EXPECT_EQ(shown, (Lines{"3", "4", "5", "6", "7"}));
    EXPECT_FALSE(IsWarning());
    Raise(Event::Match_DeleteStepsLimit);
    EXPECT_EQ(Steps(), "6");

    Enter(2, SampleLevel{.steps = 0});
    EXPECT_EQ(Steps(), "∞");
    EXPECT_FALSE(IsWarning());
}

TEST_F(LevelScreen, TheMascotFallsBackToTheMoodOfTheStepsLeft) {
    // The steps left decide the mood that follows: 10, or no limit at all, gives "sikao", and 6 -
    // 1 = 5 gives "jiaoji". With 1 - 1 = 0 the "jusang" mood doesn't give way even for a moment,
    // and after a pass the first mood stays although one step is left.
    const struct {
        int limit, spent;
        bool passed;
        const char *first, *then;
    } cases[] = {{10, 0, false, "xingxingyan", "sikao"},
                 {0, 0, false, "xingxingyan", "sikao"},
                 {6, 1, false, "xingxingyan", "jiaoji"},
                 {1, 1, false, "jusang", "jusang"},
                 {1, 0, true, "xingxingyan", "xingxingyan"}};
    for (const auto& [limit, spent, passed, first, then] : cases) {
        Enter(1, SampleLevel{.steps = limit, .targets = {{SampleLevel::Blue, 1}}});
        if (spent) Raise(Event::Match_DeleteStepsLimit);
        if (passed) Level().OnAddCollectionItem(SampleLevel::Blue, 1);
        Raise(Event::Match_PlayYurbelImmortalAnim, ImmortalAnimState::AllianceBomb);
        // Comes right after the first state and must not change what is shown.
        Raise(Event::Match_PlayYurbelImmortalAnim, static_cast<ImmortalAnimState>(8));
        EXPECT_EQ(Mood(), first) << limit;
        Play::Wait(1.7);
        EXPECT_EQ(Mood(), then) << limit;
    }
}

TEST_F(LevelScreen, AFullMeterSendsOneButterflyAndKeepsTheRest) {
    // The high target keeps the butterfly from passing the level while the meter is watched.
    Enter(1, SampleLevel{.targets = {{SampleLevel::Blue, 999}}});
    const auto meter = Play::Find("m_magicPointPrs").As<UI::ProgressBar>();
    Raise(Event::Match_AddInstanceMagicPoint, 90);
    EXPECT_EQ(meter->Value(), 90);
    // Makes 110 points, but the bar stops at 100. Reporting the full meter again must not send a
    // second butterfly.
    Raise(Event::Match_AddInstanceMagicPoint, 20);
    Raise(Event::Match_UpdateInstanceMagicPoint, 110);
    Play::Wait(0.6);
    EXPECT_EQ(meter->Value(), 100);
    EXPECT_EQ(MatchBombController::Instance().ButterflyFlyingNum, 1);

    Play::WaitUntil("the butterfly's return", [&] { return meter->Value() < 100; });
    // The flight uses up 100 of the 110 points and keeps 10 for the next one.
    EXPECT_EQ(meter->Value(), 10);
    const auto butterfly = Play::Find("m_butterflyAnchor")->Node()->Descendant("Butterfly");
    EXPECT_TRUE(butterfly->IsActive());
    // Back at the anchor without an offset, ready to set off again.
    EXPECT_EQ(butterfly->LocalPosition(), Vec3());
}

TEST_F(LevelScreen, ANewBannerCutsTheLastOneShort) {
    Enter(1);
    Raise(Event::Match_PlayComboAnimation, ComboType::MiaoShou);
    Play::Wait(1);
    EXPECT_TRUE(Play::Find("miaoshou"));
    Raise(Event::Match_PlayComboAnimation, ComboType::MiaoBuKeYan);
    // Checked without a wait, as the new banner has to remove the old one at once.
    EXPECT_FALSE(Play::Find("miaoshou"));
    Play::Wait(1);
    EXPECT_TRUE(Play::Find("miaobukeyan"));
    Play::Wait(0.6);
    EXPECT_FALSE(Play::Find("miaobukeyan"));
}

TEST_F(LevelScreen, TheButtonsFoldOutAndRefuseTheExitFromThePassOn) {
    Enter(1, SampleLevel{.targets = {{SampleLevel::Blue, 1}}});
    NoteAll(Event::Match_BuildMatchExitMediator, "exit");
    const auto unfold = [] {
        // The exit can't be pressed while the buttons are folded, so this also proves that they
        // start out folded on both calls.
        EXPECT_ANY_THROW(Play::Press("m_exitBtn"));
        for (int click = 0; click < 2; ++click) {  // a slow double click leaves them open
            Play::Press("m_settingBtn");
            Play::Wait(0.5);
        }
    };
    unfold();
    Play::Press("m_soundBtn");
    EXPECT_TRUE(PlayerSettingInfo::SoundMute());
    EXPECT_FALSE(PlayerSettingInfo::MusicMute());
    Play::Press("m_exitBtn");
    EXPECT_EQ(Heard(), Lines{"exit"});
    Raise(Event::Match_CloseMatchExitMediator);
    // Gives the buttons time to fold in again, which the second unfold() relies on.
    Play::Wait(0.4);

    unfold();
    Level().OnAddCollectionItem(SampleLevel::Blue, 1);
    // The button is unfolded and can be pressed, but after the pass it must not ask for the exit.
    Play::Press("m_exitBtn");
    EXPECT_EQ(Heard(), Lines{});
}

TEST_F(LevelScreen, ALookAtTheBoardEndsWithTheOfferAgain) {
    Enter(1);
    NoteAll(Event::Match_BuildMatchBuyStepsMediator, "offer");
    NoteAll(Event::Match_PlayPassMatchAnimFinish, "skipped");
    Raise(Event::Match_ShowInstanceEndingCheck);
    EXPECT_TRUE(Play::Find("m_anytext"));
    Play::Tap(OnTheBoard);
    // The tap brings back the offer alone. "skipped" would be heard if it were taken for a skip of
    // the cheering.
    EXPECT_EQ(Heard(), Lines{"offer"});
    EXPECT_FALSE(Play::Find("m_anytext"));
    EXPECT_TRUE(MatchInput::Instance()->IsLockMatchCamera);
}

TEST_F(LevelScreen, APassIsCheeredCountsItsGoldAndLeadsToTheResultOnce) {
    NoteAll(Event::Plant_UnlockAField, "fields");
    NoteAll(Event::Task_UpdateTaskDailyProgress, "daily");
    NoteAll(Event::Match_BuildMatchResultMediator, "result");
    // Unskipped, skipped at once, and with the last step on its way to the board.
    for (const std::optional<int> stepsAtSkip : {std::optional<int>(), {3}, {0}}) {
        Enter(1, SampleLevel{.steps = 3});
        CollectAllTargets();
        Play::Wait(1.5);
        EXPECT_EQ(Play::Texts("m_targetItemList"), Lines{"50"});
        Play::WaitFor("continueMaskBg");
        if (stepsAtSkip) {
            Play::WaitUntil("the steps to set off", [&] { return Level().CurrentLeftSteps() <= *stepsAtSkip; });
            Play::Tap(OnTheBoard);
            // A second tap must not skip again, or the result would be asked for twice.
            Play::Tap(OnTheBoard);
        }
        // From here on the list that held the targets counts the gold, starting at the 50 of the
        // pass.
        Play::WaitUntil("the first coin", [] { return Level().GetTotalGoldReward() > 50; });
        EXPECT_EQ(Play::Texts("m_targetItemList"), Lines{std::to_string(Level().GetTotalGoldReward())});
        Play::WaitUntil("the screen to close", [] { return !MatchMediator::Find(); });
        EXPECT_THAT(Heard(), testing::ElementsAre("fields", testing::StartsWith("daily"), "result"));
        // Skipped or not, the rest of the cheering has to bring at least 30 on top of the 50.
        EXPECT_GE(Level().GetTotalGoldReward(), 80);
    }
}

TEST_F(LevelScreen, ABoosterIsAimedUsedAndThenOffered) {
    PlayerPackageInfo::AddPackageItem(Trowel, 1);
    // Level 5 leaves one slot open while the others name the level that opens them. No step limit
    // and a high target keep the level running throughout.
    Enter(5, SampleLevel{.steps = 0, .targets = {{SampleLevel::Blue, 999}}});
    NoteAll(Event::UICommon_ShowQuickBuyWindow, "buy");
    EXPECT_EQ(Play::Texts("m_helpfulPropItemList"), (Lines{"1", "Level 11", "Level 16", "Level 24"}));
    TapBooster(1);
    EXPECT_FALSE(IsAiming()) << "locked";

    TapBooster(0);
    EXPECT_THAT(Play::Texts(), Contains("Trowel"));
    EXPECT_FALSE(Play::Find("m_limitValue"));
    // Tapping beside the board puts the booster back without using it, and the step counter
    // returns.
    Play::Tap(BesideTheBoard);
    EXPECT_FALSE(IsAiming());
    EXPECT_TRUE(Play::Find("m_limitValue"));
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(Trowel), 1);

    TapBooster(0);
    const Piece aimed = MatchContext::Instance().ElementContext({4, 6});
    // The booster goes to the piece where the finger came down, not to the one where it is lifted.
    Play::Drag(Board::PointOf({4, 6}), Board::PointOf({4, 7}));  // the hand slips
    // Lets the booster start working first. The board may still look quiet right after the drag,
    // and the wait below would then end too early.
    Play::Wait(0.1);
    Play::WaitUntil("a quiet board", [] {
        return !MatchOperationController::Instance().IsLockPlayerInput() &&
               MatchOperationController::Instance().IsBoardQuiet();
    });
    EXPECT_NE(MatchContext::Instance().ElementContext({4, 6}), aimed);
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(Trowel), 0);
    // None are left now, so the same tap offers to buy one instead of aiming.
    TapBooster(0);
    EXPECT_EQ(Heard(), Lines{"buy 1020001 1"});
    EXPECT_EQ(Play::RecordedEvents("show_purchase_items").size(), 1u);
}

TEST_F(LevelScreen, NoBoosterIsSpentWithoutStepsOrAfterThePass) {
    PlayerPackageInfo::AddPackageItem(Trowel, 1);
    Enter(5, SampleLevel{.steps = 1});
    // Takes the only step, so the booster must not even be aimed.
    Raise(Event::Match_DeleteStepsLimit);
    TapBooster(0);
    EXPECT_FALSE(IsAiming());

    Enter(5, SampleLevel{.targets = {{SampleLevel::Blue, 1}}});
    // Aimed while the level is still running. The pass then comes in between, and the tap on the
    // board must not spend the booster.
    TapBooster(0);
    Level().OnAddCollectionItem(SampleLevel::Blue, 1);
    Play::Tap(OnTheBoard);
    TapBooster(0);
    EXPECT_FALSE(IsAiming());
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(Trowel), 1);
}

TEST_F(LevelScreen, TheTutorialFindsOnlyWidgetsThatExist) {
    Enter(1);
    const auto find = [](const char* name) { return MatchMediator::Find()->GetUIWidgetByName(name); };
    EXPECT_EQ(find("m_limitValue"), Play::Find("m_limitValue"));
    // An ending that is not a number counts as slot 0.
    EXPECT_EQ(find("HelpfulPropItem_x"), find("HelpfulPropItem_0"));
    // Nothing is found for an empty name, a missing number, one outside slots 0 to 3 or one part
    // too many.
    for (const char* name : {"", "HelpfulPropItem", "HelpfulPropItem_4", "HelpfulPropItem_-1", "HelpfulPropItem_1_2"}) {
        EXPECT_FALSE(find(name)) << name;
    }
}

}  // namespace
}  // namespace Game
