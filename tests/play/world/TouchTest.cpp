/*
 * Touches, drags, pinches and keys are sent to the garden, and the tests check which of them reach
 * the cottage, the view or the application. An answer is read from the cottage's squash, from the
 * tips on the screen, from the events noted by the fixture, and from the camera's place and size.
 * Step takes the tutorial's place where a test needs one. Most checks count on the view still
 * being at Home, so touches that move it come last.
 */
#include "ViewFixture.h"
#include "core/types/TutorialSource.h"
#include "core/ui/CommonMethods.h"
#include "engine/app/Lifecycle.h"
#include "engine/input/Input.h"
#include "engine/scene/Box.h"
#include "engine/scene/Scenes.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/FacilityComponent.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

constexpr int CottageGroup = 4020001, CottageTask = 3020101;

// A tutorial reduced to its answers. It registers under the real mediator's name, so a test must
// remove it by that name before adding the next one.
class Step final : public Mediator, public TutorialOverlay {
public:
    Step(GestureType gesture, bool isInWorld)
        : Mediator("BeginnerTutorialMediator"), gesture_(gesture), isInWorld_(isInWorld) {}

    bool IsShowingTutorial() const override { return true; }
    bool DarkensScreen() const override { return false; }
    // A step that waits for no gesture in particular is ended by a press anywhere.
    bool EndsAtAnyPress() const override { return gesture_ == GestureType::None; }
    GestureType CurrentGestureType() const override { return gesture_; }
    int GetTypeParam() const override { return CottageGroup; }
    bool IsClickOnWorldObject() const override { return isInWorld_; }
    bool CheckClickHighlightLoader(int, int) override { return false; }
    bool CheckSlideHighlightLoader(int, int, int, int) override { return false; }

private:
    GestureType gesture_;
    bool isInWorld_;
};

class WorldTouches : public ViewFixture {
protected:
    // Worked out anew on each call, so the point stays right after the view has moved.
    static Vec2 Cottage() {
        return OnScreen(WorldFacilityController::Instance().GetGroupBounds(CottageGroup)->Centre());
    }

    /// Whether the cottage is squashed within the next second.
    static bool CottageAnswers() {
        const Ref<SceneObject> cottage = Scenes::Find("CJ_1_cottage_0");
        bool moved = false;
        // All 60 frames are played even when the squash is seen early, so each call takes the same
        // time and the next touch does not fall into the middle of an answer.
        for (int frame = 0; frame < 60; ++frame) {
            Play::Frames();
            moved |= cottage->Child("Picture")->WorldScale().y < 0.95f;
        }
        return moved;
    }
    static bool ShowsTip(int id) { return std::ranges::count(Play::Texts(), CommonMethods::ClientString(id)) > 0; }
};

TEST_F(WorldTouches, OnlyASingleTapReachesAFacilityAndNoHandIsQuiteStill) {
    const Vec2 cottage = Cottage();
    Play::Tap(cottage);
    Input::PutHover({100, 100});
    EXPECT_TRUE(CottageAnswers()) << "the mouse has moved on since";

    Play::DoubleTap(cottage);
    EXPECT_FALSE(CottageAnswers());

    Play::TouchDown(cottage);
    Input::PutCancel();
    EXPECT_FALSE(CottageAnswers());

    // 16 each way is about 22.6 in length and still counts as a tap. The 18 each way further down,
    // about 25.5, drags the view instead.
    Play::Drag(cottage, cottage + Vec2{16, -16}, 0.2);
    EXPECT_TRUE(CottageAnswers());
    EXPECT_THAT(Place(), IsAt(Home));

    // Too short for a long press, so it must end as a plain tap.
    Play::LongPress(cottage, 0.5);
    EXPECT_FALSE(ShowsTip(7010016)) << "the time of an earlier tap counted on";
    EXPECT_TRUE(CottageAnswers());

    Play::Drag(cottage, cottage + Vec2{18, -18}, 0.2);
    EXPECT_FALSE(CottageAnswers());
    EXPECT_FALSE(testing::Value(Place(), IsAt(Home)));
}

TEST_F(WorldTouches, ALongPressOpensTheStylesOnceTheirTaskIsFinished) {
    NoteAll(Event::Facility_BuildBuildingMediator, "open");
    Play::LongPress(Cottage());
    EXPECT_TRUE(ShowsTip(7010016));
    EXPECT_FALSE(CottageAnswers());
    Play::Wait(3);

    PlayerTaskInfo::AddFinishedTaskId(CottageTask);
    Play::TouchDown(Cottage());
    // Long enough for the arrow to show, too short for the styles to open.
    Play::Wait(0.9);
    ASSERT_TRUE(Scenes::Find("BuildingArrow"));
    EXPECT_THAT(OnScreen(Scenes::Find("BuildingArrow")->Position().XY()), IsAt(Cottage()));
    Play::Wait(3);
    Play::TouchUp(Cottage());
    EXPECT_FALSE(Scenes::Find("BuildingArrow"));
    // Holding on for 3 more seconds opened the panel once, not repeatedly.
    EXPECT_EQ(Heard(), Lines{"open 4030010 0 0 0"});

    Play::LongPress(Cottage(), 3);
    EXPECT_EQ(Heard(), Lines{}) << "the panel is open";
}

TEST_F(WorldTouches, AButtonPressedWhileTheArrowGrowsComesBeforeTheStyles) {
    PlayerTaskInfo::AddFinishedTaskId(CottageTask);
    Play::LongPress(Cottage(), 0.9);
    ASSERT_TRUE(Scenes::Find("BuildingArrow"));
    Play::Press("m_taskBtn");
    // Leaves the arrow time to finish, had the button not ended it.
    Play::Wait(2);
    EXPECT_TRUE(Play::Find("TaskMediator"));
    EXPECT_FALSE(Play::Find("BuildingMediator") || Scenes::Find("BuildingArrow"));
}

TEST_F(WorldTouches, NothingReachesTheWorldWhileSomethingElseHasThePlayer) {
    // Each of these would leave a trace if it got through: another size, a squash, a moved view
    // or, with the back key pressed again in each round, the end of the application.
    const auto tryEverything = [](const char* when) {
        Play::Wheel(Middle, 1);
        Play::PressBack();
        Play::Tap(Cottage());
        EXPECT_FALSE(CottageAnswers()) << when;
        Play::Drag(Middle, {400, 400});
        Play::Pinch(Middle, 100, 600);
        EXPECT_THAT(Place(), IsAt(Home)) << when;
        EXPECT_EQ(Size(), 11) << when;
        EXPECT_FALSE(Lifecycle::HasQuit()) << when;
    };
    for (const char* name : {"StoryMediator", "LoginViewMediator", "MatchLoadingMediator"}) {
        Facade::Instance().RegisterMediator(MakeOwn<Mediator>(name));
        tryEverything(name);
        Facade::Instance().RemoveMediator(name);
    }
    Facade::Instance().RegisterMediator(MakeOwn<Step>(GestureType::SingleClick, false));
    tryEverything("tutorial");
    Facade::Instance().RemoveMediator("BeginnerTutorialMediator");

    // The lock lasts as long as this object does.
    Own<Object> panel = MakeOwn<Object>();
    CameraController::Lock(panel);
    tryEverything("locked");
    // The finger goes down under the lock, which ends before it moves. A press refused at its
    // start must not turn into a drag.
    Play::TouchDown(Middle);
    panel.Reset();
    Play::TouchMove({400, 400});
    Play::TouchUp({400, 400});
    EXPECT_THAT(Place(), IsAt(Home)) << "the press came too early";

    // Comes last, because nothing here ends the preview again.
    WorldFacilityController::Instance().Preview().LoadFacilityGroupOption(4020002, /*bStoryOpened=*/true);
    tryEverything("a story's choice");
}

TEST_F(WorldTouches, TheTutorialHearsOfThePressThatItWaitsFor) {
    NoteAll(Event::BeginnerTutorial_SetCurrentUIWidgetClicked, "anywhere");
    NoteAll(Event::Plant_ClickOnFieldUIWithGuide, "field");
    Facade::Instance().RegisterMediator(MakeOwn<Step>(GestureType::None, false));
    Play::Tap(Middle);
    EXPECT_EQ(Heard(), Lines{"anywhere"});

    Facade::Instance().RemoveMediator("BeginnerTutorialMediator");
    Facade::Instance().RegisterMediator(MakeOwn<Step>(GestureType::ClickSolidArea, true));
    const Ref<SceneObject> cottage = Scenes::Find("CJ_1_cottage_0");
    cottage->Add<FlatBox>()->SetSize({20, 20});
    Play::Tap(Cottage());
    EXPECT_TRUE(CottageAnswers());
    // The same tap is now reported as a click on the field. The list checked below holds one
    // entry, so the tap before this child existed reported nothing.
    SceneObject::Create("FieldUI", cottage);
    Play::Tap(Cottage());
    EXPECT_EQ(Heard(), Lines{"field"});
}

TEST_F(WorldTouches, ASecondPressQuitsWhileTheTipShowsWhichNamesTheKey) {
    const std::pair<Key, int> keys[] = {{Key::Back, 7010342}, {Key::Escape, 7010360}};
    for (const auto& [key, tip] : keys) {
        Input::PutKey(key);
        Play::Wait(0.3);
        EXPECT_TRUE(ShowsTip(tip));
        // Together with the 0.3 above, 4.8 seconds pass, after which the next key shows its own
        // tip instead of quitting.
        Play::Wait(4.5);
        ASSERT_FALSE(Lifecycle::HasQuit());
    }
    Play::PressBack();
    Play::Wait(1);
    Play::PressBack();
    EXPECT_TRUE(Lifecycle::HasQuit());
}

}  // namespace
}  // namespace Game
