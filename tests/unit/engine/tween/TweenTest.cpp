/*
 * Checks the life of tweens and sequences: when they end, what ends them early and which callbacks
 * are heard. MoveTo() tweens the fixture's value_ on behalf of target_, and Note() writes a name,
 * the value and the frame into trace_, so one string shows both the moment and the state of a
 * callback. Completing a tween calls its handlers, while killing it is silent and leaves the value
 * where it is. Destroying target_ or ending the scope of a handler counts as killing.
 */
#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "engine/base/Task.h"
#include "engine/tween/CurvePath.h"
#include "engine/tween/Sequence.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TweenTest : public EngineTest {
protected:
    Tween MoveTo(float to, double seconds, TweenTarget::Aspect aspect = {}) {
        return TweenValue(
                   {Ref<Object>(target_), aspect}, [this] { return value_; }, [this](float value) { value_ = value; },
                   to, seconds)
            .WithEase(Ease::Linear);
    }
    // The value and the frame are read when the callback runs, not when it is bound.
    Delegate<> Note(std::string what) {
        return Bind(scope_, [this, what] { trace_.push_back(fmt::format("{} {}@{}", what, value_, Clock::Frame())); });
    }

    Own<Object> target_ = MakeOwn<Object>();
    float value_ = 0;
    std::vector<std::string> trace_;
};

TEST_F(TweenTest, EndsOnTheExactValueInTheFrameItsLengthGives) {
    MoveTo(0.7f, 0.5).OnComplete(Note("half"));
    RunFrames(15);
    EXPECT_FLOAT_EQ(value_, 0.35f);
    RunFrames(15);
    // A length below zero counts as none, but the tween still waits for the next frame, so
    // handlers added after its creation are heard.
    MoveTo(3, -1).OnUpdate(Note("update")).OnComplete(Note("at once"));
    EXPECT_EQ(trace_.size(), 1u);
    RunFrames(5);
    EXPECT_THAT(trace_, ElementsAre("half 0.7@30", "update 3@31", "at once 3@31"));
}

TEST_F(TweenTest, HasEndedAfterAWaitOfTheSameLengthBegunBesideIt) {
    const auto wait = [](double seconds, Tween tween, int* checked) -> Task {
        co_await Seconds{seconds};
        EXPECT_FALSE(tween.IsRunning());
        ++*checked;
    };
    int checked = 0;
    // Both begin in the same callback with the same length, so a task that resumes after the wait
    // may rely on the tween being over.
    MoveTo(1, 0).OnComplete(Bind(scope_, [&] { StartTask(scope_, wait(0.3f, MoveTo(2, 0.3f), &checked)); }));
    RunSeconds(1);
    EXPECT_EQ(checked, 1);
}

TEST_F(TweenTest, EveryWayOfKillingIsSilentAndLeavesTheValue) {
    Scope level, receiver;
    const std::function<void(const Tween&)> kills[] = {
        [&](const Tween& tween) { tween.Kill(); },
        [&](const Tween&) { KillTweens(Ref<Object>(target_)); },
        [&](const Tween& tween) { level.Keep(tween), level.End(); },
        [&](const Tween& tween) { tween.OnUpdate(Bind(receiver, [] {})), receiver.End(); },
        [&](const Tween&) { target_.Reset(); },
    };
    for (const auto& kill : kills) {
        value_ = 0;
        const Tween tween = MoveTo(1, 1).OnComplete(Note("completed"));
        RunFrames(30);
        kill(tween);
        // Completing a killed tween must neither move the value nor call the handler.
        tween.Complete();
        RunSeconds(1);
        // 30 of 60 frames have run. The message gives the index of the case.
        EXPECT_EQ(value_, 0.5f) << &kill - kills;
    }
    EXPECT_THAT(trace_, IsEmpty());
}

TEST_F(TweenTest, KillingThePlacementLeavesOtherTweensButEndsSequencesWithAStepOnIt) {
    const Tween fade = MoveTo(1, 1);
    // The step on the placement hasn't begun, as the pause comes first, yet it makes the whole
    // sequence part of that group.
    const Tween sequence = Sequence().AppendPause(1).Append(MoveTo(1, 1, TweenTarget::Aspect::Placement));
    KillTweens({Ref<Object>(target_), TweenTarget::Aspect::Placement});
    EXPECT_TRUE(fade.IsRunning());
    EXPECT_FALSE(sequence.IsRunning());
}

TEST_F(TweenTest, CompleteJumpsToTheEndButOnlyKillsAnEndlessOne) {
    // An endless tween has no end to jump to, so its handler stays silent.
    MoveTo(9, 1).WithLoops(ForEver).OnComplete(Note("endless"));
    // The sequence is reached through the target of its steps and runs them in order at once, so
    // the first handler sees 1 and the last one 2, still in frame 0.
    Sequence().Append(MoveTo(1, 1).OnComplete(Note("step"))).Append(MoveTo(2, 1)).OnComplete(Note("all"));
    CompleteTweens(Ref<Object>(target_));
    RunSeconds(3);
    EXPECT_THAT(trace_, ElementsAre("step 1@0", "all 2@0"));
}

TEST_F(TweenTest, LoopsCompleteOnceAfterTheLastRound) {
    MoveTo(1, 1).WithLoops(2, LoopKind::ThereAndBack).OnComplete(Note("back"));
    RunSeconds(1.25);
    // A quarter of the way back from 1 to 0. The second round ends at frame 120 with 0.
    EXPECT_EQ(value_, 0.75f);
    RunSeconds(2);
    EXPECT_THAT(trace_, ElementsAre("back 0@120"));
}

TEST_F(TweenTest, StepsOfASequenceStartFromWhereTheOneBeforeEnded) {
    for (const LoopKind kind : {LoopKind::Restart, LoopKind::ThereAndBack}) {
        value_ = 0;
        // The step to 4 must start from 2, the value when its turn comes, and not from the 0 at
        // the time it was built. On the way back the steps run in reverse, pause included.
        Sequence().Append(MoveTo(2, 1)).AppendPause(1).Append(MoveTo(4, 1)).WithLoops(2, kind);
        std::vector<int> seen;
        for (int i = 0; i < 12; ++i) {
            RunSeconds(0.5);
            seen.push_back(static_cast<int>(std::lround(value_)));
        }
        EXPECT_EQ(seen, kind == LoopKind::Restart ? std::vector({1, 2, 2, 2, 3, 4, 1, 2, 2, 2, 3, 4})
                                                  : std::vector({1, 2, 2, 2, 3, 4, 3, 2, 2, 2, 1, 0}));
    }
}

TEST_F(TweenTest, AStepThatDestroysItsTargetEndsTheSequenceThere) {
    // The target goes in the first step's own handler, so the next step finds nothing to move and
    // the sequence ends without completing.
    Sequence()
        .Append(MoveTo(1, 0.1).OnComplete(Bind(scope_, [&] { target_.Reset(); })))
        .Append(MoveTo(2, 0))
        .OnComplete(Note("all"));
    RunSeconds(1);
    EXPECT_EQ(value_, 1);
    EXPECT_THAT(trace_, IsEmpty());
}

TEST_F(TweenTest, ASequenceKilledFromOneOfItsStepsTakesAllOfThemAlong) {
    const Sequence outer, inner;
    // The update has already set 1 when it kills the outermost sequence. That silences this
    // tween's own completion, the step after it and the inner sequence.
    const Tween killing = MoveTo(1, 0).OnUpdate(Bind(scope_, [&] { outer.Kill(); })).OnComplete(Note("killing"));
    const Tween later = MoveTo(2, 0).OnComplete(Note("later"));
    outer.Append(inner.Append(killing).Append(later).OnComplete(Note("inner")));
    RunFrames(3);
    EXPECT_EQ(value_, 1);
    EXPECT_THAT(trace_, IsEmpty());
    EXPECT_FALSE(later.IsRunning());
}

TEST_F(TweenTest, ANumberEndsWithTheReceiverOfItsSetter) {
    // There is no target here; the receiver of the setter alone keeps the tween alive. It stops
    // after three of six frames, at 3.
    TweenNumber({}, 0, 6, 0.1, Bind(target_.Get(), [this](float value) { value_ = value; }))
        .WithEase(Ease::Linear)
        .OnComplete(Note("done"));
    RunFrames(3);
    target_.Reset();
    RunSeconds(1);
    EXPECT_FLOAT_EQ(value_, 3);
    EXPECT_THAT(trace_, IsEmpty());
}

TEST(CurvePathTest, IsWalkedByLength) {
    const CurvePath corner({{{0, 0}}, {{0, 0}}, {{30, 0}}, {{30, 10}}});
    // The path is 40 long and its doubled point adds nothing, so half of it lies 20 along the
    // first side.
    EXPECT_EQ(corner.At(0.5f), (Vec2{20, 0}));
    EXPECT_EQ(corner.At(1), (Vec2{30, 10}));
    // A second point in an entry bends the way to the next: the middle of the curve is at half the
    // control point's height, 10 / 2.
    EXPECT_NEAR(CurvePath({{{0, 0}, Vec2{5, 10}}, {{10, 0}}}).At(0.5f).y, 5, 1e-3);
    // A curve without length must not divide by it and stays on its point.
    EXPECT_EQ(CurvePath({{{3, 4}, Vec2{3, 4}}, {{3, 4}}}).At(0.5f), (Vec2{3, 4}));
}

}  // namespace
}  // namespace Engine
