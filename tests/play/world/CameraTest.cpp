/*
 * Moves the world camera by touch, wheel and story calls, and checks its place, its size and its
 * lock. The size is half the visible height: 11 is usual, and gestures zoom between 9 and 6.
 * LongestStep runs frames and measures the largest change in one of them, which exposes jumps that
 * a check of the end state would miss. Flights, zooms and shakes go through View(), where a newer
 * one takes over from an older one while the callbacks of both are still owed.
 */
#include <limits>

#include "ViewFixture.h"
#include "config/WorldTables.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

/// How far the camera goes for a pixel of a drag at the usual size.
constexpr float PerPixel = 1.4f * 22 / 1080;

// Works on the main camera in world units, while the gestures it sends are in screen pixels.
class WorldCamera : public ViewFixture {
protected:
    /// Runs frames, and answers the longest way that the camera or its size went in one of them.
    static float LongestStep(int frames) {
        float longest = 0;
        for (; frames > 0; --frames) {
            const Vec2 place = Place();
            const float size = Size();
            Play::Frames();
            longest = std::max({longest, (Place() - place).Length(), std::abs(Size() - size)});
        }
        return longest;
    }
    static Rect Seen() {
        // The screen's origin gives the lowest corner in the world. As the camera sits in the
        // middle, doubling the distance to that corner gives the width.
        const Vec2 low = CameraStack::Main()->ScreenToWorld({}).XY();
        return {low.x, low.y, 2 * (Place().x - low.x), 2 * Size()};
    }
};

TEST_F(WorldCamera, ADragGlidesToItsGoalWhereverThatLies) {
    // The goal is as far from the origin as the start.
    View().OnMoveCameraTeleport({-7, 0, 0});
    // The goal is 14 units to the right, from -7 to 7, which takes about 491 pixels at 0.0285
    // units each. DragDistance is added because those first pixels only start the drag and do not
    // move the camera.
    const Vec2 to{1300 - UI::DragDistance - 14 / PerPixel, 540};
    Play::TouchDown({1300, 540});
    Play::TouchMove(to);
    EXPECT_LT(Place().x, -4);
    Play::TouchUp(to);
    EXPECT_LT(LongestStep(90), 2);
    EXPECT_THAT(Place(), IsAt(Vec2{7, 0}));

    Play::Drag(Middle, Middle + Vec2{0, 300});
    Play::TouchDown(Middle);
    const Vec2 caught = Place();
    Play::Wait(0.3);
    EXPECT_EQ(Place(), caught) << "a finger stops the glide";
    EXPECT_GT(caught.y, 3);
}

TEST_F(WorldCamera, ADragBelongsToWhatItBeganOn) {
    const auto button = Play::Find("m_levelBtn");
    const Vec2 onButton = button->LocalToGlobal(button->Size() * 0.5f);
    // Begun on the button, the drag leaves the camera at home although it ends over the map. The
    // reverse drag moves it by its full length less the starting distance, although it ends on the
    // button.
    Play::Drag(onButton, Middle);
    Play::Wait(1);
    EXPECT_THAT(Place(), IsAt(Home));

    Play::Drag(onButton - Vec2{500, 0}, onButton);
    Play::Wait(1.5);
    EXPECT_THAT(Place(), IsAt(Home - Vec2{(500 - UI::DragDistance) * PerPixel, 0}));
}

TEST_F(WorldCamera, ADragReachesTheEdgeAndSpringsBack) {
    const auto dragFar = [](Vec2 way) {
        Play::TouchDown(Middle);
        Play::TouchMove(Middle + way);
        Play::Wait(1.5);
        const Rect held = Seen();
        Play::TouchUp(Middle + way);
        Play::Wait(1.5);
        return held;
    };
    // While the finger holds on, the view reaches the ground's left edge at -93.76. On release it
    // springs back 3 units on both axes.
    EXPECT_THAT(dragFar({9000, -9000}).Position(), IsAt(Vec2{-93.76f, -31.76f}));
    EXPECT_THAT(Seen().Position(), IsAt(Vec2{-90.76f, -28.76f}));

    // A wider screen shows more of the world, so the limits must follow the view's edges and not
    // the camera's centre.
    Screen::SetSize({2520, 1080});
    const Rect held = dragFar({-9000, 9000});
    EXPECT_THAT(held.Position() + held.Size(), IsAt(Vec2{68.76f, 44.76f}));
    EXPECT_THAT(Seen().Position() + Seen().Size(), IsAt(Vec2{65.76f, 41.76f}));
}

TEST_F(WorldCamera, ZoomingOutAtTheEdgeShowsNothingBeyondTheGround) {
    Play::Wheel(Middle, 10);
    Play::Wait(1.5);
    Play::TouchDown(Middle);
    Play::TouchMove({9000, 540});
    Play::Wait(1.5);
    EXPECT_EQ(Size(), 6);
    Play::TouchUp({9000, 540});
    // On release the size grows from 6 to 11, which widens a 16:9 view by about 8.9 units on each
    // side. The camera has to move inwards at the same time, frame by frame, or the edge of the
    // ground would show; 0.01 is left for rounding.
    for (int frame = 0; frame < 90; ++frame) {
        Play::Frames();
        ASSERT_GE(Seen().x, -93.77f);
    }
    EXPECT_EQ(Size(), 11);
}

TEST_F(WorldCamera, APinchZoomsWhileItIsHeldAndLastsUntilTheNextGesture) {
    Play::TouchDown({800, 540}, 0);
    Play::TouchDown({1100, 540}, 1);
    Play::TouchMove({1200, 540}, 1);
    EXPECT_LT(LongestStep(8), 0.5) << "from 11 to 9 without a jump";
    Play::TouchUp({1200, 540}, 1);

    // The finger that is left over from a pinch must not drag. Spreading by 100 pixels has taken a
    // tenth off 9, which leaves 8.1, and that size lasts after both fingers are up.
    Play::TouchMove({300, 300}, 0);
    Play::Wait(1.5);
    Play::TouchUp({300, 300}, 0);
    Play::Wait(1);
    EXPECT_NEAR(Size(), 9 - 9 * 0.1, 0.01);
    EXPECT_THAT(Place(), IsAt(Home)) << "the finger that was left dragged";

    // Pinches stop at 6 and at 9. Only the tap that follows brings back the usual 11, again
    // without a jump.
    for (const auto& [toDistance, size] : {std::pair(900.0f, 6), {20.0f, 9}}) {
        Play::Pinch(Middle, 400, toDistance, 1);
        Play::Wait(1.5);
        EXPECT_EQ(Size(), size);
    }
    Play::Tap(Middle);
    EXPECT_LT(LongestStep(100), 0.5);
    EXPECT_EQ(Size(), 11);
}

TEST_F(WorldCamera, ASwappedFingerBeginsANewPinch) {
    Play::TouchDown({800, 540}, 0);
    Play::TouchDown({900, 540}, 1);
    Play::TouchUp({900, 540}, 1);
    // The new finger is 800 pixels from the first, where the old one was 100 away. Measured
    // against the old distance this would look like a wide spread and zoom in.
    Play::TouchDown({1600, 540}, 2);
    Play::Wait(0.5);
    // Without a frame in which only one is down.
    Play::TouchDown({400, 300}, 3);
    Play::TouchUp({1600, 540}, 2);
    Play::Wait(0.5);
    EXPECT_EQ(Size(), 11);
}

TEST_F(WorldCamera, TheWheelStepsThroughTheCloseRange) {
    // The first notch inwards goes from 11 to 9, and each further one takes off 0.5, down to 6. So
    // 3 notches from 11 give 8, and 5 notches back from 8 would give 10.5, which is past 9 and
    // therefore 11.
    const std::pair<float, float> turns[] = {{-1, 11}, {1, 9},   {1, 8.5f}, {0.5f, 8.25f}, {9, 6},
                                             {-6, 9},  {-1, 11}, {3, 8},    {-5, 11}};
    for (const auto& [notches, size] : turns) {
        Play::Wheel(Middle, notches);
        EXPECT_LT(LongestStep(60), 0.6);
        EXPECT_EQ(Size(), size) << notches;
    }
    const auto button = Play::Find("m_levelBtn");
    // Over a button the wheel must not reach the world.
    Play::Wheel(button->LocalToGlobal(button->Size() * 0.5f), 1);
    Play::Wait(0.5);
    EXPECT_EQ(Size(), 11);
}

TEST_F(WorldCamera, EveryFlightUnlocksAndCallsBackOnce) {
    View().OnMoveToPositionInTime({0, 0, 0}, 2, Noting("slow"));
    Play::Wait(0.2);
    View().OnMoveToPositionInTime({-50, 5, 0}, 0.5, Noting("fast"));
    Play::Wait(1);
    // The newer flight decides where the camera ends, but the older one keeps its lock and its
    // callback until its own two seconds are over.
    EXPECT_EQ(Heard(), Lines{"fast"});
    EXPECT_TRUE(View().IsLockCamera());
    Play::Wait(1);
    EXPECT_EQ(Heard(), Lines{"slow"});
    EXPECT_THAT(Place(), IsAt(Vec2{-50, 5}));
    EXPECT_FALSE(View().IsLockCamera());

    Scope gone;
    View().OnMoveToPositionInTime({0, 0, 0}, 2, Noting("first"));
    View().OnMoveToPositionInTime({9, 9, 0}, 1, Noting("second"));
    View().OnMoveToPositionInTime({5, 5, 0}, 1, Bind(gone, [] {}));
    gone.End();
    Play::Wait(0.2);
    // The teleport ends all three flights and their locks. The callbacks come in the order of the
    // starts, although the second flight is shorter than the first, and the one whose scope has
    // ended is passed over.
    View().OnMoveCameraTeleport({-20, 3, 0});
    EXPECT_FALSE(View().IsLockCamera());
    Play::Wait(3);
    EXPECT_EQ(Heard(), (Lines{"first", "second"}));
    EXPECT_THAT(Place(), IsAt(Vec2{-20, 3}));
}

TEST_F(WorldCamera, AStoryZoomsAndShakesItAndLeavesOthersLocksAlone) {
    View().OnSetCameraSizeInTime(5, 2, Noting("cut short"));
    Play::Wait(1);
    View().OnSetCameraSizeInTime(15, 0.5, Noting("wide"));
    // Right after the second call the size is 11, not something between 11 and 5. The new zoom may
    // then go beyond the usual size.
    EXPECT_EQ(Size(), 11);
    EXPECT_TRUE(View().IsLockCamera());
    Play::Wait(2);
    EXPECT_EQ(Size(), 15);
    EXPECT_FALSE(View().IsLockCamera());

    View().OnShakeCameraScreen(1, 0.5f, 20, 90, Noting("shaken"));
    EXPECT_GT(LongestStep(20), 0.1);
    // Teleporting during the shake must leave no trace of its offset in the final place, and the
    // shake still calls back.
    View().OnMoveCameraTeleport({-20, 3, 0});
    Play::Wait(1);
    EXPECT_THAT(Place(), IsAt(Vec2{-20, 3}));
    EXPECT_EQ(Heard(), (Lines{"cut short", "wide", "shaken"}));

    const Own<Object> panel = MakeOwn<Object>();
    // This lock belongs to the panel. The end of the story resets the size but may not release it.
    CameraController::Lock(panel);
    View().OnStoryFinsied();
    Play::Wait(1);
    EXPECT_EQ(Size(), 11);
    EXPECT_TRUE(View().IsLockCamera());
}

TEST_F(WorldCamera, ALongPressMakesRoomForTheStylePanelOnlyWhereItIsNeeded) {
    PlayerTaskInfo::AddFinishedTaskId(3020101);
    const Rect cottage = WorldFacilityController::Instance().GetGroupBounds(4020001).value();
    // With the camera 8 units above the cottage, its centre lies near pixel 933, below the 750
    // that must stay clear of the panel, so the camera has to move. At 2 units below, it lies near
    // 442 and the camera stays where it is.
    for (const float above : {8.0f, -2.0f}) {
        const Vec2 from = cottage.Centre() + Vec2{3, above};
        View().OnMoveCameraTeleport({from.x, from.y, 0});
        Play::Frames(2);
        Play::LongPress(OnScreen(cottage.Centre()), 1.5);
        Play::WaitFor("m_cancelBtn");
        Play::Wait(0.7);
        EXPECT_LT(OnScreen(cottage.Position()).y, 750) << above;
        EXPECT_EQ((Place() - from).Length() > 0.1f, above > 0);
        Play::Press("m_cancelBtn");
        Play::Wait(0.5);
    }
}

TEST_F(WorldCamera, ATaskShowsItsWholeGroupAboveTheStylePanel) {
    const auto& facilities = WorldFacilityController::Instance();
    // Starts from the closest size, where a whole group is least likely to fit.
    Play::Wheel(Middle, 10);
    for (const auto& [id, group] : FacilityGroupCfgManager::Instance().TableDataDict()) {
        Raise(Event::Task_MoveToModelPosition, id - 4020000, facilities.GetGroupModelPosition(id), group->taskId);
        Play::Wait(0.7);
        const Rect bounds = facilities.GetGroupBounds(id).value();
        const Vec2 low = OnScreen(bounds.Position()), high = OnScreen(bounds.Position() + bounds.Size());
        // Screen y grows downwards, so the group's low corner must lie at 750 or above and its
        // high corner at 80 or below. The second rectangle reaches down to 830, but the first
        // already sets the lower limit.
        EXPECT_TRUE(Rect(0, 0, 1920, 750).Contains(low) && Rect(0, 80, 1920, 750).Contains(high))
            << id << " from " << high.y << " to " << low.y;
        Play::Press("m_cancelBtn");
    }

    NoteAll(Event::Facility_BuildBuildingMediator, "open");
    // Neither place can be flown to: 99 lies beyond the ground and the other is not finite. The
    // panel must open at once, with no flight and no lock.
    for (const float nowhere : {99.0f, -std::numeric_limits<float>::infinity()}) {
        Raise(Event::Task_MoveToModelPosition, 4020001, {nowhere, nowhere, nowhere}, 7);
        EXPECT_FALSE(View().IsLockCamera());
        EXPECT_EQ(Heard(), Lines{"open 4020001 7 1 0"});
    }
}

TEST_F(WorldCamera, ItKeepsItsPlaceButNoLockOverALevelAndARestart) {
    Play::Drag(Middle, Middle - Vec2{400, 100});
    Play::Wait(1.5);
    const Vec2 place = Place();
    const Own<Object> panel = MakeOwn<Object>();
    const Hold::Token token = CameraController::Lock(panel);
    VisitLevel();
    // The panel is still alive here, so it is leaving the world that drops the lock, not the end
    // of its owner.
    EXPECT_FALSE(token.IsHeld());
    EXPECT_FALSE(View().IsLockCamera());
    EXPECT_THAT(Place(), IsAt(place));

    Play::Drag(Middle, Middle + Vec2{0, 200});
    Play::Wait(1.5);
    const Vec2 last = Place();
    Play::Restart();
    Travel::ToMain();
    EXPECT_THAT(Place(), IsAt(last));
}

}  // namespace
}  // namespace Game
