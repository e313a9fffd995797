/*
 * Checks tweens that move an object by shaking it or leading it along a path. Frames last a
 * sixtieth of a second, so six of them are one swing of a shake with ten swings a second. Linear
 * easing makes the position halfway through the time the one halfway along the length.
 */
#include "engine/tween/PathTweens.h"

#include "support/EngineTest.h"

namespace Engine {
namespace {

class PathTweensTest : public EngineTest {
protected:
    float DistanceTo(Vec3 point) const { return (object_->Position() - point).Length(); }

    Ref<SceneObject> object_ = SceneObject::Create();
};

TEST_F(PathTweensTest, AShakeSwingsBackAndForthEverLessAndEndsWhereItBegan) {
    const Vec3 start{0.1f, 0.7f, -30};
    object_->SetPosition(start);
    TweenShake(object_, {.strength = 2, .vibrato = 10, .randomness = 30}, 1).WithEase(Ease::Linear);
    Vec3 last;
    for (int swing = 0; swing < 9; ++swing) {
        RunFrames(6);
        const Vec3 offset = object_->Position() - start;
        EXPECT_EQ(offset.z, 0);
        if (swing == 0) {
            EXPECT_NEAR(offset.Length(), 2, 0.01);
        } else {
            EXPECT_LT(offset.Length(), last.Length());
            // The cosine of 150 degrees is about -0.866, so a swing goes opposite to the last one,
            // give or take the 30 degrees of randomness.
            EXPECT_LT((offset.x * last.x + offset.y * last.y) / offset.Length() / last.Length(), -0.86);
        }
        last = offset;
    }
    RunFrames(6);
    // The end is compared exactly: the start value is restored, not reached by adding up offsets.
    EXPECT_EQ(object_->Position(), start);
}

TEST_F(PathTweensTest, AStraightPathBeginsAtTheObjectAndKeepsItsSpeed) {
    // The way begins at the origin and is 1 + 0 + 3 = 4 long, so half of it ends at (1, 1, 0). The
    // repeated point adds no length and no pause.
    TweenPath(object_, {{1, 0, 0}, {1, 0, 0}, {1, 3, 0}}, 1).WithEase(Ease::Linear);
    RunSeconds(0.5);
    EXPECT_LT(DistanceTo({1, 1, 0}), 0.001);
    EXPECT_EQ(object_->Angles(), Vec3());
    RunSeconds(0.5);
    EXPECT_EQ(object_->Position(), (Vec3{1, 3, 0}));
}

TEST_F(PathTweensTest, ACurveGoesThroughItsPointsWithoutACorner) {
    TweenPath(object_, {{0, 0, 0}, {2, 2, 0}, {4, 0, 0}}, 1, {.shape = PathShape::CatmullRom, .turnsAlong = true})
        .WithEase(Ease::Linear);
    RunSeconds(0.5);
    EXPECT_LT(DistanceTo({2, 2, 0}), 0.001);
    // At the top of a smooth symmetric curve the direction is nearly level; a corner would show an
    // angle of about 45 degrees.
    EXPECT_NEAR(object_->Angles().z, 0, 12);
}

TEST_F(PathTweensTest, WhatTurnsAlongPointsAheadAndIsNeverUpsideDown) {
    for (const Vec3 way : {Vec3{3, 4, 0}, Vec3{-3, 4, 0}, Vec3{-3, -4, 0}, Vec3{3, -4, 0}}) {
        // Each path starts where the last one ended. The ways are 5 long, so dividing by 5 gives
        // the direction the x axis must have.
        TweenPath(object_, {object_->Position() + way}, 0.1, {.turnsAlong = true, .lookAhead = 0.01f});
        RunSeconds(0.1);
        const Affine3 placed = object_->LocalToWorld();
        EXPECT_LT((placed.xAxis - way / 5).Length(), 0.01);
        // Turning about z alone would leave the object on its head when it heads left.
        EXPECT_GT(placed.yAxis.y, 0);
    }
}

TEST_F(PathTweensTest, APathWithoutAWayStaysAndCompletes) {
    int completions = 0;
    // Neither an empty list nor three points at the object's own place gives a direction to turn
    // to, yet both tweens must complete.
    for (const auto& points : {std::vector<Vec3>(), std::vector<Vec3>(3)}) {
        TweenPath(object_, points, 0.1, {.shape = PathShape::CatmullRom, .turnsAlong = true})
            .OnComplete(Bind(scope_, [&] { ++completions; }));
    }
    RunSeconds(0.1);
    EXPECT_EQ(completions, 2);
    EXPECT_EQ(object_->Position(), Vec3());
}

TEST(EaseTest, BackOutOvershootsAndSineInOutDoesNot) {
    // With the usual overshoot of 1.70158: 1 - 2.70158 * 0.42³ + 1.70158 * 0.42² = 1.1.
    EXPECT_NEAR(Eased(Ease::BackOut, 0.58f), 1.1, 0.001);
    EXPECT_NEAR(Eased(Ease::SineInOut, 0.25f), 0.1464, 0.001);
}

}  // namespace
}  // namespace Engine
