/*
 * Runs the beginner tutorial in the garden, a room and the match levels. It checks which steps
 * appear, what completes them, and that touches, camera and timers are given back afterwards. Many
 * tests edit rows of the guide table, begin a step directly, and compare the ids and chain ends
 * gathered by the listeners. One test lets the robot play the guided levels, and a parameterised
 * suite repeats layout and stray-tap checks for each road.
 */
#include "support/driver/Tutorial.h"

#include <gmock/gmock.h>

#include "config/SystemTables.h"
#include "core/types/TutorialSource.h"
#include "core/ui/FirstOpening.h"
#include "engine/app/Screen.h"
#include "engine/base/Random.h"
#include "engine/ui/Ui.h"
#include "match/MatchProxy.h"
#include "support/EditRow.h"
#include "support/EngineTest.h"
#include "support/driver/Garden.h"
#include "support/driver/GuideRoads.h"
#include "support/driver/Play.h"
#include "support/driver/StandIns.h"
#include "support/driver/Stories.h"
#include "support/driver/Tasks.h"
#include "support/driver/Travel.h"
#include "support/robot/Board.h"
#include "support/robot/Robot.h"
#include "support/robot/Trial.h"
#include "userdata/PlayerMatchInfo.h"
#include "world/CameraController.h"

namespace Game {
namespace {

using Event = GameEventType;
using Lines = std::vector<std::string>;
using Ids = std::vector<int>;

/// Two remarks, which any touch ends.
constexpr int Remark = 9011401, OtherRemark = 9011501;

class TutorialTest : public EngineTest {
protected:
    // Switches the tutorial on after the garden has settled and listens last, so that the records
    // begin with what the test itself starts.
    void EnterGarden() {
        Garden::Enter(0);
        Play::Wait(3);
        Tutorial::SwitchOn();
        Listen();
    }
    void Listen() {
        EventCenter& events = EventCenter::Instance();
        events.AddEventListener(Event::BeginnerTutorial_BuildBeginnerTutorialMediator,
                                Bind(scope_, [this](int id) { shown_.push_back(id); }));
        events.AddEventListener(Event::BeginnerTutorial_AllTutorialHaveFinished, Bind(scope_, [this] { ++ends_; }));
    }
    // A nextId of 0 makes the step the last of its chain. The waitTime is in seconds and follows
    // the step's completion.
    static void Link(int id, int nextId, float waitTime) {
        EditRow<GuideCfgManager>(id, [=](GuideConfig& step) {
            step.nextId = nextId;
            step.waitTime = waitTime;
        });
    }
    static Lines Reports() {
        Lines reports = Play::RecordedEvents();
        std::erase_if(reports, [](const std::string& line) { return !line.starts_with("game_tutorial"); });
        return reports;
    }
    static Vec2 CentreOf(std::string_view name) {
        const Ref<UI::Widget> widget = Play::Find(name);
        return widget->LocalToGlobal(widget->Size() / 2);
    }
    static int StepsLeft() { return MatchProxy::Find()->CurrentLeftSteps(); }

    Ids shown_;
    int ends_ = 0;
};

TEST_F(TutorialTest, AStepCompletesOnceAndItsWaitTakesEveryTouch) {
    EnterGarden();
    EditRow<GuideCfgManager>(OtherRemark, [](GuideConfig& step) { step.premise = 0; });
    Link(Remark, OtherRemark, 1.5f);
    Link(OtherRemark, Remark, 0);  // a loop ends where it meets itself
    Tutorial::Begin(Remark);
    Tutorial::FollowStep();
    EXPECT_TRUE(CameraController::Instance()->IsLockCamera());
    // These taps fall into the wait of 1.5 seconds. They must neither complete the next step nor
    // reach the level button beneath, so no start button appears.
    for (int i = 0; i < 3; ++i) Play::TapExactly(CentreOf("m_levelBtn"));
    Play::Wait(1);
    EXPECT_EQ(Tutorial::Step(), Remark);
    EXPECT_FALSE(Play::Find("m_startBtn"));

    Play::Wait(3);
    EXPECT_EQ(Tutorial::Step(), OtherRemark);
    EXPECT_FALSE(CameraController::Instance()->IsLockCamera());
    Tutorial::FollowStep();
    // The second remark points back to the first, which has been shown already, so the chain ends
    // there and each remark appears once.
    EXPECT_EQ(shown_, (Ids{Remark, OtherRemark}));
    EXPECT_EQ(ends_, 1);
    EXPECT_FALSE(TutorialOverlay::Find());
    EXPECT_FALSE(CameraController::Instance()->IsLockCamera());
    // Reports name the head of a chain, so the second remark leaves no line of its own.
    EXPECT_EQ(Reports(), (Lines{"game_tutorial_start task_id=9011401", "game_tutorial_ok task_id=9011401"}));
}

TEST_F(TutorialTest, AWaitDoesNotSkipTheHeadOfTheNextChain) {
    EnterGarden();
    Tutorial::Begin(9010201);
    Tutorial::FollowStep();
    // 9010301 follows 9010201 but begins a chain of its own. That is why it gets a start report
    // below, and why it must still stand after the wait.
    EXPECT_EQ(Tutorial::WaitForStep(), 9010301);
    Play::Wait(2);
    EXPECT_EQ(Tutorial::Step(), 9010301);
    EXPECT_EQ(Reports(), (Lines{"game_tutorial_start task_id=9010201", "game_tutorial_ok task_id=9010201",
                                "game_tutorial_start task_id=9010301"}));
}

TEST_F(TutorialTest, AStorysChainLeadsIntoTheRoomAndOnToItsFirstPiece) {
    Play::StartGame();
    Travel::ToTask(3020105);
    Tutorial::SwitchOn();
    // Listens after the travelling, so that steps on the way there do not enter the list.
    Listen();
    Tasks::Start(3020105);
    Stories::Finish(Stories::Way::Skip);
    Tutorial::WaitForStep();
    Tutorial::Follow();
    EXPECT_EQ(shown_, (Ids{9011001, 9011101, 9011102, 9011103, 9011104}));
    EXPECT_EQ(TakeMessages("The tutorial ends"), 0);
}

TEST_F(TutorialTest, AChainThatEndsOnAWidgetLeavesTheBoardFree) {
    // Follows a level's own guide to its end, which leaves a board in play for the altered step.
    Tutorial::Reach(9010402);
    Tutorial::Follow();
    Link(9010801, 0, 0.3f);
    EditRow<GuideCfgManager>(9010801, [](GuideConfig& step) { step.highlightPos[1] = "m_settingBtn"; });
    Tutorial::Begin(9010801);
    // Stands for the press on the highlighted widget. The board stays blocked for the wait of 0.3
    // seconds and must be free after 0.4.
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    EXPECT_FALSE(Robot::TakesTouches());
    Play::Wait(0.4);
    EXPECT_TRUE(Robot::TakesTouches());
}

TEST_F(TutorialTest, WhatIsMissingCostsOneLineAndLeavesThePlayerFree) {
    EnterGarden();
    Tutorial::Begin(77);
    EXPECT_EQ(TakeMessages("no step 77"), 1);
    EXPECT_FALSE(TutorialOverlay::Find());

    Link(Remark, 78, 0);
    Tutorial::Begin(Remark);
    Tutorial::Follow();
    EXPECT_EQ(TakeMessages("step 78"), 1);

    EditRow<GuideCfgManager>(9010101, [](GuideConfig& step) { step.highlightPos[1] = "nothing"; });
    Tutorial::Begin(9010101);
    // The target does not exist, and the step has to be given up within this time.
    Play::Wait(2.1);
    EXPECT_EQ(TakeMessages("ends at step 9010101"), 1);
    EXPECT_EQ(Tutorial::Step(), 0);
    // The unknown step 77 never began a chain, so it does not count. The two ends are the broken
    // link to 78 and the missing target.
    EXPECT_EQ(ends_, 2);
    // Proves that the button can be used again once the broken chain is gone.
    Play::Press("m_levelBtn");
}

TEST_F(TutorialTest, AStepMakesWayForAWindowOverItsTarget) {
    EnterGarden();
    Tutorial::Begin(9010201);
    Tutorial::WaitForStep();
    const auto window = UI::Make<UI::Window>();
    window->SetModal(true);
    window->Show();
    Play::Wait(5);
    // The step gives up its text and its hold on touches while the window is open, but it is not
    // over. Once the window is hidden, the same step can be followed.
    EXPECT_FALSE(Play::Find("m_contextTxt"));
    EXPECT_FALSE(UI::Root::Instance().ObjectAt({5, 5})->IsWithin(*Play::Find("BeginnerTutorialMediator")));
    window->HideImmediately();
    EXPECT_EQ(Tutorial::FollowStep(), 9010201);
}

TEST_F(TutorialTest, ATapOnItsObjectCompletesAStepInTheGarden) {
    EnterGarden();
    EditRow<GuideCfgManager>(Remark, [](GuideConfig& step) {
        // Turns the remark into a step that waits for an object in the garden to be clicked. The
        // groupId of 7 must come back as the overlay's type parameter.
        step.type = static_cast<int>(GestureType::ClickSolidArea);
        step.highlightType = static_cast<int>(TutorialType::NoMask);
        step.groupId = 7;
    });
    Tutorial::Begin(Remark);
    Tutorial::WaitForStep();
    EXPECT_EQ(TutorialOverlay::Find()->GetTypeParam(), 7);
    Raise(Event::Plant_ClickOnFieldUIWithGuide);
    Play::Wait(0.3);
    EXPECT_EQ(ends_, 1);
}

TEST_F(TutorialTest, ThePromptIsABareFingerAndLeavesNothingBehind) {
    EnterGarden();
    // Taken before the prompt is built and compared at the very end, to show a timer left behind
    // by the prompt or by the step that is broken off.
    const int timers = UI::Timers::Count();
    Raise(Event::BeginnerTutroial_BuildOperationPrompt, Vec3{700, 400, 0});
    Play::Wait(2);
    EXPECT_EQ(Play::Find("BeginnerTutorialMediator/m_gestrueHolder")->LocalToRoot({}), (Vec2{700, 400}));
    EXPECT_THAT(Play::Texts("BeginnerTutorialMediator"), testing::IsEmpty());
    // The finger is on screen, but it does not count as a tutorial step, and the level button
    // beneath still gets its touches.
    EXPECT_FALSE(TutorialOverlay::IsShowing());
    EXPECT_TRUE(UI::Root::Instance().ObjectAt(CentreOf("m_levelBtn"))->IsWithin(*Play::Find("m_levelBtn")));
    Raise(Event::BeginnerTutorial_CloseBeginnerTutorialMediator);

    Tutorial::Begin(9010201);
    Raise(Event::BeginnerTutorial_CloseBeginnerTutorialMediator);
    EXPECT_EQ(Tutorial::Step(), 0) << "or every booster would be free";
    EXPECT_EQ(UI::Timers::Count(), timers);
}

TEST_F(TutorialTest, AFirstOpeningCountsOnceEvenIfItsChainIsBrokenOff) {
    EnterGarden();
    EXPECT_TRUE(CheckOpenBeginnerTutorial("MemoriesMediator"));
    EXPECT_EQ(Tutorial::WaitForStep(), Remark);
    // Kills the game while the remark is still up. The first opening must be remembered from when
    // the chain starts, not from when it is completed.
    Play::Restart(Play::Ending::Kill);
    Travel::ToMain();
    EXPECT_FALSE(CheckOpenBeginnerTutorial("MemoriesMediator"));
    EXPECT_EQ(Tutorial::Step(), 0);
}

TEST_F(TutorialTest, TheBoardTakesOnlyTheMoveThatIsShown) {
    Tutorial::Reach(9010401);
    const int steps = StepsLeft();
    // None of these four is the move on show, so together they must cost no step and leave the
    // tutorial where it is.
    Board::Swipe({3, 5}, {3, 6});
    Board::Tap({3, 5});
    Board::Tap({4, 5});
    Board::Swipe({6, 5}, {6, 6});
    Play::Wait(2);
    EXPECT_EQ(StepsLeft(), steps);
    EXPECT_EQ(Tutorial::Step(), 9010401);
    Tutorial::FollowStep();
    Play::Wait(1);
    EXPECT_EQ(StepsLeft(), steps - 1);
    // The chain goes on with its second step, which holds the board again.
    EXPECT_FALSE(Robot::TakesTouches());
}

TEST_F(TutorialTest, ASwapFromTheOtherPieceMakesThePearlWhereTheNextStepTaps) {
    Tutorial::Reach(9010601);
    const int steps = StepsLeft();
    // The swap is made from the piece in row 8 towards row 7 and still completes the step. The
    // pearl must end up in the cell that 9010602 taps. Swap and tap cost one step each, hence the
    // 2.
    Board::Swipe({8, 5}, {7, 5});
    EXPECT_EQ(Tutorial::FollowStep(), 9010602);
    Play::Wait(1);
    EXPECT_EQ(StepsLeft(), steps - 2);
}

TEST_F(TutorialTest, ARemarkStaysUntilItCouldBeNoticed) {
    EnterGarden();
    Tutorial::Begin(Remark);
    // The first tap comes at once and leaves the remark standing. The second comes half a second
    // later and ends it.
    for (const int step : {Remark, 0}) {
        Play::Tap(CentreOf("m_levelBtn"));
        Play::Wait(0.5);
        EXPECT_EQ(Tutorial::Step(), step);
    }

    constexpr int PearlsSideBySide = 9011801;
    constexpr Cell Pearl{5, 5}, OtherPearl{5, 6};
    PlayerMatchInfo::SetCurrentLevelIDByGM(8);
    Travel::CloseDoorsToMatch();
    Play::WaitUntil("the remark", Tutorial::IsShown);
    const int steps = StepsLeft();
    Board::Swipe(Pearl, OtherPearl);
    Play::TapExactly(Board::PointOf(Pearl));
    Play::Wait(0.35);
    // Pressed after about 0.35 seconds and let go at about 0.5. The moment of the press decides,
    // so a late release does not make it count.
    Play::TouchDown(Board::PointOf(Pearl));
    Play::Wait(0.15);
    Play::TouchUp(Board::PointOf(Pearl));
    EXPECT_EQ(Tutorial::Step(), PearlsSideBySide) << "the press came too early";

    // Late enough to end the remark. The tap is used up by that and must not also act on the
    // pearl, so the steps stay the same.
    Board::Tap(Pearl);
    EXPECT_EQ(Tutorial::Step(), 0);
    Play::Wait(1);
    EXPECT_EQ(StepsLeft(), steps) << "a second tap would set the pearl off";
}

TEST_F(TutorialTest, TheTrowelDigsForFree) {
    Tutorial::Reach(9010802);
    int uses = 0;
    // Counts what is taken from the backpack. The board must change although neither an item nor a
    // step is spent.
    EventCenter::Instance().AddEventListener(Event::User_ReducePackageItem, Bind(scope_, [&](int, int) { ++uses; }));
    const int steps = StepsLeft();
    const CellPicture before = Board::Pieces();
    Tutorial::Follow();
    Board::WaitUntilQuiet();
    EXPECT_NE(Board::Pieces(), before);
    EXPECT_EQ(StepsLeft(), steps);
    EXPECT_EQ(uses, 0);
}

TEST_F(TutorialTest, ThePearlsAreLentForAReplayToo) {
    Tutorial::Reach(9010901);
    int uses = 0;
    EventCenter::Instance().AddEventListener(Event::User_ReducePackageItem, Bind(scope_, [&](int, int) { ++uses; }));
    Tutorial::Follow();
    Travel::WaitForDoors();
    // Starts the same level over. The guide must appear again, and the counter runs across both
    // rounds, so neither may use up an item.
    Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Restart);
    EXPECT_EQ(Tutorial::FollowStep(), 9010901);
    Tutorial::Follow();
    Travel::WaitForDoors();
    EXPECT_EQ(uses, 0);
}

TEST_F(TutorialTest, TheRobotFollowsTheFingerThroughEveryGuidedLevel) {
    Trial::StartGame();
    Tutorial::SwitchOn();
    Listen();
    // Each entry is a level and the steps expected in it, in order. They are played in this
    // sequence, and the second visit to level 4 depends on the first having used up its remark.
    const std::pair<int, Ids> levels[] = {{1, {9010301, 9010401, 9010402}},
                                          {2, {9010601, 9010602}},
                                          {3, {9010701, 9010702, 9010703}},
                                          {4, {9011701}},
                                          {4, {}},  // a remark comes once
                                          {5, {9010801, 9010802}},
                                          {8, {9010901, 9010902, 9011801}}};
    for (const auto& [level, steps] : levels) {
        PlayerMatchInfo::SetCurrentLevelIDByGM(level);
        Robot::StartLevel();
        const Robot::Score score = MakeOwn<Robot>()->PlayLevel();
        // More than two moves show that the robot could go on playing once the guide had let go of
        // the board.
        EXPECT_GT(score.moves, 2) << level;
        // Hands over the steps of this level and empties the list for the next one.
        EXPECT_EQ(std::exchange(shown_, {}), steps);
        PlayerMatchInfo::SetCurrentLevelIDByGM(20);  // no tutorial waits at home
        score.passed ? Robot::GoHome() : Travel::ToMain();
        while (const auto window = UI::Root::Instance().TopModalWindow()) window->HideImmediately();
    }
}

class EveryGuide : public EngineTest, public testing::WithParamInterface<Tutorial::Road> {
protected:
    static Rect BoxOf(const Ref<UI::Widget>& widget) {
        const Vec2 corner = widget->LocalToRoot({});
        return {corner.x, corner.y, widget->Width(), widget->Height()};
    }
    static bool Overlap(const Rect& a, const Rect& b) {
        // Boxes that merely touch do not overlap: with one from 0 to 10 and another from 10 to 20,
        // the test 10 < 10 fails.
        return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
    }
};

TEST_P(EveryGuide, IsClearOnEveryScreenAndLeadsOnAfterStrayTaps) {
    Tutorial::Reach(GetParam().guideId);
    const auto overlay = Play::Find("BeginnerTutorialMediator").As<UI::Component>();
    const bool hasFinger = TutorialOverlay::Find()->CurrentGestureType() != GestureType::None;
    // The normal size comes last, so the stray taps below meet a screen of 1920 by 1080, the range
    // they are drawn from.
    for (const Vec2 size : {Vec2{1440, 1080}, {2520, 1080}, {1920, 1080}}) {
        SCOPED_TRACE(size.x);
        Screen::SetSize(size);
        Play::Wait(0.2);
        const Rect hole = BoxOf(overlay->GetMask());
        // Without a finger there is nothing to place against the hole, so both checks are left
        // out.
        if (!hasFinger) continue;
        EXPECT_TRUE(hole.Contains(overlay->Child("m_gestrueHolder")->Position()));
        EXPECT_FALSE(Overlap(hole, BoxOf(overlay->Child("m_dialogGroup"))));
    }

    // Seeded with the guide's id, so a road gets the same taps on each run and a failure can be
    // repeated.
    Random random(GetParam().guideId);
    // Stray taps may happen to complete the guide, in which case the loop stops early. Whatever is
    // left of it is followed in the normal way.
    for (int i = 0; i < 40 && Tutorial::Step() != 0; ++i) {
        const Vec2 point{random.Float(0, 1920), random.Float(0, 1080)};
        i % 2 == 0 ? Play::Tap(point) : Play::DoubleTap(point);
    }
    Tutorial::Follow();
    EXPECT_FALSE(TutorialOverlay::Find());
    EXPECT_EQ(TakeMessages("The tutorial ends"), 0);
}

// Test names need to be unique and may hold letters and digits, which the bare guide id provides.
INSTANTIATE_TEST_SUITE_P(Tutorial, EveryGuide, testing::ValuesIn(Tutorial::Roads().begin(), Tutorial::Roads().end()),
                         [](const auto& road) { return std::to_string(road.param.guideId); });

}  // namespace
}  // namespace Game
