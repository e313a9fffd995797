/*
 * Checks how a skeleton is read from a rig and an atlas, and how a SkeletonPlayer plays, queues,
 * blends and draws its animations. The tests share one small rig of an arm that carries a hand,
 * with animations whose keys give round values at whole frames. They play on numbered tracks, run
 * frames and compare the pose, the drawn vertices or the number of completions, which Counted
 * gathers.
 */
#include "engine/anim/Skeleton.h"

#include "engine/anim/SkeletonPlayer.h"
#include "engine/assets/NodeReader.h"
#include "engine/render/Batch.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"

namespace Engine {
namespace {

// After the name come the place and size in the sheet, then the point that lies on the bone,
// counted from the picture's top left. For the hand, 0 20 is the lower left corner.
constexpr const char* Atlas = "hand 0 0 10 20 0 20\nfist 10 0 10 10 15 5\n";
// Key values are relative to the resting pose: the arm rests at 90 degrees, so raise ends at 150
// and hold stands at 50. The hand rests at 50 along the arm and raise takes it to 58.
constexpr const char* Rig = R"(<skeleton>
  <bone name="arm" position="100 0" angle="90"><bone name="hand" position="50 0"/></bone>
  <slot name="hand"><attachment name="hand"/><attachment name="fist"/></slot>
  <skin name="glove"/><skin name="claw"/>
  <animation name="raise">
    <turn bone="arm" keys="0:0 1:60" ease="Linear"/><move bone="hand" keys="0:0 1:8,0:QuadIn"/>
    <show slot="hand" keys="0.5:fist 1:none"/><color slot="hand" keys="0:#fff 1:#ffffff00:Linear"/>
  </animation>
  <animation name="hold" length="0.5"><turn bone="arm" keys="0:-40"/></animation>
  <animation name="sway" rate="30"><turn bone="arm" keys="0:0 1:60" ease="Linear"/></animation>
  <animation name="breathe"><turn bone="arm" keys="0:0 1:60" ease="Linear"/></animation>
  <animation name="both" with="raise hold"><show slot="hand" keys="0:fist"/></animation>
</skeleton>)";

class SkeletonTest : public EngineTest {
protected:
    SkeletonTest() { player_->SetSkeleton(Make(Atlas)); }

    static std::shared_ptr<Skeleton> Make(std::string_view atlas) {
        // The texture is one pixel, but the region claims 20 by 20, and texture coordinates follow
        // from the region: 10 / 20 gives the 0.5 checked below.
        const PictureRegion region{.texture = Texture::Create(Pixels::Blank(1, 1)), .size = {20, 20}};
        const auto material = std::make_shared<Material>("", std::make_shared<Picture>("", region));
        return Skeleton::FromBytes("Robot", atlas, material, TestAssets::Xml(Rig).Encode());
    }
    // Bone 0 is the root, which the rig does not write out; the arm is 1 and the hand 2.
    float ArmAngle() const { return player_->Pose().bones[1].angle; }
    Ref<SkeletonPlay> Counted(Ref<SkeletonPlay> play) {
        play->OnComplete().Add(Bind(scope_, [this] { ++completions_; }));
        return play;
    }

    Ref<SkeletonPlayer> player_ = SceneObject::Create()->Add<SkeletonPlayer>();
    int completions_ = 0;
};

TEST_F(SkeletonTest, APartHangsOnItsBones) {
    Batch batch;
    batch.Begin({200, 200});
    // The rig counts a hundred pixels to the unit, so scaling by 100 gives vertices in the rig's
    // own numbers.
    player_->Draw(batch, {.localToTarget = Affine::Scaling({100, 100})});
    ASSERT_EQ(batch.QuadCount(), 1);
    // In the arm's frame the hand's far corner is at (60, 20). Turned by 90 degrees that is (-20,
    // 60), and the arm's place at (100, 0) makes it (80, 60).
    EXPECT_LT((batch.Vertices()[1].position - Vec2{80, 60}).Length(), 0.01f);
    EXPECT_EQ(batch.Vertices()[1].uv, (Vec2{0.5f, 0}));
    EXPECT_LT((player_->GetSkeleton()->Bounds().Centre() - Vec2{90, 55}).Length(), 0.01f);
}

TEST_F(SkeletonTest, ASinglePlayFollowsItsKeysAndKeepsItsLastFrame) {
    Counted(player_->Play(0, "raise", false));
    RunFrames(29);
    EXPECT_EQ(player_->Pose().slots[0].attachment, 0);
    RunFrames();
    // Half way, the arm has turned 30 of its 60 degrees. QuadIn has covered only a quarter of the
    // 8 pixels, hence 52, and the fist replaces the hand exactly at its key.
    const SkeletonPose half = player_->Pose();
    EXPECT_FLOAT_EQ(half.bones[1].angle, 120);
    EXPECT_FLOAT_EQ(half.bones[2].position.x, 52);
    EXPECT_FLOAT_EQ(half.slots[0].color.a, 0.5f);
    EXPECT_EQ(half.slots[0].attachment, 1);

    RunFrames(29);
    EXPECT_EQ(completions_, 0);
    RunSeconds(2);
    EXPECT_EQ(completions_, 1);
    EXPECT_FLOAT_EQ(ArmAngle(), 150);
    // No attachment is -1, while 0 and 1 are the hand and the fist in the order of the slot.
    EXPECT_EQ(player_->Pose().slots[0].attachment, -1);
    player_->Reset();
    EXPECT_FLOAT_EQ(ArmAngle(), 90);
}

TEST_F(SkeletonTest, AnAnimationWithARateTakesOnlySoManyPosesASecond) {
    player_->Play(0, "sway", true);
    // The arm turns one degree a frame, but 30 poses a second let it move only in every second
    // frame, by two degrees.
    for (const float angle : {90, 92, 92, 94, 94, 96}) {
        RunFrames();
        EXPECT_NEAR(ArmAngle(), angle, 0.01);
    }
}

TEST_F(SkeletonTest, WhatMovesSlowlyIsDrawnInFewerFramesAndNearItsPose) {
    const auto drawnCorner = [this] {
        Batch batch;
        batch.Begin({200, 200});
        player_->Draw(batch, {.localToTarget = Affine::Scaling({100, 100})});
        return batch.Vertices()[1].position;
    };
    // One pass is 60 frames. The rounds below use up about 41 of them, so the loop never jumps
    // back while steps are counted.
    player_->Play(0, "breathe", true);
    // The hand's corner moves by 1.1 pixels a frame.
    for (const auto& [timeScale, steps] : {std::pair{1.0f, 16}, {0.5f, 8}, {0.15f, 4}, {0.05f, 2}, {0.0f, 0}}) {
        player_->SetTimeScale(timeScale);
        // The slowest moving round redraws every eighth frame, so eight frames go by before the
        // counting starts.
        RunFrames(8);
        int seen = 0;
        Vec2 last = drawnCorner();
        for (int frame = 0; frame < 16; ++frame) {
            RunFrames();
            const Vec2 corner = drawnCorner();
            seen += std::exchange(last, corner) != corner;
            // Pose stays exact in every frame even when the drawing is held back, so the true
            // corner can be worked out from it and the drawn one must stay within a pixel.
            const Vec2 exact = Affine::Placement({100, 0}, ArmAngle(), {1, 1}).Apply({60, 20});
            EXPECT_LT((corner - exact).Length(), 1) << timeScale;
        }
        EXPECT_EQ(seen, steps) << timeScale;
    }

    player_->SetTimeScale(1);
    player_->Play(0, "hold", true);
    RunSeconds(1);
    // Something that stands still has to be drawn where it really is, not merely within a pixel of
    // it.
    EXPECT_LT((drawnCorner() - Affine::Placement({100, 0}, 50, {1, 1}).Apply({60, 20})).Length(), 0.01f);
}

// The length is that of the longest part, raise with 1 s. Hold comes after raise and so decides
// the arm, the hand's move remains from raise, and the animation's own line shows the fist where
// raise would show nothing.
TEST_F(SkeletonTest, AnAnimationMadeWithOthersHasTheirLinesAndTheLaterOneCounts) {
    EXPECT_FLOAT_EQ(player_->LengthOf("both"), 1);
    player_->Play(0, "both", false);
    RunSeconds(1);
    EXPECT_FLOAT_EQ(player_->Pose().bones[2].position.x, 58);
    EXPECT_FLOAT_EQ(ArmAngle(), 50);
    EXPECT_EQ(player_->Pose().slots[0].attachment, 1);
}

TEST_F(SkeletonTest, ALoopCompletesEachPassUntilItIsReplaced) {
    Counted(player_->Play(0, "hold", true));
    RunFrames(89);
    EXPECT_EQ(completions_, 2);
    // A pass of hold is 30 frames. The five inactive frames do not count, so the next active one
    // is the 90th and completes the third pass.
    player_->Owner().SetActive(false);
    RunFrames(5);
    player_->Owner().SetActive(true);
    RunFrames();
    EXPECT_EQ(completions_, 3);
    RunFrames(29);
    // Replaced one frame before its fourth pass would end, the old play reports nothing more, even
    // though the new one has the same name.
    player_->Play(0, "hold", true);
    RunSeconds(1);
    EXPECT_EQ(completions_, 3);
}

TEST_F(SkeletonTest, AnimationsOfATrackBlendAndAHigherTrackOverrules) {
    player_->Play(0, "raise", false);
    RunSeconds(1);
    // The blend takes 12 frames. After six of them the arm is midway between 150 and 50, and the
    // hand midway between 58 and its resting 50.
    player_->Play(0, "hold", true);
    EXPECT_NEAR(ArmAngle(), 150, 0.01);
    RunFrames(6);
    EXPECT_NEAR(ArmAngle(), 100, 0.01);
    EXPECT_NEAR(player_->Pose().bones[2].position.x, 54, 0.01);  // what the new one has no keys for goes home
    RunFrames(6);
    EXPECT_FLOAT_EQ(ArmAngle(), 50);

    // Track 3 has ended on its last frame but still decides the arm; the hand, for which it has no
    // keys, follows track 0.
    player_->Play(3, "hold", false);
    player_->Play(0, "raise", false);
    RunSeconds(1);
    EXPECT_FLOAT_EQ(ArmAngle(), 50);
    EXPECT_FLOAT_EQ(player_->Pose().bones[2].position.x, 58);
}

TEST_F(SkeletonTest, AMissingAnimationChangesNothingAndCompletesOnceLater) {
    const auto running = player_->Play(0, "hold", true);
    // The completion waits for the next frame, which leaves the caller time to attach a handler.
    // Even a play asked to loop completes just once, so nobody waits forever for a missing
    // animation.
    Counted(player_->Play(0, "dance", true));
    EXPECT_EQ(player_->Current(0), running);
    EXPECT_EQ(player_->LengthOf("dance"), 0);
    RunFrames();
    EXPECT_EQ(completions_, 1);
    RunFrames(5);
    EXPECT_EQ(completions_, 1);
}

// Two passes of hold and one of raise both end in frame 60. Destroying the object inside the first
// handler must leave the player able to return from its update, and raise is no longer reported.
TEST_F(SkeletonTest, ACompletionMayPlayOnOrDestroyTheObject) {
    player_->Play(0, "hold", false)->OnComplete().Add(Bind(scope_, [&] {
        player_->Play(0, "hold", false)->OnComplete().Add(Bind(scope_, [&] { player_->Owner().DestroyNow(); }));
    }));
    Counted(player_->Play(1, "raise", false));  // ends in the same frame as the second play
    RunSeconds(1);
    EXPECT_FALSE(player_);
    EXPECT_EQ(completions_, 0);
}

TEST_F(SkeletonTest, AQueuedPlayWaitsForThePassOrItsDelay) {
    // On an empty track the delay alone counts: 0.25 s are 15 frames. The second entry has a delay
    // of 9 s but starts as soon as hold has finished a pass, whichever comes first.
    player_->Queue(0, "hold", true, 0.25);
    player_->Queue(0, "raise", false, 9);
    RunFrames(14);
    EXPECT_FALSE(player_->Current(0));
    RunFrames();
    Counted(player_->Current(0));
    RunFrames(29);
    EXPECT_EQ(player_->Current(0)->Name(), "hold");
    RunFrames();
    EXPECT_EQ(player_->Current(0)->Name(), "raise");
    EXPECT_EQ(completions_, 1);

    const auto dropped = player_->Queue(0, "hold", true);
    player_->Play(0, "raise", false);
    // A direct Play clears what was still queued on its track.
    EXPECT_FALSE(dropped);
    RunSeconds(2);
    const auto next = player_->Queue(0, "hold", true);  // behind one that has ended
    RunFrames();
    EXPECT_EQ(player_->Current(0), next);
}

TEST_F(SkeletonTest, TheTimeScaleStretchesAPlay) {
    Counted(player_->Play(0, "raise", false));
    RunSeconds(0.5);
    // Half a second is left of raise; at a quarter of the speed it takes 2 s, or 120 frames.
    player_->SetTimeScale(0.25f);
    RunFrames(119);
    EXPECT_EQ(completions_, 0);
    RunFrames();
    EXPECT_EQ(completions_, 1);
}

TEST_F(SkeletonTest, GoesOnUnseenBelowAHiddenWidgetButNotWhenItIsInactiveItself) {
    const auto graph = UI::Make<UI::Graph>();
    graph->SetVisible(false);
    graph->Host(&player_->Owner());
    player_->Owner().SetActive(false);
    Counted(player_->Play(0, "hold", false));
    RunSeconds(1);
    EXPECT_EQ(completions_, 0);
    player_->Owner().SetActive(true);
    RunSeconds(0.5);
    EXPECT_EQ(completions_, 1);
}

TEST_F(SkeletonTest, TheLaterSkinWinsAndTheDefaultFillsTheRest) {
    // The sheets belong to the default skin, to glove (1) and to claw (2). Default has only a
    // hand, claw only a fist and glove both, each at a different x.
    player_->SetSkeleton(
        Make("hand 0 0 1 1 0 0 #sheet 0 1 hand 2 0 1 1 0 0 fist 4 0 1 1 0 0 #sheet 0 2 fist 6 0 1 1 0 0"));
    const auto shown = [&](std::initializer_list<const char*> skins, float moment) {
        player_->ClearSkins();
        for (const char* skin : skins) player_->AddSkin(skin);
        player_->ShowMoment(0, "raise", moment);
        Batch batch;
        batch.Begin({400, 400});
        player_->Draw(batch, {.localToTarget = Affine::Placement({200, 200}, 0, {100, 100})});
        // Turns the texture coordinate back into the picture's x in the atlas, which tells the
        // skins apart; -1 means nothing was drawn.
        return batch.QuadCount() == 0 ? -1 : std::lround(batch.Vertices()[0].uv.x * 20);
    };
    constexpr float Hand = 0, Fist = 0.5f;
    EXPECT_EQ(shown({}, Fist), -1);
    EXPECT_EQ(shown({"claw"}, Hand), 0);
    EXPECT_EQ(shown({"glove", "nothing", "claw"}, Hand), 2);
    EXPECT_EQ(shown({"glove", "claw"}, Fist), 6);
    EXPECT_EQ(shown({"claw", "glove", "default"}, Fist), 4);
    EXPECT_EQ(shown({"glove", "default"}, Hand), 0);
    EXPECT_FALSE(player_->AddSkin("nothing"));
}

TEST_F(SkeletonTest, MissingOrBrokenFilesShowNothing) {
    // The first has no files at all and stays silent. The second has an atlas line that breaks
    // off, and the third lacks the fist the rig asks for; these two account for the messages.
    for (const auto& skeleton : {Skeleton::Build("Robot", {}, {}, {}), Make("hand 0 0 10"), Make("hand 0 0 1 1 0 0")}) {
        player_->SetSkeleton(skeleton);
        Counted(player_->Play(0, "raise", false));
        RunFrames();
        EXPECT_EQ(skeleton->Name(), "Robot");
        EXPECT_FALSE(skeleton->Sheet());
    }
    EXPECT_EQ(completions_, 3);
    EXPECT_EQ(TakeMessages("\"Robot\" is broken"), 2);
}

TEST_F(SkeletonTest, FaultsOfARigAreNamedWithTheirLine) {
    for (const char* fault :
         {R"(<bone name="arm"/>)", R"(<slot name="leg"/>)", R"(<slot name="root" shows="cap"/>)",
          R"(<animation name="a"><turn bone="leg" keys="0:1"/></animation>)",
          R"(<animation name="a"><turn bone="arm" keys="0:1 1:2:Wobbly"/></animation>)",
          R"(<animation name="a"><show slot="arm" keys="0:cap"/></animation>)", R"(<animation name="a" with="a"/>)",
          R"(<animation name="a" length="1"><move bone="arm" keys="2:1"/></animation>)"}) {
        DataReport report;
        const auto xml = fmt::format("<skeleton><bone name='arm'/><slot name='arm'/>\n{}</skeleton>", fault);
        SkeletonRig::Read(TestAssets::Xml(xml), report);
        ASSERT_EQ(report.problems.size(), 1) << fault;
        EXPECT_EQ(report.problems[0].line, 2) << fault;
    }
}

}  // namespace
}  // namespace Engine
