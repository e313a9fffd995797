/*
 * Checks the areas of the world map and the things that stories place on it: ground tiles, clouds
 * over locked areas, the celebration of an opened area, particle effects and a full-screen
 * picture. The Areas tests finish tasks or call the cloud controller, then watch clouds, camera
 * and HUD as time passes. The StoryEffects tests send requests to SceneEffectController and look
 * at the objects under Map/FullShot/Dynamic. Many checks depend on exact waits, since fades,
 * flights and loads run over frames, and several repeat after a level or a restart to see what was
 * recorded.
 */
#include "ViewFixture.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/PopupManager.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/ui/Ui.h"
#include "support/driver/Census.h"
#include "support/driver/Garden.h"
#include "userdata/PlayerSceneEffectInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/CloseShotController.h"
#include "world/CloudSort.h"
#include "world/SceneEffectController.h"

namespace Game {
namespace {

constexpr int Lake = 2, Orchard = 3;
// Finishing GateTask lifts the lake's cloud. LakeFeedback is what the celebration event takes to
// celebrate that area.
constexpr int GateTask = 3020113, LakeFeedback = 3050001;

// Raises the area set-up event before each test body, so the clouds are asked for as they stand
// with the tasks finished so far.
class Areas : public ViewFixture {
protected:
    Areas() { Raise(Event::AreaUnlock_InitAreaUnlockData); }

    static CloseShotController& Clouds() { return CloseShotController::Instance(); }
    /// None when it has lifted.
    static Ref<SceneObject> Cloud(int area) { return Scenes::Find("Map/CloseShot/SceneMask/" + std::to_string(area)); }
    // Answers the highest alpha among the cloud's renderers, so a low result means that every puff
    // has faded. The cloud must still exist, as Cloud is dereferenced without a check.
    static float Thickest(int area) {
        float alpha = 0;
        for (const auto& puff : Cloud(area)->FindAllBelow<Renderer>()) alpha = std::max(alpha, puff->GetColor().a);
        return alpha;
    }
    // The task is recorded before the event goes out, so that listeners already find it among the
    // finished ones.
    static void Finish(int task) {
        PlayerTaskInfo::AddFinishedTaskId(task);
        Raise(Event::Task_TaskMainComplete, task);
    }
    static bool Celebrates() { return static_cast<bool>(Play::Find("AreaUnlockMediator")); }
};

TEST_F(Areas, TheGroundCoversAllThatTheCameraCanSee) {
    VisitLevel();
    ASSERT_EQ(Scenes::FindByTag("WorldMap")->ChildCount(), 12);
    for (int col = 0; col < 4; ++col) {
        for (int row = 0; row < 3; ++row) {
            const Ref<SceneObject> tile = Scenes::Find(fmt::format("block_{}_{}", col, row));
            const Rect bounds = tile->Find<SpriteRenderer>()->Bounds();
            // Tiles are 40.96 units wide and high and join without gaps. The tile at column 3, row
            // 2 starts at (29.12, 35.16), so the twelve together reach from (-93.76, -46.76) to
            // (70.08, 76.12).
            const Vec2 corner = Vec2{-93.76f, -46.76f} + Vec2(col, row) * 40.96f;
            EXPECT_THAT(tile->ToWorld({bounds.x, bounds.y, 0}), IsAt(corner));
            EXPECT_THAT(bounds.Size() * tile->WorldScale().x, IsAt(Vec2{40.96f, 40.96f}));
        }
    }
}

TEST_F(Areas, ALockInTheCloudsNamesTheTaskThatOpensTheArea) {
    const std::tuple<int, const char*> cases[] = {{Lake, "Finish \"Open the way to the lake\" in Chapter 1 to unlock."},
                                                  {Orchard, "Finish \"Wake the fountain\" in Chapter 2 to unlock."}};
    for (const auto& [area, tip] : cases) {
        const Vec2 lock = Cloud(area)->Child("Lock")->Position().XY();
        View().OnMoveCameraTeleport({lock.x, lock.y, 0});
        Play::Frames(2);
        for (const auto tap : {Play::Tap, Play::DoubleTap}) {
            tap(OnScreen(lock));
            Play::Wait(0.5);
            EXPECT_EQ(Play::Texts("MiddleWarnTips"), Lines{tip});
            // Gives the tip time to go, so that the double tap has to bring its own and the list
            // holds one line each time.
            Play::Wait(3);
        }
    }
}

TEST_F(Areas, AFinishedGateLiftsTheLakesCloudAndIsCelebratedOnce) {
    // Read before the task is finished, because the cloud can no longer be found once it has
    // lifted.
    const Vec2 lake = Cloud(Lake)->Position().XY();
    Finish(GateTask);
    // At 0.8 seconds the camera has arrived and the cloud is more than half gone; at 1.2 seconds
    // it no longer exists.
    Play::Wait(0.8);
    EXPECT_THAT(Place(), IsAt(lake));
    EXPECT_LT(Thickest(Lake), 0.5) << "it fades as a whole";
    Play::Wait(0.4);
    EXPECT_FALSE(Cloud(Lake));
    EXPECT_FALSE(Celebrates()) << "its story comes first";

    // The camera is sent away first, so that the celebration has to bring it back to the lake by
    // itself.
    View().OnMoveCameraTeleport({-40, -10, 0});
    Raise(Event::AreaUnlock_NewAreaUnlockByTaskFinish, GateTask);
    Play::Wait(1.6);
    EXPECT_THAT(Place(), IsAt(lake));
    EXPECT_FALSE(Play::Find("m_levelBtn"));
    // While the celebration runs, a drag must not move the camera and a tap this early must not
    // close it. After another 0.3 seconds a tap closes it, even one near the corner of the screen.
    Play::Drag(Middle, {400, 400});
    Play::TapExactly(Middle);
    ASSERT_TRUE(Celebrates()) << "too early";
    Play::Wait(0.3);
    Play::Tap({40, 40});
    EXPECT_FALSE(Celebrates());
    EXPECT_TRUE(Play::Find("m_levelBtn"));
    EXPECT_THAT(Place(), IsAt(lake));

    // The first round repeats the finished task in the same session and the second does so after a
    // restart. Neither may celebrate, lock the camera or bring the cloud back, and the orchard's
    // cloud stays throughout.
    for (int run = 0; run < 2; ++run) {
        Finish(GateTask);
        Raise(Event::AreaUnlock_NewAreaUnlockByTaskFinish, GateTask);
        EXPECT_FALSE(Celebrates() || View().IsLockCamera() || Cloud(Lake));
        EXPECT_TRUE(Cloud(Orchard));
        Play::Restart();
        Travel::ToMain();
        Raise(Event::AreaUnlock_InitAreaUnlockData);
    }
}

TEST_F(Areas, TheCelebrationSurvivesATeleportAndLeavesNothing) {
    // No area belongs to 17, which must cost one message and open nothing.
    Raise(Event::AreaUnlock_BuildAreaUnlockMediator, 17);
    EXPECT_EQ(TakeMessages("no area to celebrate"), 1);
    EXPECT_FALSE(Celebrates());

    // Disturbs a celebration twice, with a teleport at its start and a second request after one
    // second. A single tap must still close everything, so the second request may not leave
    // another window behind.
    const auto celebrate = [] {
        Raise(Event::AreaUnlock_BuildAreaUnlockMediator, LakeFeedback);
        View().OnMoveCameraTeleport({-40, -10, 0});
        Play::Wait(1);
        Raise(Event::AreaUnlock_BuildAreaUnlockMediator, LakeFeedback);
        Play::Wait(2.2);
        Play::Tap(Middle);
        Play::Wait(0.5);
        EXPECT_FALSE(Celebrates());
    };
    Garden::Silence();
    // The first round loads whatever is kept for good. The census is taken after it, so any growth
    // in the second round is something left behind.
    celebrate();
    const Census before = Census::Take();
    celebrate();
    Census after = Census::Take();
    after.counts.erase("asset uses");  // SkeletonHelper keeps those of the fairy and the fans
    EXPECT_EQ(after.GrowthSince(before), "");
}

TEST_F(Areas, TheLastOfThreeTasksBringsItsThanksOnce) {
    NoteAll(Event::TaskFeedBack_BuildRewardMediator, "thanks");
    Raise(Event::AreaUnlock_InitAreaUnlockData);
    // Two of the three tasks bring nothing. The third brings the window without a frame passing,
    // and finishing it again adds no second call.
    Finish(3020107);
    Finish(3020101);
    EXPECT_EQ(Heard(), Lines{});
    Finish(3020103);
    EXPECT_TRUE(Play::Find("RewardMediator"));
    Finish(3020103);
    EXPECT_EQ(Heard(), Lines{"thanks 1030501 0"});
}

TEST_F(Areas, AStoryBringsACloudBackWholeAtAnyMomentOfItsLifting) {
    const float whole = Thickest(Orchard);
    // The first two moments fall within the fade. By 2.0 seconds the cloud has gone, going by the
    // lake's, which takes at most 1.2, so it has to be made anew. In each case it must return to
    // exactly its first alpha.
    for (const double moment : {0.2, 0.7, 2.0}) {
        Clouds().SetCloudVisible(Orchard, false, true);
        Play::Wait(moment);
        Clouds().SetCloudVisible(Orchard, true, true);
        Play::Wait(2);
        ASSERT_TRUE(Cloud(Orchard)) << moment;
        EXPECT_EQ(Thickest(Orchard), whole) << moment;
    }

    // With false as its last argument the call removes the cloud at once and does not hold the
    // camera. A request to show it again, made from the match scene, has no effect after the
    // return.
    Clouds().SetCloudVisible(Lake, false, false);
    EXPECT_FALSE(Cloud(Lake) || View().IsLockCamera());
    Travel::ToMatch();
    Clouds().SetCloudVisible(Lake, true, true);
    Travel::ToMain();
    EXPECT_FALSE(Cloud(Lake));
    EXPECT_TRUE(Cloud(Orchard));
}

TEST_F(Areas, CloudSortNumbersFromLeftToRight) {
    const Ref<SceneObject> group = SceneObject::Create();
    // Two places share x = -1, so y decides between them: (-1, 1) becomes "0", (-1, 2) comes next
    // and (4, 0) is last. The z values, different at first, are set to 0.
    for (const Vec3 place : {Vec3{4, 0, 1}, Vec3{-1, 2, 2}, Vec3{-1, 1, 3}}) {
        SceneObject::Create("", group)->SetLocalPosition(place);
    }
    group->Add<CloudSort>();
    EXPECT_EQ(group->Child("0")->LocalPosition(), (Vec3{-1, 1, 0}));
    EXPECT_EQ(group->ChildAt(2)->LocalPosition(), (Vec3{4, 0, 0}));
}

// Shown lists the effects that really stand in the scene, while Plays asks the controller for one
// by its id, which must be present.
class StoryEffects : public ViewFixture {
protected:
    static SceneEffectController& Effects() { return SceneEffectController::Instance(); }
    static Lines Shown() {
        Lines names;
        for (const auto& effect : Scenes::Find("Map/FullShot/Dynamic")->Children()) names.push_back(effect->Name());
        return names;
    }
    static bool Plays(int id) { return Effects().GetSceneEffectFromObjDic(id)->Find<ParticleEmitter>()->IsPlaying(); }
};

TEST_F(StoryEffects, OneThatIsDeletedInItsLastFrameIsGivenBackOnce) {
    Effects().CreateSceneEffect({1, "Snores", false, true, {}}, true);
    Play::Wait(0.5);
    // Counts the frames from half a second after the request until the effect ends by itself. The
    // loop below then deletes a fresh one 1 to 4 frames before that point, where deletion and
    // natural end could both try to give it back.
    int framesLeft = 0;
    for (; Effects().GetSceneEffectFromObjDic(1); ++framesLeft) Play::Frames();
    for (int early = 1; early <= 4; ++early) {
        Effects().CreateSceneEffect({1, "Snores", false, true, {}}, true);
        Play::Wait(0.5);
        Play::Frames(framesLeft - early);
        Effects().DeleteSceneEffect(1);
        Play::Wait(1);
    }
    EXPECT_EQ(Shown(), Lines{});
}

TEST_F(StoryEffects, ALastingOneComesBackAndATemporaryOneGoesByItself) {
    Effects().CreateSceneEffect({1, "Fireflies", true, false, {-30, -8, 0}}, true);
    Effects().CreateSceneEffect({2, "PetalBurst", false, true, {}}, true);
    Play::Wait(0.5);
    EXPECT_THAT(Shown(), testing::UnorderedElementsAre("Fireflies", "PetalBurst"));
    // The second move takes the place of the first, whose callback is never heard.
    Effects().SceneEffectMove(1, {0, 0, 0}, 5, Noting("replaced"));
    Effects().SceneEffectMove(1, {-20, 2, 0}, 1, Noting("moved"));
    Play::Wait(10);
    EXPECT_EQ(Heard(), Lines{"moved"});
    EXPECT_EQ(Shown(), Lines{"Fireflies"});
    EXPECT_THAT(Effects().GetSceneEffectFromObjDic(1)->Position(), IsAt(Vec2{-20, 2}));

    // Asked for as a Facility effect, the stop must not touch this one. The loop checks before it
    // acts: in its first round the effect still plays and is then stopped, in the second it is
    // still stopped and is then started.
    Effects().ControlSceneEffectPlaying(1, false, EffectType::Facility);
    for (const bool play : {false, true}) {
        Play::Wait(5);
        EXPECT_NE(Plays(1), play);
        Effects().ControlSceneEffectPlaying(1, play);
    }

    VisitLevel();
    EXPECT_EQ(Shown(), Lines{"Fireflies"});
    Play::Restart();
    Travel::ToMain();
    // The effect returns to the place it was created at, so the move to (-20, 2) was not recorded.
    EXPECT_THAT(Effects().GetSceneEffectFromObjDic(1)->Position(), IsAt(Vec2{-30, -8}));
    Effects().DeleteSceneEffect(1);
    VisitLevel();
    EXPECT_EQ(Shown(), Lines{});
}

TEST_F(StoryEffects, TheLastRequestDuringALoadCounts) {
    Effects().CreateSceneEffect({1, "Fireflies", true, false, {}}, true);
    // No frame runs between these calls, so they all meet an unfinished load. Effect 1 is deleted
    // before it appears, effect 2 changes its template, and the stop has to be remembered until
    // there is something to stop.
    Effects().DeleteSceneEffect(1);
    Effects().CreateSceneEffect({2, "Fireflies", true, false, {}}, true);
    Effects().CreateSceneEffect({2, "PetalBurst", true, false, {3, 4, 0}}, true);
    Effects().ControlSceneEffectPlaying(2, false);
    Play::Wait(0.5);
    EXPECT_EQ(Shown(), Lines{"PetalBurst"});
    EXPECT_FALSE(Scenes::Find("Fireflies"));
    EXPECT_FALSE(Plays(2));
}

TEST_F(StoryEffects, AMissingTemplateCostsALineAndKeepsItsRecord) {
    // The record is put in directly, past the controller. VisitLevel then rebuilds the effects
    // from the records, where the missing template must not keep the next one from appearing.
    PlayerSceneEffectInfo::AddSceneEffectToModelDict(std::make_shared<SceneEffectModel>(1, "Gone"));
    Effects().CreateSceneEffect({2, "Fireflies", true, false, {}}, true);
    VisitLevel();
    EXPECT_EQ(TakeMessages("Gone"), 1);
    EXPECT_EQ(Shown(), Lines{"Fireflies"});
    EXPECT_TRUE(PlayerSceneEffectInfo::GetSceneEffectFromModelDict(1));
}

using PictureWindow = ViewFixture;

TEST_F(PictureWindow, ShowsOnePictureUntilItMayGo) {
    PopupManager& popups = PopupManager::Instance();
    popups.ShowSceneSwitchWindow(true, "Gallery/landscape");
    // A second request while the window is open must not replace the picture; the size checked is
    // that of the first.
    popups.ShowSceneSwitchWindow(false, "another");
    EXPECT_EQ(popups.WindowOf(Popups::SceneSwitch)->Content()->Child<UI::Loader>("m_bg")->ContentSize(),
              (Vec2{1920, 1080}));
    Play::Wait(0.6);
    Play::Tap(Middle);
    EXPECT_TRUE(popups.WindowOf(Popups::SceneSwitch)) << "it fades first";
    Play::Wait(0.6);
    EXPECT_FALSE(popups.WindowOf(Popups::SceneSwitch));
    // Once the window has closed, the picture must no longer be counted as in use.
    EXPECT_FALSE(ResourceManager::Instance().UsedCountOf("Assets/Res/Sprites/Story/Gallery/landscape.png"));

    popups.ShowSceneSwitchWindow(false, "gone");
    // Either message will do, as the missing picture may be reported by its file name or by its
    // checksum.
    EXPECT_GT(TakeMessages("gone.png") + TakeMessages("CRC32"), 0);
    Play::Tap(Middle);
    Play::Wait(1);
    // Opened with false, the window ignores the tap: it has to be there still for this call. Hide
    // is what closes it, again with a fade.
    popups.WindowOf(Popups::SceneSwitch)->Hide();
    Play::Wait(0.6);
    EXPECT_FALSE(popups.WindowOf(Popups::SceneSwitch));
}

}  // namespace
}  // namespace Game
