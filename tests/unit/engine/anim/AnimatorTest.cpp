/*
 * Checks how an Animator moves between the animations of a skeleton, and how clips of keyframes
 * change an object. The fixture puts the Animator on one object and the SkeletonPlayer it drives
 * on a child, so the tests give their orders to the Animator and read much of the outcome from the
 * figure. Time moves on through RunFrames and RunSeconds at 60 frames a second, which lets
 * expected values be worked out by hand. The clip tests do without a skeleton and mostly drive a
 * ClipPlayer directly.
 */
#include "engine/anim/Animator.h"

#include "engine/anim/AnimationClip.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/Skeleton.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/assets/NodeReader.h"
#include "engine/scene/SpriteRenderer.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"

namespace Engine {
namespace {

// Throws when the lines have a fault instead of returning the clip; RefusesFaultyLines relies on
// that.
std::shared_ptr<AnimationClip> Clip(std::string name, std::string_view lines) {
    DataReport report;
    auto clip = std::make_shared<AnimationClip>(name, TestAssets::Xml(fmt::format("<clip>{}</clip>", lines)), report);
    report.ThrowIfFaulty();
    return clip;
}

class AnimatorTest : public EngineTest {
protected:
    // All four animations turn the root bone from 0 to 30 degrees in 0.5 s, so a pass lasts 30
    // frames and the angle tells how far it has come.
    AnimatorTest() {
        std::string rig = "<skeleton>";
        for (const char* name : {"idle", "walk", "sleep", "wave"}) {
            rig += fmt::format("<animation name='{}'><turn bone='root' keys='0:0 0.5:30:Linear'/></animation>", name);
        }
        figure_->SetSkeleton(Skeleton::FromBytes("", "", nullptr, TestAssets::Xml(rig + "</skeleton>").Encode()));
        animator_ = Add({.loops = {"sleep"}});
    }
    Ref<Animator> Add(Animator::Plan plan) {
        return object_->Add<Animator>(Animator::Authored{std::make_shared<Animator::Plan>(std::move(plan))});
    }

    // Members are initialised in the order of their declaration, so object_ has to stand before
    // figure_, which is created as its child.
    Ref<SceneObject> object_ = SceneObject::Create();
    Ref<SkeletonPlayer> figure_ = SceneObject::Create("", object_)->Add<SkeletonPlayer>();
    Ref<Animator> animator_;
};

TEST_F(AnimatorTest, TheNextStateFollowsAFrameAfterThePass) {
    // The columns are the state played, whether the object moves, and the state expected next.
    // Although sleep is listed as a loop, it repeats only while moving and otherwise gives way to
    // idle.
    const std::tuple<const char*, bool, const char*> cases[] = {
        {"wave", false, "idle"},  {"wave", true, "walk"},  {"sleep", false, "idle"},
        {"sleep", true, "sleep"}, {"walk", false, "idle"}, {"idle", false, "idle"},
    };
    for (const auto& [state, moving, next] : cases) {
        SCOPED_TRACE(fmt::format("{} {}", state, moving));
        animator_->SetMoving(moving);
        animator_->Play(state);
        EXPECT_EQ(animator_->NormalizedTime(), 0);
        RunFrames(29);
        EXPECT_LT(animator_->NormalizedTime(), 1);
        RunFrames();
        EXPECT_GE(animator_->NormalizedTime(), 1);
        EXPECT_EQ(animator_->StateName(), state);
        // The pass is complete after frame 30 but the state is still the old one; the change comes
        // with frame 31.
        RunFrames();
        EXPECT_EQ(figure_->Current(0)->Name(), next);
        // A state that follows itself counts on past 1, while a different one has started again
        // near 0.
        EXPECT_EQ(animator_->NormalizedTime() > 1, std::string_view(state) == next);
    }
}

TEST_F(AnimatorTest, AHeadingChoosesTheVersionAndTurnsNothing) {
    animator_->DestroyNow();
    std::string rig = "<skeleton>";
    for (const char* name : {"idle", "walk", "walk_back", "walk_2"}) {
        // Two seconds are 120 frames, so the pass cannot end within the eleven frames of the table
        // below.
        rig += fmt::format("<animation name='{}' length='2'/>", name);
    }
    figure_->SetSkeleton(Skeleton::FromBytes("", "", nullptr, TestAssets::Xml(rig + "</skeleton>").Encode()));
    figure_->Owner().SetLocalPosition({1, 0, 0});
    animator_ = Add({.headings = true});
    animator_->Play("walk");

    // Heading, expected version and expected sign of the horizontal scale. Headings a full turn
    // apart must agree, as 195 and -165 do, and 352 and 353 lie on either side of a change of the
    // mirroring.
    const std::tuple<float, const char*, float> cases[] = {
        {-30, "walk", 1},      {15, "walk", -1},      {60, "walk_2", 1},      {105, "walk_back", -1},
        {150, "walk_back", 1}, {195, "walk_back", 1}, {-165, "walk_back", 1}, {240, "walk", 1},
        {-75, "walk", 1},      {352, "walk", 1},      {353, "walk", -1},
    };
    for (const auto& [heading, version, mirror] : cases) {
        SCOPED_TRACE(heading);
        object_->SetLocalAngles({0, heading, 0});
        RunFrames();
        EXPECT_EQ(figure_->Current(0)->Name(), version);
        EXPECT_EQ(figure_->Owner().LocalScale().x, mirror);
        // The figure sits one unit beside the turned object, so it would be carried around if the
        // heading reached it as a rotation.
        EXPECT_EQ(figure_->Owner().Position(), (Vec3{1, 0, 0}));
    }
    // Changing the version must not restart the walk: eleven frames in a row add up to 11/60 s.
    EXPECT_NEAR(figure_->Current(0)->Time(), std::size(cases) / 60.0, 1e-4);

    // At 150 degrees walk became walk_back, but the rig has no idle_back, so the plain idle is
    // shown.
    object_->SetLocalAngles({0, 150, 0});
    animator_->Play("idle");
    EXPECT_EQ(figure_->Current(0)->Name(), "idle");
}

// Of the frames after wave begins, 5 count at normal speed, 9 at speed 0 and 9 while inactive add
// nothing, and the last 5 count double. That makes 15 of 30 frames, hence 0.5 and 15 degrees; the
// unknown name dance leaves wave running.
TEST_F(AnimatorTest, TheSkeletonKeepsItsTimeWhateverHoldsItUp) {
    EXPECT_EQ(animator_->StateName(), "idle");
    RunFrames(20);
    animator_->Play("wave");
    RunFrames(5);
    animator_->Play("dance");
    animator_->SetSpeed(0);
    RunFrames(9);
    animator_->SetSpeed(2);
    object_->SetActive(false);
    RunFrames(9);
    object_->SetActive(true);
    RunFrames(5);
    EXPECT_EQ(animator_->StateName(), "wave");
    EXPECT_NEAR(animator_->NormalizedTime(), 0.5, 0.001);
    EXPECT_NEAR(figure_->Pose().bones[0].angle, 15, 0.01);
}

TEST_F(AnimatorTest, AStateOfAClipLeavesNothingBehind) {
    animator_->DestroyNow();
    object_->SetLocalScale({3, 3, 3});
    const auto animator = Add({.states = {{.name = "hit", .clip = Clip("", "<scale keys='0:1 0.1:2 0.2:1'/>")}}});
    // The skeleton on the child does have a wave, but this plan lists its own states.
    EXPECT_FALSE(animator->HasState("wave"));
    // The second hit starts while the scale is still 6. It must count from the original 3 again,
    // or the peak would be 12.
    for (int hit = 0; hit < 2; ++hit) {
        animator->Play("hit");
        RunSeconds(0.1);
        EXPECT_NEAR(object_->LocalScale().x, 6, 0.001);
    }
    object_->SetActive(false);  // as when it goes back to its pool
    EXPECT_EQ(object_->LocalScale(), (Vec3{3, 3, 3}));
    object_->SetActive(true);
    RunSeconds(1);
    EXPECT_EQ(object_->LocalScale(), (Vec3{3, 3, 3}));
}

using ClipTest = EngineTest;

TEST_F(ClipTest, CountsFromHowTheObjectStandsAndEndsOnItsLastValues) {
    const auto object = SceneObject::Create(), flag = SceneObject::Create("Flag", object);
    object->SetLocalPosition({5, 5, 9});
    const auto sprite = object->Add<SpriteRenderer>();
    sprite->SetAlpha(0.5f);
    const auto player = object->Add<ClipPlayer>();
    EXPECT_FALSE(player->Play());
    player->SetClip(Clip("leave",
                         "<move keys='0:1,0 0.21:0,2'/><scale keys='0.1:1 0.2:0'/><alpha keys='0:1 0.2:0.5'/>"
                         "<turn object='Flag' keys='0:0 0.2:45'/><turn object='Nobody' keys='0:9'/>"));
    player->Play();
    EXPECT_EQ(object->LocalPosition(), (Vec3{6, 5, 9}));
    RunSeconds(0.21);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(object->LocalPosition(), (Vec3{5, 7, 9}));
    EXPECT_EQ(object->LocalScale(), (Vec3{0, 0, 1}));
    EXPECT_EQ(sprite->Alpha(), 0.25f);
    EXPECT_EQ(flag->LocalAngles().z, 45);

    // The next play takes all that back, but not what somebody else has set.
    object->SetLocalPosition({1, 1, 1});
    // The scale was left at 0, so this clip can only reach 1 if the earlier change is taken back
    // before it starts.
    player->AddClip(Clip("come", "<scale keys='0:0 0.1:1'/>"));
    EXPECT_TRUE(player->Play("come"));
    RunSeconds(0.1);
    EXPECT_EQ(object->LocalPosition(), (Vec3{1, 1, 1}));
    EXPECT_EQ(object->LocalScale(), (Vec3{1, 1, 1}));
    EXPECT_EQ(sprite->Alpha(), 0.5f);
}

// In turn: an unknown kind of line, a line without keys, and two lines that turn the same object.
TEST_F(ClipTest, RefusesFaultyLines) {
    for (const char* lines : {"<spin keys='0:1'/>", "<move/>", "<turn keys='0:1'/><turn keys='0:2'/>"}) {
        EXPECT_THROW(Clip("", lines), FormatError) << lines;
    }
}

}  // namespace
}  // namespace Engine
